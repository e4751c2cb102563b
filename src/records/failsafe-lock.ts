/** Written from outside the app: while `state` is true, everybody sees only its message. */
export interface FailsafeLock {
  state: boolean;
  message?: string;
}

export const FAILSAFE_LOCK_PATH = 'failsafelock/failsafelock';
