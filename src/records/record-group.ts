import { type Audience, blankAudience, type NoneTexts } from './kind';
import type { Stored } from './stored';

/** A heading under which records of a kind are filed. The records name it, it holds no list of them. */
export interface RecordGroup extends Stored, Audience, NoneTexts {
  index: number;
  name: string | null;
  description: string | null;
  photo: string | null;
  icon: string | null;
}

export const blankGroup = (): RecordGroup => ({
  id: null,
  index: 100,
  name: null,
  description: null,
  photo: null,
  icon: null,
  ...blankAudience(),
  noneMessage: null,
  noneRoute: null,
});
