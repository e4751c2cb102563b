import { Component, inject } from '@angular/core';

import { THEME_PALETTE } from '../../../../records/theme';
import { Database } from '../../../services/database/database.service';
import { logged } from '../../../services/logged';
import { ThemeService } from '../../../services/theme/theme.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { WizardService } from '../wizard.service';

const GREY = '#333333';

const TEMPLATES = [
  { name: 'focusgrey', title: 'Focus' },
  { name: 'solid', title: 'Solid' },
  { name: 'navfeature', title: 'Navbar' },
];

/** Makes the app's look from one colour. The whole app shows every choice at once, and stores it when staff save. */
@Component({
  selector: 'app-theme-step',
  standalone: false,
  templateUrl: './theme-step.component.html',
  styleUrl: './theme-step.component.scss',
})
export class ThemeStepComponent {
  private readonly database = inject(Database);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly wizard = inject(WizardService);
  readonly templates = TEMPLATES;
  selectedTheme = 'focusgrey';
  modcolor = GREY;
  /** Empty until it is known. */
  palette: string[] = [];
  toggleColor = false;
  /** The choice comes a moment later, perhaps after a press on "Save". */
  private applied = Promise.resolve();

  constructor() {
    void logged(this.readPalette());
  }

  private async readPalette(): Promise<void> {
    const stored = await this.database.read<{ colors?: string[] }>(THEME_PALETTE.path);
    this.palette = [...new Set(stored?.colors ?? [GREY, '#cccccc'])];
    this.modcolor = this.palette[0] ?? GREY;
  }

  changeTheme(name: string): void {
    this.selectedTheme = name;
    this.apply();
  }

  changeColor(colour: string): void {
    this.modcolor = colour;
    this.apply();
  }

  private apply(): void {
    this.applied = logged(this.theme.applyQuickTheme(this.selectedTheme, this.modcolor));
  }

  currentColorNotInSuggested(): boolean {
    return !this.palette.includes(this.modcolor);
  }

  async wizardTheme(): Promise<void> {
    if (!(await this.ui.report(this.ui.busyIfSlow(this.applied.then(() => this.theme.saveThemeChanges()))))) return;
    this.wizard.complete('wizardTheme');
  }
}
