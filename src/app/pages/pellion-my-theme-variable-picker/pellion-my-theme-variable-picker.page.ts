import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';

import { contrast, isColour } from '../../../rules/colours';
import { BrandPictureService } from '../../services/mediaUpload/brand-picture.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ThemeService } from '../../services/theme/theme.service';
import type { ThemeValueKind } from '../pellion-my-theme/variable-kinds';

type Value = string | boolean | null;

export interface ThemeVariablePickerResult {
  value: Value;
  type: ThemeValueKind;
  /** The name of a whole look; empty for all else. */
  quickthemetype: string;
}

/** Staff choose one new value of the theme beside the present one. Whoever opened this applies it. */
@Component({
  standalone: false,
  templateUrl: './pellion-my-theme-variable-picker.page.html',
  styleUrl: './pellion-my-theme-variable-picker.page.scss',
})
export class PellionMyThemeVariablePickerPage {
  readonly theme = inject(ThemeService);
  private readonly pictures = inject(BrandPictureService);
  readonly type = input.required<ThemeValueKind>();
  /** The variable, the place of a picture, or the quick theme. */
  readonly name = input.required<string>();
  readonly result = modalResult<ThemeVariablePickerResult, 'apply'>();
  readonly choices = [
    { value: 'list', label: 'List' },
    { value: 'grid', label: 'Grid' },
  ];

  readonly value = computed<Value>(() => {
    if (this.type() === 'Theme') return '#000000';
    const { images, redefinedVariables, defaults } = this.theme;
    return Reflect.get(this.type() === 'Image' ? images : { ...defaults, ...redefinedVariables }, this.name()) ?? null;
  });
  readonly chosen = linkedSignal(() => this.value());
  /** The same for the rows that take only text. */
  readonly text = computed(() => String(this.chosen() ?? ''));
  readonly ink = computed(() => (isColour(this.text()) && contrast('#ffffff', this.text()) < 4.5 ? '#000' : '#fff'));
  readonly mixing = signal(false);
  readonly size = computed(() => parseInt(String(this.value()), 10) || 0);

  save(value = this.chosen()): void {
    const type = this.type();
    void this.result.close('apply', { value, type, quickthemetype: type === 'Theme' ? this.name() : '' });
  }

  async changeImage(): Promise<void> {
    const picture = await this.pictures.choose();
    if (picture) this.chosen.set(picture);
  }
}
