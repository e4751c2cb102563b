import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { FILTERING_TAG, type FilteringTag } from '../../../records/filtering-tag';
import { same } from '../../../rules/same';
import { Database } from '../../services/database/database.service';
import { FilteringTagsService } from '../../services/filteringTags/filteringTags.service';
import { oneAtATime } from '../../services/one-at-a-time';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { guardDraft } from '../../services/unsaved/unsaved.service';

/** The words that products can refer to. */
@Component({ standalone: false, templateUrl: './menu-item-filtering-tags-manager.page.html' })
export class MenuItemFilteringTagsManagerPage {
  readonly tags = inject(FilteringTagsService);
  private readonly nav = inject(NavController);
  private readonly database = inject(Database);
  private readonly ui = inject(UiFeedbackService);
  private readonly once = oneAtATime();

  display: 'manage' | 'crud' = 'manage';
  subjectFilteringTag = FILTERING_TAG.blank();

  constructor() {
    const stored = () => this.tags.filteringTags.find(({ id }) => id === this.subjectFilteringTag.id);
    guardDraft(() => !same(this.subjectFilteringTag, stored() ?? FILTERING_TAG.blank()));
  }

  /** A tag has its id once it is stored. */
  get mode(): 'add' | 'edit' {
    return this.subjectFilteringTag.id === null ? 'add' : 'edit';
  }

  loadEditTag(tag: FilteringTag): void {
    this.subjectFilteringTag = { ...tag };
    this.display = 'crud';
  }

  saveTag(): Promise<void> {
    const { id, name, category, ...tag } = this.subjectFilteringTag;
    const words = { name: (name ?? '').toLowerCase(), category: (category ?? '').toLowerCase() };
    return this.finish(() => this.database.add(FILTERING_TAG.path, { ...tag, ...words }, id ?? undefined));
  }

  async deleteTag(): Promise<void> {
    const { id } = this.subjectFilteringTag;
    if (await this.ui.confirmDelete('tag')) await this.finish(() => this.database.remove(`${FILTERING_TAG.path}/${id}`));
  }

  /** Whoever came by the page's address alone has nothing to go back to. */
  async done(): Promise<void> {
    if (!(await this.nav.pop())) await this.nav.navigateBack('/controls');
  }

  private async finish(write: () => Promise<unknown>): Promise<void> {
    if (!(await this.once(() => this.ui.report(write())))) return;
    this.subjectFilteringTag = FILTERING_TAG.blank();
    this.display = 'manage';
  }
}
