import { inject, Injectable } from '@angular/core';

import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** Puts texts on the clipboard. A page that was not served safely has none, and people may refuse it. */
@Injectable({ providedIn: 'root' })
export class CopiesService {
  private readonly ui = inject(UiFeedbackService);

  /** A text that is still to come is promised at the tap, or Safari refuses it. */
  async copy(text: string | Promise<string>): Promise<boolean> {
    try {
      if (typeof text === 'string') await navigator.clipboard.writeText(text);
      else {
        // This never fails: a clipboard that has refused before would leave its end uncaught.
        const blob = new Promise<Blob>((come) => text.then((words) => new Blob([words], { type: 'text/plain' })).then(come, () => {}));
        await Promise.all([text, navigator.clipboard.write([new ClipboardItem({ 'text/plain': blob })])]);
      }
      return true;
    } catch {
      return false;
    }
  }

  /** The same, and says what came of it. */
  async copyAndTell(text: string, what: string): Promise<void> {
    if (await this.copy(text)) await this.ui.presentAlert('Copied', null, `${what} is in clipboard`);
    else await this.ui.presentAlert('Not Copied', null, `The clipboard did not take it. Please copy it from here:<br>${text}`);
  }
}
