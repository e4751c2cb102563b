import { Directive, inject, Injector, input } from '@angular/core';

/** What a tap on a name offers to the maker's library. */
export interface AppExport {
  /** Its kind's name in the library. */
  type: string;
  record: object;
}

/** Makes a name publish what it names, after enough taps. Staff of the maker know it; nothing on the screen tells of it. */
@Directive({
  selector: '[appExport]',
  standalone: false,
  host: { '(click)': 'publish()', '[style.pointer-events]': "appExport() ? 'auto' : null" }, // bars let taps on their title through
})
export class AppExportDirective {
  private readonly injector = inject(Injector);
  readonly appExport = input.required<AppExport | null | undefined>();

  async publish(): Promise<void> {
    const it = this.appExport();
    if (!it) return;
    const { ZuvoService } = await import('../services/zuvo/zuvo.service');
    await this.injector.get(ZuvoService).publish(it.type, it.record);
  }
}
