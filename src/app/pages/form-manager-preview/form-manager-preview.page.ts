import { Component, inject, input, linkedSignal, OnInit } from '@angular/core';

import type { FormDefinition } from '../../../records/form';
import { newSubmission } from '../../../records/form-submission';
import { opened } from '../../../rules/submissions';
import { FormOptionsService } from '../../services/form/form-options.service';
import { logged } from '../../services/logged';
import { modalResult } from '../../services/overlays/modal-result';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';

/** Staff try a form as their customers will meet it, also before it is stored. Nothing is kept of the answers. */
@Component({
  standalone: false,
  template: `
    <app-modal-page title="Preview" look="customer" [result]="result">
      <app-form-sheet [submission]="submission()" (save)="end()" (send)="end()" />
    </app-modal-page>
  `,
})
export class FormManagerPreviewPage implements OnInit {
  private readonly ui = inject(UiFeedbackService);
  private readonly options = inject(FormOptionsService);
  readonly form = input.required<FormDefinition>();
  readonly result = modalResult();
  readonly submission = linkedSignal(() => newSubmission(opened(this.form(), '', new Date()), ''));

  ngOnInit(): void {
    void logged(this.options.fill(this.submission().form.items, this.form().items));
  }

  async end(): Promise<void> {
    await this.result.close();
    await this.ui.presentToast('This was a preview. Nothing has been sent.', 3000);
  }
}
