import { Component, inject } from '@angular/core';

import { CONTENT, type ContentItem } from '../../../records/content';
import { CONTENT_CONTAINER, type ContentContainer } from '../../../records/content-container';
import type { MarkdownItem } from '../../../records/markdown-item';
import { entryList } from '../../components/entries/entry-list';
import { containers } from '../../components/record-editor/containers';
import { joinedGroup } from '../../components/record-editor/joined-group';
import { recordEditor } from '../../components/record-editor/record-editor';
import { ContentContainersService } from '../../services/contentContainers/contentContainers.service';
import { Pickers } from '../../services/overlays/pickers.service';

/** Staff write an article or a lesson: its slides, the buttons under them, and where it is filed. */
@Component({ standalone: false, templateUrl: './content-manager-crud.page.html' })
export class ContentManagerCrudPage {
  private readonly library = inject(ContentContainersService);
  private readonly pickers = inject(Pickers);

  readonly topics = containers(CONTENT_CONTAINER, {}, ({ type }) => type === 'topic');
  /** Whoever presses a button can join a group that gets its name there. */
  private readonly pressers = joinedGroup('who complete content.');

  readonly editor = recordEditor(CONTENT, {
    title: 'Content',
    copy: { ending: ' - copy' },
    prepare: (item) => this.prepare(item),
    after: (item, id) => this.topics.offerLink(item, { type: 'Content', id, name: item.heading, container: item.topicId }),
  });

  /** In a stored item a slide is stored as soon as it is changed or deleted. */
  readonly slides = entryList<MarkdownItem>(
    () => this.editor.record.content,
    async (slide) => {
      const data = await this.pickers.editText(slide);
      return data ? { role: slide ? 'edit' : 'add', data } : undefined;
    },
    ({ role }) => role !== 'add' && this.editor.mode === 'edit' && this.editor.saveNow(),
  );

  get publications(): ContentContainer[] {
    return this.library.publicationContainers;
  }

  private async prepare(item: ContentItem): Promise<void> {
    item.topicId = await this.topics.store(item.topicId);
    item.topicTitle = this.topics.list.find(({ id }) => id === item.topicId)?.title ?? item.topicTitle;
    const issue = this.publications.find(({ id }) => id === item.publicationId);
    if (issue) Object.assign(item, { publicationTitle: issue.title, publicationReleaseDate: issue.publicationDate });
    for (const cta of item.ctas) {
      if (cta.addToGroup) continue;
      this.pressers.newName = cta.newUserGroupName ?? '';
      cta.addToGroup = await this.pressers.store(cta.addToGroup, item.heading);
    }
  }
}
