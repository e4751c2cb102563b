import { Component, inject } from '@angular/core';

import { type AudienceLists, titleOf } from '../../../records/kind';
import type { PickedLink } from '../../../records/picked-link';
import type { Stored } from '../../../records/stored';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import { PAGE_TEMPLATES, type PageTemplate } from './page-templates';

interface Tick {
  link: PickedLink;
  label: string;
  selected: boolean;
}

/** One feature: its own link and the fixed ones stay ticked while the row is closed, the records' links are read anew each time. */
interface Row extends PageTemplate {
  base: Tick[];
  fixed: Tick[];
  morePages: Tick[];
  showGroups: boolean;
}

const tick = (link: PickedLink, label: string, selected = false): Tick => ({ link, label, selected });

/** Staff pick links to the app's own pages. */
@Component({ standalone: false, templateUrl: './pellion-route-wizard.page.html' })
export class PellionRouteWizardPage {
  private readonly database = inject(Database);
  readonly result = modalResult<PickedLink[], 'add'>();

  readonly rows: Row[] = PAGE_TEMPLATES.map((template) => ({
    ...template,
    base: template.link.nobase ? [] : [tick(template.link, `${template.records ? 'All ' : ''}"${template.link.title}"`)],
    fixed: (template.staticPages ?? []).map((link) => tick(link, `"${link.title}"`)),
    morePages: [],
    showGroups: false,
  }));

  async toggleShowMore(row: Row): Promise<void> {
    row.showGroups = !row.showGroups;
    const opening: Tick[] = (row.morePages = []);
    if (!row.showGroups || !row.records) return;
    const records = await this.database.readList<Stored & Partial<AudienceLists>>(row.records.path);
    // Closed or opened anew in the meantime: that opening reads for itself.
    if (row.morePages === opening) row.morePages = records.map((record) => this.recordLink(row, record));
  }

  save(): void {
    const ticks = this.rows.flatMap(({ base, morePages, fixed }) => [...base, ...morePages, ...fixed]);
    this.result.close(
      'add',
      // Copies: whoever takes a link changes it in place, and every selector starts from the same templates.
      ticks.filter(({ selected }) => selected).map(({ link }) => ({ ...link })),
    );
  }

  private recordLink({ link, records, addressOf, base }: Row, record: Stored & Partial<AudienceLists>): Tick {
    const title = records ? titleOf(record, records) : '';
    const { requiredGroups, restrictedGroups } = record;
    return tick(
      {
        ...link,
        title: title || null,
        route: addressOf?.(record) ?? `${link.subroute ?? link.route}/${record.id}`,
        ...(requiredGroups?.length ? { requiredGroups } : {}),
        ...(restrictedGroups?.length ? { restrictedGroups } : {}),
      },
      `${title} "${link.title?.slice(0, -1)}"`,
      base.some(({ selected }) => selected),
    );
  }
}
