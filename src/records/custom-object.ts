import type { Stored } from './stored';

interface Storage {
  /** Who creates and who sees such records. */
  label: string;
  access: string;
  path: (form: string, uid: string) => string;
}

/** Where the records of a form lie, and so who may reach them; the access rules hold it. */
export const OBJECT_STORAGE = {
  staff: {
    label: 'staff:staff',
    access: 'Can only be created & viewed by app staff',
    path: (form) => `custom/staff/${form}`,
  },
  staff_display: {
    label: 'staff:anyone',
    access: 'Can only be created by staff. Accessible to all app users.',
    path: (form) => `custom/display/${form}`,
  },
  staff_user: {
    label: 'staff:user',
    access: 'Can be created by any user. Accessible only to the user who created the data & to app staff.',
    path: (form, uid) => `users/${uid}/custom/staff/${form}`,
  },
  user_display: {
    label: 'user:staff|user.',
    access: 'Can be created by any user. Accessible by all users.',
    path: (form, uid) => `users/${uid}/custom/display/${form}`,
  },
  user: {
    label: 'user:user',
    access: 'Can be created by any user. Accessible only by the user who creates the data.',
    path: (form, uid) => `users/${uid}/custom/user/${form}`,
  },
} as const satisfies Record<string, Storage>;

export type ObjectStorageKind = keyof typeof OBJECT_STORAGE;

/** How an answer is named in the record: as its question, as its question in one word, or by the question's id. */
export const OBJECT_PROPERTY_MODES = ['name', 'replace_name', 'id'] as const;
export type ObjectPropertyMode = (typeof OBJECT_PROPERTY_MODES)[number];

/** A record of the business's own making: one property for each question of its form. `index` is there once somebody has put the records in order. */
export interface CustomObject extends Stored {
  [property: string]: unknown;
}

/** A filter that staff have saved for the list of such records. */
export interface ObjectFilter {
  object_filter_id: string;
  object_filter_name: string;
  object_filter_byproperty: string;
  object_filter_operator: string;
  /** "user_input" asks whoever chooses the filter. */
  object_filter_value: string;
}
