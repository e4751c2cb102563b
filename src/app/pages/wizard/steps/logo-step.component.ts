import { Component, inject } from '@angular/core';

import { BrandPictureService } from '../../../services/mediaUpload/brand-picture.service';
import { ThemeService } from '../../../services/theme/theme.service';
import { UiFeedbackService } from '../../../services/uiFeedback/uiFeedback.service';
import { WizardService } from '../wizard.service';

@Component({
  selector: 'app-logo-step',
  standalone: false,
  template: `
    <app-wizard-step title="Select Navbar Logo" flag="wizardLogo">
      <ion-item lines="none"
        ><ion-label>
          This image should be a .png file & have a transparent background. It should also be an appropriate shape to fill the navbar (shown
          right). Ie. Long and skinny.
        </ion-label></ion-item
      >
      <ion-item>
        <ion-label>Use icon</ion-label>
        <ion-button slot="end" fill="clear" (click)="setWizardLogoToIcon()"><ion-icon slot="start" name="image" />Use</ion-button>
      </ion-item>
      <ion-item>
        <ion-label>Select image</ion-label>
        <ion-button slot="end" fill="clear" (click)="browserGetImage()"><ion-icon slot="start" name="image" />Select</ion-button>
      </ion-item>
      <ion-button button (click)="wizardLogo()"><ion-icon slot="start" name="save" />Save</ion-button>
      <app-phone-preview beside short [logo]="modimage" />
    </app-wizard-step>
  `,
})
export class LogoStepComponent {
  private readonly pictures = inject(BrandPictureService);
  private readonly theme = inject(ThemeService);
  private readonly ui = inject(UiFeedbackService);
  private readonly wizard = inject(WizardService);
  modimage: string | null = null;

  setWizardLogoToIcon(): void {
    this.modimage = this.theme.images.inappicon;
  }

  async browserGetImage(): Promise<void> {
    this.modimage = (await this.pictures.choose()) ?? this.modimage;
  }

  async wizardLogo(): Promise<void> {
    if (this.modimage) {
      this.theme.images = { ...this.theme.images, navbarlogo: this.modimage, signinlogo: this.modimage };
      if (!(await this.ui.report(this.ui.busy(this.theme.saveImageChanges())))) return;
    }
    this.wizard.complete('wizardLogo');
  }
}
