import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';

import { blankSupportRequest } from '../../../records/support-request';
import { userPath, type UserRecord } from '../../../records/user';
import { storedName } from '../../../rules/person';
import { show } from '../../../rules/time';
import { textIn } from '../../../rules/untrusted';
import { Draft } from '../../components/record-editor/draft';
import { whileShown } from '../../components/while-shown';
import { AuthService } from '../../services/auth/auth.service';
import { Database } from '../../services/database/database.service';
import { Device } from '../../services/device/device.service';
import { LocationService } from '../../services/location/location.service';
import { PaymentService } from '../../services/payment/payment.service';
import { SupportService } from '../../services/support/support.service';
import { UiFeedbackService } from '../../services/uiFeedback/uiFeedback.service';
import { UserDetailService } from '../../services/userDetail/userDetail.service';
import type { Contact } from '../user-staff-crud-note/user-staff-crud-note.page';
import { CustomerActions } from './customer-actions';
import { customerSections } from './sections';

type Details = Record<'firstName' | 'lastName' | 'phone', string>;

/** What staff are told when the phone has nothing to do it with. */
const FAILURES: Record<Contact, string> = {
  call: 'An error occurred. Call not made.',
  sms: 'An error occurred. Sms not sent.',
  email: 'An error occurred. Email not sent.',
};

/** One customer: who he is, all that the business has of him, and what staff can do for him. */
@Component({ standalone: false, templateUrl: './user-staff-detail.page.html', providers: [CustomerActions] })
export class UserStaffDetailPage {
  readonly auth = inject(AuthService);
  readonly places = inject(LocationService);
  private readonly actions = inject(CustomerActions);
  private readonly database = inject(Database);
  private readonly device = inject(Device);
  private readonly handed = inject(UserDetailService);
  private readonly nav = inject(NavController);
  private readonly payment = inject(PaymentService);
  private readonly support = inject(SupportService);
  private readonly ui = inject(UiFeedbackService);
  private readonly path = userPath(this.actions.uid);

  readonly fields = [
    { detail: 'firstName', label: 'First Name', placeholder: 'name' },
    { detail: 'lastName', label: 'Last Name', placeholder: 'name' },
    { detail: 'phone', label: 'Phone', placeholder: 'number' },
  ] as const;
  readonly sections = customerSections();
  /** Side by side where there is room. */
  readonly halves = [this.sections.slice(0, 9), this.sections.slice(9)];
  showArchived = false;
  open = false;

  user: UserRecord | null = this.handed.userForStaffDetail?.uid === this.actions.uid ? this.handed.userForStaffDetail : null;
  readonly details = new Draft<Details>({ firstName: '', lastName: '', phone: '' });
  /** His record has been read here; what the list handed over may be older. */
  arrived = false;

  constructor() {
    whileShown(() =>
      this.database.live<UserRecord>(this.path).subscribe((user) => {
        this.user = user;
        this.arrived = true;
        const stored = (detail: keyof Details) => textIn(user?.[detail]) ?? '';
        this.details.follow({ firstName: stored('firstName'), lastName: stored('lastName'), phone: stored('phone') });
      }),
    );
  }

  facts(user: UserRecord): string[] {
    const { uid, stripeCustomerId, source, passwordUnknown, signedUp, lastPurchase, version } = user;
    const origin = user.import ? `As Import. Source: "${source ?? 'Unknown'}" ${passwordUnknown ? '(Password Unknown)' : ''}` : 'By User';
    return [
      `App UserId : ${uid}`,
      `Stripe Customer Id : ${stripeCustomerId ?? ''}`,
      `Account Created : ${origin}`,
      ...(signedUp ? [`Account Created: ${show(signedUp, 'timeDate')}`] : []),
      ...(lastPurchase ? [`Last Purchase : ${show(lastPurchase, 'timeDate')}`] : []),
      `Version : ${textIn(version) ?? 'Unknown'}`,
    ];
  }

  isChanged(detail: keyof Details): boolean {
    return this.arrived && detail in this.details.changes;
  }

  async saveDetailChanges(): Promise<void> {
    const save = this.details.write(this.details.take(), (typed, changes) => {
      typed.firstName = storedName(typed.firstName);
      typed.lastName = storedName(typed.lastName);
      return this.database.update(this.path, changes());
    });
    await this.ui.report(save);
  }

  async changeLocation(): Promise<void> {
    const locations = this.places.locations.map(({ id, name }) => ({ value: id, label: name ?? '' }));
    const activeLocation = await this.ui.choose('Change Location', locations, this.user?.activeLocation ?? null);
    if (activeLocation) await this.ui.report(this.database.update(this.path, { activeLocation }));
  }

  /** First the contact itself, then the note about it. */
  async contact(kind: Contact, { phone, email }: UserRecord): Promise<void> {
    const number = (textIn(phone) ?? '').trim().replace(/(?!^\+)\D/g, '');
    const links: Record<Contact, string> = {
      call: `tel:${number}`,
      sms: `sms:${number}`,
      email: `mailto:${encodeURIComponent(email).replace('%40', '@')}`,
    };
    if (!this.device.isPhone) void this.device.openWindow(links[kind]);
    else if (!(await this.begin(kind, links[kind], email))) return this.ui.presentToastWithOptions(FAILURES[kind], true, 'Ok');
    await this.actions.autoNote(kind);
  }

  /** False when the phone has nothing to do it with. */
  private async begin(kind: Contact, link: string, email: string): Promise<boolean> {
    try {
      if (kind !== 'email') return await this.device.launch(link);
      await this.device.writeMail({ to: [email], cc: [], subject: '', body: '', isHtml: false });
      return true;
    } catch (error) {
      console.error(error);
      return false;
    }
  }

  /** Whether or not he has written before. */
  generateOutstandingSupportRequest(user: UserRecord): void {
    this.support.subjectOsSupportRequest = blankSupportRequest(user);
    void this.nav.navigateForward('/supportStaffResponder');
  }

  async deleteUser(): Promise<void> {
    if (!(await this.ui.confirm('Delete User', 'Are you sure? This cannot be undone.', 'Delete'))) return;
    if (!(await this.ui.report(this.ui.busy(this.payment.deleteUser(this.actions.uid))))) return;
    this.handed.userForStaffDetail = null;
    void this.ui.presentAlert('User Deleted', null, 'User has been deleted');
    await this.nav.navigateBack('/controls/users');
  }
}
