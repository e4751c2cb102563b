import type { Stored } from './stored';

export const LOG_TYPES = ['log', 'err', 'warn', 'debug', 'route', 'event'] as const;
export type LogType = (typeof LOG_TYPES)[number];

/** A line of the console, an opened page or a counted event. */
export interface LogEntry {
  log: string;
  time: Date;
  type: LogType;
}

/** What happened in one run of the app, kept for staff who help its user. */
export interface SessionLog extends Stored {
  logs: LogEntry[];
  platforms: string[];
  time: Date;
  type: 'analytics';
  version: string;
}

export const sessionLogsPath = (uid: string) => `users/${uid}/logs`;

/** The id under which a business's visitors are counted on the web. */
export const ANALYTICS_PATH = 'config/analytics/trackingId/trackingId';
export interface AnalyticsConfig {
  trackingId: string;
}
