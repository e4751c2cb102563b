import { HttpErrorResponse } from '@angular/common/http';

/** A failed call with all that helps to find its reason, for staff who set something up. */
export function failureText(failure: unknown): string {
  if (!(failure instanceof HttpErrorResponse)) return JSON.stringify({ message: String(failure) });
  const { status, statusText, url, message, error } = failure;
  return JSON.stringify({ status, statusText, url, message, error: error as unknown });
}
