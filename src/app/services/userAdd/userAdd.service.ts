import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, throwError, timeout } from 'rxjs';

import { userPath, type UserRecord } from '../../../records/user';
import { storedName } from '../../../rules/person';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { PaymentService } from '../payment/payment.service';
import { type Field, reasonOf, UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The server writes a new account's record a moment after the account. */
const PATIENCE = 30_000;
const LATE = 'The account has been made, but is not ready yet. Please search for the customer in a moment.';

const FIELDS: Field[] = [
  { name: 'email', label: 'email', type: 'email', placeholder: 'someone@example.com' },
  { name: 'password', label: 'password', type: 'password', placeholder: '> 6 characters' },
  { name: 'firstName', label: 'first name', placeholder: 'first name' },
  { name: 'lastName', label: 'last name', placeholder: 'last name' },
  { name: 'phone', label: 'phone', placeholder: '911' },
];

/** Lets staff create the account of a customer who stands before them. */
@Injectable({ providedIn: 'root' })
export class UserAddService {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  /** The new customer, or null when it was cancelled. Refused values are asked for again, as they were typed. */
  async addNewUser(typed: Record<string, string> = {}, refusal: string | null = null): Promise<UserRecord | null> {
    const fields = FIELDS.map((field) => ({ ...field, value: typed[field.name] }));
    const answer = await this.ui.prompt('Add User', fields, 'Ok', refusal);
    if (!answer) return null;
    const { email, password, phone } = answer;
    const [firstName, lastName] = [answer['firstName'], answer['lastName']].map(storedName);
    let uid: string;
    try {
      ({ uid } = await this.ui.busy(this.payment.addUser(email, password, `${firstName} ${lastName}`)));
    } catch (error) {
      return this.addNewUser(answer, reasonOf(error));
    }
    return this.ui.busyIfSlow(this.complete(uid, { firstName, lastName, phone }));
  }

  /** Fails when the account's record does not come in time. */
  private async complete(uid: string, names: Pick<UserRecord, 'firstName' | 'lastName' | 'phone'>): Promise<UserRecord> {
    const record = await firstValueFrom(
      this.database.live<UserRecord>(userPath(uid)).pipe(
        filter((found) => found !== null),
        timeout({ first: PATIENCE, with: () => throwError(() => new Error(LATE)) }),
      ),
    );
    const details = { ...names, activeLocation: this.auth.userObject?.activeLocation ?? null };
    await this.database.update(userPath(uid), details);
    return { ...record, ...details };
  }
}
