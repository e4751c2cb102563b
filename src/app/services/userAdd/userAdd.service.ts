import { inject, Injectable } from '@angular/core';
import { filter, firstValueFrom, throwError, timeout } from 'rxjs';

import { userPath, type UserRecord } from '../../../records/user';
import { AuthService } from '../auth/auth.service';
import { Database } from '../database/database.service';
import { PaymentService } from '../payment/payment.service';
import { UiFeedbackService } from '../uiFeedback/uiFeedback.service';

/** The server writes a new account's record a moment after the account. */
const PATIENCE = 30_000;
const LATE = 'The account has been made, but is not ready yet. Please search for the customer in a moment.';

/** Lets staff create the account of a customer who stands before them. */
@Injectable({ providedIn: 'root' })
export class UserAddService {
  private readonly auth = inject(AuthService);
  private readonly database = inject(Database);
  private readonly payment = inject(PaymentService);
  private readonly ui = inject(UiFeedbackService);

  /** The new customer, or null when it was cancelled. Fails with the server's reason when there is no account. */
  async addNewUser(): Promise<UserRecord | null> {
    const typed = await this.ui.prompt(
      'Add User',
      [
        { name: 'email', label: 'email', type: 'email', placeholder: 'someone@example.com' },
        { name: 'password', label: 'password', type: 'password', placeholder: '> 6 characters' },
        { name: 'firstName', label: 'first name', placeholder: 'first name' },
        { name: 'lastName', label: 'last name', placeholder: 'last name' },
        { name: 'phone', label: 'phone', placeholder: '911' },
      ],
      'Ok',
    );
    return typed && this.ui.busy(this.create(typed));
  }

  private async create({ email, password, phone, ...names }: Record<string, string>): Promise<UserRecord> {
    const [firstName, lastName] = [names['firstName'], names['lastName']].map((name) => name.trim().toLowerCase());
    const { uid } = await this.payment.addUser(email, password, `${firstName} ${lastName}`);
    const record = await firstValueFrom(
      this.database.live<UserRecord>(userPath(uid)).pipe(
        filter((found) => found !== null),
        timeout({ first: PATIENCE, with: () => throwError(() => new Error(LATE)) }),
      ),
    );
    const details = { firstName, lastName, phone, activeLocation: this.auth.userObject?.activeLocation ?? null };
    await this.database.update(userPath(uid), details);
    return { ...record, ...details };
  }
}
