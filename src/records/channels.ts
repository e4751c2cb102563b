import type { Stored } from './stored';

/** The ways in which a message goes out; several may be on, and none. */
export interface Channels {
  push: boolean;
  email: boolean;
  sms: boolean;
}

/** How the business sends e-mails. Its key is written by staff and never shown again. */
export interface MailSettings extends Stored {
  apiKey: string | null;
  senderEmail: string | null;
  senderName: string | null;
  subjectPrefix: string | null;
  templates?: { name: string; templateId: string }[];
}

/** How the business sends text messages. */
export interface TextSettings extends Stored {
  accountSid: string | null;
  /** Like the key of the mails. */
  authToken?: string | null;
  fromNumber: string | null;
}

export const MAIL_SETTINGS = 'config/email/sender/sender';
export const TEXT_SETTINGS = 'config/twilio/config/config';

/** What composers know of these settings. The server keeps it, so that no key ever reaches a screen. */
export interface ReadyChannels {
  /** Somebody has saved settings. */
  emailSetUp: boolean;
  smsSetUp: boolean;
  /** They name an account. */
  email: boolean;
  sms: boolean;
}

export const READY_CHANNELS = 'config/channels/ready/ready';
