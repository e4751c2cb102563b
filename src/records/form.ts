import type { OrderStatus } from './checkout-settings';
import type { ObjectFilter, ObjectPropertyMode, ObjectStorageKind } from './custom-object';
import type { FormItem } from './form-item';
import { type Audience, blankAudience, type RecordKind, type SettingsKind } from './kind';
import type { Stored } from './stored';

export const FORM_COLORS = ['primary', 'dark', 'medium', 'light', 'danger', 'success'] as const;
/** Null leaves the colour of the theme. */
export type FormColor = (typeof FORM_COLORS)[number] | null;

/** Questions, and what becomes of the answers. Submissions keep a copy of the form as it was filled. */
export interface FormDefinition extends Stored, Audience {
  index: number;
  /** Only older forms can be saved as a draft: "static" ones that alone, "submittable" ones as well. */
  type: 'submit' | 'submittable' | 'static';
  name: string | null;
  description: string | null;
  icon: string | null;
  coverImage: string | null;
  collection: string | null;
  items: FormItem[];

  /** One question after the other in place of one list. */
  displaySlides: boolean;
  backgroundColor: FormColor;
  cardColor: FormColor;
  startColor: FormColor;
  nextColor: FormColor;
  saveColor: FormColor;
  submitColor: FormColor;

  /** These two are fixed when the form is made. A tool: the answers stay with the customer. */
  noReview: boolean;
  /** Each filling makes or changes a record of its own kind. */
  object: boolean;
  autoArchive: boolean;
  /** Null leads to the thanks, "none" leaves the customer where he is. */
  submissionRoute: string | null;
  /** For objects only. */
  saveRoute: string | null;
  submitCta: string | null;
  saveCta: string | null;
  submissionMessage: string | null;
  saveMessage: string | null;
  triggerSequenceNextOnSubmit: boolean;
  addToGroupOnComplete: string | null;

  /** How many submissions one customer may have, drafts included. Then the days between them do not count. */
  restrictSubmissionNo: number | null;
  restrictOnePerDays: number | null;

  /** From before programmes had rules of their own. */
  rewardPrograms: string[];
  rewardStamps: number;
  rewardStampsSave: number;
  /** The answer to this item multiplies the units. */
  rewardItemMultiplierId: string | null;

  analysisUrls: string[];

  /** The rest concerns the records of an object form and their list. */
  object_type: ObjectStorageKind | null;
  object_path: null;
  object_property: ObjectPropertyMode | null;
  object_limit: number;
  object_heading_property: string | null;
  object_subheading_property: string | null;
  object_date_format_display: string | null;
  object_image_property: string | null;
  object_name: string | null;
  /** "${oid}" stands for the record's id, in the next "${fid}" for the form's. */
  object_use_route: string | null;
  object_use_allformobjects: string | null;
  object_filters: ObjectFilter[];
  object_sort_byproperty: string | null;
  object_sort_direction: 'asc' | 'desc' | null;
  object_sort_frontend: boolean;
  object_nonemessage: string | null;
  object_noneicon: string | null;
  object_noneimage: string | null;
}

export const FORM: RecordKind<FormDefinition> = {
  path: 'forms/forms/forms',
  noun: 'form',
  title: 'name',
  list: 'form-manager',
  editor: 'form-manager',
  help: 'forms',
  asset: 'form',
  blank: () => ({
    id: null,
    index: 999,
    type: 'submit',
    name: null,
    description: null,
    icon: null,
    coverImage: null,
    collection: null,
    items: [],
    displaySlides: false,
    backgroundColor: null,
    cardColor: null,
    startColor: null,
    nextColor: null,
    saveColor: null,
    submitColor: null,
    noReview: false,
    object: false,
    autoArchive: false,
    submissionRoute: null,
    saveRoute: null,
    submitCta: null,
    saveCta: null,
    submissionMessage: null,
    saveMessage: null,
    triggerSequenceNextOnSubmit: false,
    addToGroupOnComplete: null,
    restrictSubmissionNo: null,
    restrictOnePerDays: null,
    ...blankAudience(),
    rewardPrograms: [],
    rewardStamps: 0,
    rewardStampsSave: 0,
    rewardItemMultiplierId: null,
    analysisUrls: [],
    object_type: null,
    object_path: null,
    object_property: null,
    object_limit: 20,
    object_heading_property: null,
    object_subheading_property: null,
    object_date_format_display: null,
    object_image_property: null,
    object_name: null,
    object_use_route: null,
    object_use_allformobjects: null,
    object_filters: [],
    object_sort_byproperty: null,
    object_sort_direction: null,
    object_sort_frontend: true,
    object_nonemessage: null,
    object_noneicon: null,
    object_noneimage: null,
  }),
};

export interface FormSettings {
  /** The steps of a submission that staff review, in their order. */
  formStatus: OrderStatus[];
  /** Customers can keep a form among their saved items. */
  allowSave: boolean;
}

export const FORM_SETTINGS: SettingsKind<FormSettings> = {
  path: 'forms/formSettings',
  blank: () => ({ formStatus: [], allowSave: true }),
};
