import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';

import { Device } from '../../services/device/device.service';
import { MediaUploadService } from '../../services/mediaUpload/mediaUpload.service';
import { modalResult } from '../../services/overlays/modal-result';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import type { ThemeValueKind } from '../pellion-my-theme/variable-kinds';

type Value = string | boolean | null;

export interface ThemeVariablePickerResult {
  value: Value;
  type: ThemeValueKind;
  /** The name of a whole look; empty for all else. */
  quickthemetype: string;
}

/** Logos are drawn small, and every customer loads them. */
const WIDEST = 700;

/** Staff choose one new value of the theme beside the present one. Whoever opened this applies it. */
@Component({
  standalone: false,
  templateUrl: './pellion-my-theme-variable-picker.page.html',
  styleUrl: './pellion-my-theme-variable-picker.page.scss',
})
export class PellionMyThemeVariablePickerPage {
  readonly theme = inject(ThemeService);
  private readonly uploads = inject(MediaUploadService);
  private readonly device = inject(Device);
  private readonly ui = inject(UiFeedbackService);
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
  readonly mixing = signal(false);
  readonly size = computed(() => parseInt(String(this.value()), 10) || 0);

  save(value = this.chosen()): void {
    const type = this.type();
    void this.result.close('apply', { value, type, quickthemetype: type === 'Theme' ? this.name() : '' });
  }

  /** Scaled and held as PNG, the only form that is uploaded instead of stored in the record. */
  async changeImage(): Promise<void> {
    try {
      const picture = this.device.isPhone
        ? await this.device.takeFromLibrary('image')
        : await this.uploads.chooseFile('image/png,image/gif,image/jpeg');
      if (picture) this.chosen.set(await dataUrl(await this.uploads.resizeImage(picture, Infinity, WIDEST)));
    } catch (error) {
      console.error(error);
      await this.ui.presentToast('An error occurred. Please try again.', 2000);
    }
  }
}

const dataUrl = (file: Blob): Promise<string> =>
  new Promise((done, failed) => {
    const reader = new FileReader();
    reader.onload = () => done(reader.result as string);
    reader.onerror = () => failed(reader.error as Error);
    reader.readAsDataURL(file);
  });
