import type { FormDefinition } from './form';
import type { Stored } from './stored';

/** A form as one customer has filled it: a draft until it is submitted. */
export interface FormSubmission extends Stored {
  /** Null while the business has no steps for submissions. */
  status: string | null;
  uid: string | null;
  email: string | null;
  /** First and last name, in lower case. */
  name: string | null;
  formGroupId: string | null;
  profileImage: string | null;
  /** Whose desk it comes to. */
  location: string | null;
  /** Of the last save. */
  submissionTime: Date | null;
  /** With the answers in its items. */
  form: FormDefinition;
  formId: string;
  submitted: boolean;
}

/** `id` is the one that the submission had on the desk; the document in the archive has another. */
export type ArchivedSubmission = FormSubmission;

export const FORM_SUBMISSIONS = 'formSubmissions';
export const FORM_SUBMISSION_ARCHIVE = 'formSubmissionArchive';
export const customerFormsPath = (uid: string) => `users/${uid}/forms`;

/** The form is the copy that takes the answers. */
export const newSubmission = (form: FormDefinition, formId: string): FormSubmission => ({
  id: null,
  status: null,
  uid: null,
  email: null,
  name: null,
  formGroupId: form.collection,
  profileImage: null,
  location: null,
  submissionTime: null,
  form,
  formId,
  submitted: false,
});
