import { Injectable } from '@angular/core';

/** What the app tells about its use, and the log of the present run. */
@Injectable({ providedIn: 'root' })
export class AnalyticsService {
  initialize(_window: Window): void {}

  setUser(_uid: string): void {}

  sendEvent(
    _category: string,
    _action: string | null,
    _label?: string | null,
    _value?: number | null,
    _native?: Record<string, unknown>,
  ): void {}

  sendError(_error: string): void {}

  async displayLogs(): Promise<void> {}
}
