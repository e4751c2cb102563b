import type { StaffDisplayRecord } from '../../../records/staff-display';

/** A step's mark in the record of its location. */
export type WizardFlag = Extract<keyof StaffDisplayRecord, `wizard${string}`>;

interface WizardStep {
  name: string;
  icon: string;
  completion: WizardFlag;
}

const step = (name: string, icon: string, completion: WizardFlag): WizardStep => ({ name, icon, completion });

/** In the order of the slides. */
export const WIZARD_STEPS: readonly WizardStep[] = [
  step('Welcome', 'school', 'wizardIntro'),
  step('Theme', 'color-palette', 'wizardTheme'),
  step('Logo', 'image', 'wizardLogo'),
  step('Location', 'pin', 'wizardLocation'),
  step('Hours', 'clock', 'wizardOpening'),
  step('Payment', 'card', 'wizardStripe'),
  step('Package', 'cloud-download', 'wizardBase'),
  step('Notifications', 'notifications', 'wizardEnableNotifications'),
  step('Password', 'refresh-circle', 'wizardPasswordReset'),
  step('Applink', 'open', 'wizardAppLink'),
  step('Submit', 'build', 'wizardSubmitBuild'),
  step('Finish', 'checkmark-circle', 'wizardLessons'),
];
