import { FORM, type FormDefinition, type FormSettings } from '../records/form';
import { type FormItem, newFormItem } from '../records/form-item';
import { customerFormsPath, FORM_SUBMISSIONS, type FormSubmission } from '../records/form-submission';
import { completed } from '../records/kind';
import type { Query } from '../records/stored';
import type { UserRecord } from '../records/user';
import { answerText } from './answers';
import { firstAnswer } from './date-answer';
import { brief } from './glance';
import { personName } from './person';
import { addDays, relative } from './time';
import { textIn } from './untrusted';

/** The copy of a form that takes the answers, under the id of its address. Where a date is asked for, it begins with the present one. */
export function opened(stored: FormDefinition, id: string, now: Date): FormDefinition {
  const form = { ...structuredClone(completed(FORM.blank(), stored)), id };
  form.items = form.items.map((item) => completed(newFormItem(item.id), item));
  for (const item of form.items) if (item.type === 'date') item.value ||= firstAnswer(item, now);
  return form;
}

/** For the next submission. What was reviewed before answering needs no second reading. */
export function emptyAnswers(items: readonly FormItem[]): void {
  for (const item of items) item.value = null;
}

/** Who writes a submission: its customer, who may also save it for later; staff for him; or his sign-up, with what he did before. */
export type SubmissionWay = 'submit' | 'draft' | 'staff' | 'signup';

/** Whether screens can draw a submission. Customers write theirs themselves, and a malformed one would hide all others. */
export const isSubmission = ({ form }: Pick<FormSubmission, 'form'>): boolean =>
  Array.isArray(form?.items) && form.items.every((item) => typeof item === 'object' && item !== null);

/** A line for staff from what a customer's record says: what is no text is passed over, and none fills the screen. */
export const namedBy = (...names: unknown[]): string =>
  names
    .map((name) => brief(textIn(name) ?? ''))
    .filter(Boolean)
    .join(' - ');

/** The customer as the staff's desk shows him. */
export const customerOf = (user: Pick<UserRecord, 'uid' | 'email'> & Partial<UserRecord>) => ({
  uid: user.uid,
  email: user.email,
  name: personName(user),
  profileImage: user.photo ?? null,
});

/** The time and step of a record that is about to be written. */
export const stamped = (submission: FormSubmission, settings: FormSettings | null, now: Date): FormSubmission => ({
  ...submission,
  submissionTime: now,
  status: settings?.formStatus[0]?.name ?? submission.status,
});

/**
 * The copies of a submission under one id: for the staff's desk unless nobody reviews it, and for the customer. The `id` inside is often that
 * of an earlier draft or none at all: readers take the document's.
 */
export function submissionCopies(submission: FormSubmission, way: SubmissionWay, id: string): { path: string; record: FormSubmission }[] {
  const { form, uid } = submission;
  const reviewed = way === 'staff' || (way !== 'draft' && !form.noReview);
  const nameless = way === 'signup' || (way === 'submit' && form.autoArchive && !submission.id);
  const forDesk = { path: `${FORM_SUBMISSIONS}/${id}`, record: { ...submission, id: nameless ? null : id } };
  const own = { path: `${customerFormsPath(uid ?? '')}/${id}`, record: reviewed || way === 'signup' ? submission : { ...submission, id } };
  return reviewed ? [forDesk, own] : [own];
}

/** The customer's last draft of a form. */
export const draftQuery = (formId: string): Query => ({
  where: [
    ['formId', '==', formId],
    ['submitted', '==', false],
  ],
  orderBy: ['-submissionTime'],
  limit: 1,
});

// ---- How often a form may be sent ----

type Limited = Pick<FormDefinition, 'restrictSubmissionNo' | 'restrictOnePerDays'>;

/** Fractions are rounded up; what is below one limits nothing. A number of submissions leaves the days between them out of account. */
function limitOf({ restrictSubmissionNo, restrictOnePerDays }: Limited): { most: number } | { days: number } | null {
  const [most, days] = [restrictSubmissionNo, restrictOnePerDays].map((limit) => Math.max(0, Math.ceil(Number(limit ?? 0)) || 0));
  return most ? { most } : days ? { days } : null;
}

/** The customer's own records that decide, drafts included; null for a form without a limit. */
export function limitQuery(form: Limited, formId: string): Query | null {
  const limit = limitOf(form);
  if (!limit) return null;
  return { where: [['formId', '==', formId]], orderBy: ['-submissionTime'], limit: 'most' in limit ? limit.most : 1 };
}

export interface ReachedLimits {
  number: boolean;
  /** The last record, while it is too young for another one. */
  interval: FormSubmission | null;
}

export const NO_LIMITS: ReachedLimits = { number: false, interval: null };

/** A record that is exactly so many days old still stands in the way. Days are those of the calendar. */
export function reachedLimits(form: Limited, records: readonly FormSubmission[], now: Date): ReachedLimits {
  const limit = limitOf(form);
  if (!limit) return NO_LIMITS;
  if ('most' in limit) return { number: records.length >= limit.most, interval: null };
  const last = records[0];
  const blocks = last?.submissionTime && last.submissionTime >= addDays(now, -limit.days);
  return { number: false, interval: blocks ? last : null };
}

/** Why the form cannot be sent now. Forms that are shown as slides say "on" where others say "for". */
export function limitTexts({ form }: FormSubmission, { number, interval }: ReachedLimits, now: Date): string[] {
  const last = interval?.submissionTime;
  const young = `This form can only be submitted every ${form.restrictOnePerDays} days. Your last submission was only ${last && relative(last, now)}. Please wait until the required time has elapsed before submitting again.`;
  const often = `You have reached the submission limit ${form.displaySlides ? 'on' : 'for'} this form of ${form.restrictSubmissionNo} times.`;
  return [...(last ? [young] : []), ...(number ? [often] : [])];
}

// ---- What follows ----

/** What units are multiplied by: the answer that the form names, if that is a number. */
export function multiplierOf({ items, rewardItemMultiplierId: id }: Pick<FormDefinition, 'items' | 'rewardItemMultiplierId'>): number {
  const number = parseFloat(answerText(items.find((item) => id && item.id === id)?.value));
  return Number.isNaN(number) ? 1 : number;
}

export const thanksForForm = (formId: string): string => `thanks?mode=form&id=${formId}`;

/** Null leaves the customer where he is. */
export const routeAfterForm = ({ submissionRoute }: Pick<FormDefinition, 'submissionRoute'>, formId: string): string | null =>
  submissionRoute === 'none' ? null : submissionRoute || thanksForForm(formId);

/** A new tool leads to the customer's own records of it, unless staff say otherwise; a copy of the tool to its own. */
export function withToolRoutes(form: FormDefinition, id: string, copied: string | null = null): FormDefinition {
  const routeOf = (tool: string) => `/myforms/form/${tool}`;
  const { noReview, object, submissionRoute, saveRoute } = form;
  if (!noReview || object) return form;
  if (!submissionRoute && !saveRoute) return { ...form, submissionRoute: routeOf(id), saveRoute: routeOf(id) };
  const moved = (route: string | null) => (copied && route === routeOf(copied) ? routeOf(id) : route);
  return { ...form, submissionRoute: moved(submissionRoute), saveRoute: moved(saveRoute) };
}
