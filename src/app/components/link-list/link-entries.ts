import { inject } from '@angular/core';

import type { MenuEntry } from '../../../records/theme';
import { Pickers } from '../../services/overlays/pickers.service';
import { type EntryList, entryList } from '../entries/entry-list';

interface Answers {
  /** A link has been edited or deleted. */
  changed(): unknown;
  /** Staff want this link's page as the home page. */
  home(link: MenuEntry): unknown;
}

/** Links that are changed in the link editor. `top`: they may hold others, and one of them can become the home page. */
export function linkEntries(links: () => MenuEntry[], top: () => boolean, { changed, home }: Answers): EntryList<MenuEntry> {
  const pickers = inject(Pickers);
  const edit = async (link?: MenuEntry) => {
    const answer = link && (await pickers.editLink(link, top()));
    if (answer?.role !== 'home') return answer;
    home(answer.data);
    return undefined;
  };
  return entryList(links, edit, changed);
}
