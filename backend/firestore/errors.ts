import { DatabaseError, type Status } from './types';

/** Each refusal with its code on the streaming channel and its HTTP status. */
const CODES: Record<Status, [code: number, http: number]> = {
  INVALID_ARGUMENT: [3, 400],
  NOT_FOUND: [5, 404],
  ALREADY_EXISTS: [6, 409],
  PERMISSION_DENIED: [7, 403],
  FAILED_PRECONDITION: [9, 400],
  ABORTED: [10, 409],
  UNIMPLEMENTED: [12, 501],
  INTERNAL: [13, 500],
  UNAVAILABLE: [14, 503],
  UNAUTHENTICATED: [16, 401],
};

/** The client repeats a write without end when it hears of passing trouble, so what a request itself brought about is never answered like that. */
function known(error: unknown): DatabaseError {
  if (error instanceof DatabaseError) {
    if (process.env['EXPLAIN'] && error.reason) console.log(`Refused: ${error.reason()}`);
    return error;
  }
  console.error(error);
  return new DatabaseError('INVALID_ARGUMENT', 'This request cannot be carried out.');
}

/** The body of a refused call, and the message that ends a stream. */
export function errorBody(error: unknown): { error: { code: number; message: string; status: Status } } {
  const { status, message } = known(error);
  return { error: { code: CODES[status][1], message, status } };
}

/** Why a single listener ends while the others go on. */
export function errorCause(error: unknown): { code: number; message: string } {
  const { status, message } = known(error);
  return { code: CODES[status][0], message };
}
