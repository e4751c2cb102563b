import { Component, inject, input, linkedSignal } from '@angular/core';

import { newPageScript, type PageScript } from '../../../records/markdown-item';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { SCRIPT_EXAMPLES } from './examples';

/** One script of a custom page: its code, and the attributes of its element. */
@Component({ standalone: false, templateUrl: './markdown-link-crud.page.html' })
export class MarkdownLinkCrudPage {
  private readonly ui = inject(UiFeedbackService);
  /** Absent: a new one. */
  readonly script = input<PageScript>();
  readonly result = modalResult<PageScript>();

  readonly subjectLink = linkedSignal(() => ({ ...newPageScript(), ...structuredClone(this.script()) }));
  readonly snippets = SCRIPT_EXAMPLES;
  edit: 'inline' | 'attributes' = 'inline';
  showSnippets = false;
  newAttribute = { attribute: '', value: '' };

  async addSnippet({ name, script }: (typeof SCRIPT_EXAMPLES)[number]): Promise<void> {
    if (!(await this.ui.confirm('Add Snippet', `Name: "${name}"`, 'Okay'))) return;
    this.subjectLink().inline = (this.subjectLink().inline ?? '') + script;
  }

  addAttribute(): void {
    this.subjectLink().attributes.push(this.newAttribute);
    this.newAttribute = { attribute: '', value: '' };
  }

  save(): void {
    this.result.close('save', this.subjectLink());
  }
}
