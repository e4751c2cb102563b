import { Component, inject } from '@angular/core';

import type { ThemeImages, ThemeVariables } from '../../../records/theme';
import { routeMode } from '../../components/route-mode';
import { logged } from '../../services/logged';
import { Overlays } from '../../services/overlays/overlays.service';
import { StaffDisplayService } from '../../services/staffDisplay/staffDisplay.service';
import { ThemeService } from '../../services/theme/theme.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { type ThemeValueKind, variableKind } from './variable-kinds';

const QUICK_THEMES = [
  { name: 'solid', title: 'Solid Theme', description: 'Navbar, Heading Bar & Content Background All Same Color' },
  {
    name: 'navfeature',
    title: 'Nav Color Theme',
    description: 'Navbar Feature Color. Heading Bar Light Grey. Content Background White.',
  },
  { name: 'headerfeature', title: 'Header Color Theme', description: 'Navbar & Heading Bar Feature Color. Content Background White.' },
];

const picker = () =>
  import('../pellion-my-theme-variable-picker/pellion-my-theme-variable-picker.page').then((file) => file.PellionMyThemeVariablePickerPage);

/** Staff change the app's look. The whole app shows every change at once, and stores it when they save. */
@Component({ standalone: false, templateUrl: './pellion-my-theme.page.html', styleUrl: './pellion-my-theme.page.scss' })
export class PellionMyThemePage {
  readonly theme = inject(ThemeService);
  private readonly overlays = inject(Overlays);
  private readonly ui = inject(UiFeedbackService);
  private readonly display = inject(StaffDisplayService);
  readonly themesegment = routeMode('detail');
  readonly quickThemes = QUICK_THEMES;
  readonly imagekeys = Object.keys(this.theme.images) as (keyof ThemeImages['images'])[];
  themekeys = this.keys('');

  get changed(): boolean {
    const kinds: Record<string, string> = { quick: 'theme', detail: 'theme', images: 'images' };
    return this.theme.changed(kinds[this.themesegment()] ?? '');
  }

  returnTypeOfThemeVariable = (key: keyof ThemeVariables): ThemeValueKind => variableKind(this.theme.defaults[key], key).type;
  returnIconForThemeVariable = (key: keyof ThemeVariables): string => variableKind(this.theme.defaults[key], key).icon;

  filterThemeKeys(text: string | null | undefined): void {
    this.themekeys = this.keys(text ?? '');
  }

  private keys(text: string): (keyof ThemeVariables)[] {
    return (Object.keys(this.theme.defaults) as (keyof ThemeVariables)[]).filter((key) => key.includes(text.toLowerCase()));
  }

  async launchVariablePicker(type: ThemeValueKind, name: string): Promise<void> {
    const answer = await this.overlays.openModal(picker, { type, name });
    if (!answer) return;
    const { value, quickthemetype } = answer.data;
    if (type === 'Image') this.theme.images = { ...this.theme.images, [name]: value };
    else if (type === 'Theme') await this.theme.applyQuickTheme(quickthemetype, String(value));
    else this.theme.setTheme((this.theme.redefinedVariables = { ...this.theme.redefinedVariables, [name]: value }));
  }

  discard(): void {
    if (this.themesegment() === 'images') this.theme.discardImageChanges();
    else this.theme.discardThemeChanges();
  }

  async save(): Promise<void> {
    const images = this.themesegment() === 'images';
    const saving = images ? this.theme.saveImageChanges() : this.theme.saveThemeChanges();
    const saved = await this.ui.report(this.ui.busy(saving), ['Saved', images ? 'Theme images saved.' : 'Theme properties saved.']);
    if (saved) void logged(this.display.seen('setupTheme'));
  }
}
