import { type Audience, blankAudience, type NoneTexts, type RecordKind, type SettingsKind } from './kind';
import type { Stored } from './stored';

/** A topic, or the dated issue of a publication. Content names the containers that hold it. */
export interface ContentContainer extends Stored, Audience, NoneTexts {
  /** Staff make topics only; publications come with imported data. */
  type: 'topic' | 'publication';
  publicationDate: Date | null;
  title: string | null;
  description: string | null;
  coverImage: string | null;
  icon: string | null;
  /** Both kinds stand in one order. */
  index: number;
  archived: boolean;
}

export const CONTENT_CONTAINER: RecordKind<ContentContainer> = {
  path: 'contentContainers',
  noun: 'content container',
  title: 'title',
  list: 'contentContainerManager',
  editor: 'contentContainerManager',
  help: 'content',
  asset: 'content_container',
  blank: () => ({
    id: null,
    type: 'topic',
    publicationDate: null,
    title: null,
    description: null,
    coverImage: null,
    icon: null,
    index: 0,
    ...blankAudience(),
    noneMessage: null,
    noneRoute: null,
    archived: false,
  }),
};

export interface ContentContainerSettings {
  /** Which containers customers begin with. */
  groups: 'topic' | 'publication' | 'either';
  /** How the topics of a publication are shown. */
  display: 'list' | 'grid';
}

/** No screen edits it, and without it customers see no container at all. */
export const CONTENT_CONTAINER_SETTINGS: SettingsKind<ContentContainerSettings> = {
  path: 'contentContainerSettings/contentContainerSettings',
  blank: () => ({ groups: 'either', display: 'list' }),
};
