import { afterNextRender, Component, DestroyRef, effect, ElementRef, inject, input, model, NgZone, signal, viewChild } from '@angular/core';

import type { CodeEditor, Language } from './editor';

/** Text with colours and line numbers. It fills the window's height but for `minus` pixels, unless it is so many `pixels` high. */
@Component({
  selector: 'app-code-editor',
  standalone: false,
  template: '<div #surface class="code" [style.height]="height()"></div>',
  styles: '.code { overflow: hidden; background: #fff; font-size: 14px; } :host ::ng-deep .cm-editor { height: 100%; }',
})
export class CodeEditorComponent {
  readonly language = input.required<Language>();
  readonly dark = input(true);
  readonly minus = input(200);
  readonly pixels = input<number | null>(null);
  readonly value = model.required<string>();
  private readonly element = viewChild.required<ElementRef<HTMLElement>>('surface');
  private readonly editor = signal<CodeEditor | null>(null);

  constructor() {
    const zone = inject(NgZone);
    let ended = false;
    afterNextRender(() =>
      zone.runOutsideAngular(async () => {
        const { openEditor } = await import('./editor');
        if (ended) return;
        this.editor.set(openEditor(this.element().nativeElement, this.value(), (text) => zone.run(() => this.value.set(text))));
      }),
    );
    effect(() => this.editor()?.look(this.language(), this.dark()));
    effect(() => this.editor()?.show(this.value()));
    inject(DestroyRef).onDestroy(() => {
      ended = true;
      this.editor()?.close();
    });
  }

  height(): string {
    const pixels = this.pixels();
    return pixels === null ? `calc(100vh - ${this.minus()}px)` : `${pixels}px`;
  }
}
