import { Component, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { MENU_ASSETS } from '../../../records/menu-assets';
import { PROFILE_SETTINGS, ProfileSettings } from '../../../records/profile-settings';
import type { MenuEntry } from '../../../records/theme';
import { LinkedRecord, LinkScope, ownRecordsAsked, ownRecordsName } from '../../../rules/record-links';
import { titleCase } from '../../components/pipes/capitals';
import type { AddToMenuChoice } from '../../services/auth/menu-tools.service';
import { Database } from '../../services/database/database.service';
import { modalResult } from '../../services/overlays/modal-result';
import type { Option } from '../../services/uiFeedback/uiFeedback.service';
import { ThemeService } from '../../services/theme/theme.service';

type Answers = Pick<AddToMenuChoice, 'addRecordType'> & {
  type: LinkScope | null;
  placement: AddToMenuChoice['placement'] | null;
  addRecord: boolean | null;
};

interface Question<Key extends keyof Answers = keyof Answers> {
  key: Key;
  text: string;
  options: Option<Answers[Key]>[];
}

const PLACES: Option<AddToMenuChoice['placement']>[] = [
  { value: 'profile', label: 'Profile Page' },
  { value: 'features', label: 'Features Menu' },
  { value: 'utilities', label: 'Utilities Menu' },
];

/** Asks staff what a new link leads to and where it goes. Each question appears once the one before it is answered. */
@Component({
  standalone: false,
  templateUrl: './staff-controls-auto-add-menu.page.html',
  styles: 'ion-chip { margin: 8px 8px 0 0; }',
})
export class StaffControlsAutoAddMenuPage {
  readonly theme = inject(ThemeService);
  readonly record = input.required<LinkedRecord>();
  readonly offerProfilePage = input(false);
  readonly result = modalResult<AddToMenuChoice, 'add'>();

  answers: Answers = { type: null, placement: null, addRecord: null, addRecordType: null };
  makeHomepage = false;
  /** The chosen list with the new link in it; null stands for the new one. */
  rows: (MenuEntry | null)[] = [null];
  private profile: MenuEntry[] = [];

  constructor() {
    inject(Database)
      .live<ProfileSettings>(PROFILE_SETTINGS.path)
      .pipe(takeUntilDestroyed())
      .subscribe((settings) => {
        this.profile = settings?.customPages ?? [];
        if (this.answers.placement === 'profile') this.preview();
      });
  }

  get questions(): Question[] {
    const { type, placement, addRecord } = this.answers;
    const questions: Question[] = [
      {
        key: 'type',
        text: `To make this "${this.singular}" available to users, add one of the following 'links' to 'navigation'.`,
        options: this.scopes(),
      },
    ];
    if (type)
      questions.push({
        key: 'placement',
        text: "To which 'navigation' would you like to add the 'link'?",
        options: PLACES.filter(({ value }) => value !== 'profile' || this.offerProfilePage()),
      });
    if (type && placement && ownRecordsAsked(this.record(), this.profile)) {
      const options = [true, false].map((value) => ({ value, label: value ? 'Yes' : 'No' }));
      questions.push({ key: 'addRecord', text: `Add "${this.ownName}" records to the profile page?`, options });
      if (addRecord && this.choosesRecords)
        questions.push({
          key: 'addRecordType',
          text: 'Which records would you like to add to the profile page?',
          options: this.scopes(this.record().kind === 'Forms' ? ' Submissions' : ' Completions'),
        });
    }
    return questions;
  }

  get complete(): boolean {
    return this.questions.every(({ key }) => this.answers[key] !== null) && this.answers.placement !== null;
  }

  get singular(): string {
    return this.record().kind.replace(/s$/, '');
  }

  get ownName(): string {
    return ownRecordsName(this.record().kind);
  }

  get newName(): string {
    return this.scopes().find(({ value }) => value === this.answers.type)?.label ?? '';
  }

  get placeName(): string {
    return PLACES.find(({ value }) => value === this.answers.placement)?.label ?? '';
  }

  /** A second press takes the answer back. */
  answer(key: keyof Answers, value: unknown): void {
    this.answers = { ...this.answers, [key]: this.answers[key] === value ? null : value };
    if (key === 'placement') this.preview();
  }

  add(): void {
    const { type, placement, addRecord, addRecordType } = this.answers;
    if (!type || !placement) return;
    const asked = this.questions.some(({ key }) => key === 'addRecord');
    const index = this.rows.indexOf(null);
    this.result.close('add', { type, placement, index, addRecord: asked && !!addRecord, addRecordType, setHomepage: this.makeHomepage });
  }

  private preview(): void {
    const { placement } = this.answers;
    const lists = { features: this.theme.pages, utilities: this.theme.utilities, profile: this.profile };
    this.rows = [null, ...(placement ? lists[placement] : [])];
  }

  private get choosesRecords(): boolean {
    return ['Forms', 'Sequence'].includes(this.record().kind);
  }

  private scopes(ending = ''): Option<LinkScope>[] {
    const { kind, name, containerId, containerName } = this.record();
    const { container } = MENU_ASSETS[kind];
    const options: Option<LinkScope>[] = [{ value: 'all', label: `All "${kind}"${ending}` }];
    if (containerId && container.one)
      options.push({ value: 'container', label: `"${titleCase(containerName ?? '')}" ${container.label}${ending}` });
    return [...options, { value: 'specific', label: `"${titleCase(name)}" ${this.singular}${ending}` }];
  }
}
