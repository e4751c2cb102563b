import { type Audience, blankAudience, type RecordKind, type SettingsKind } from './kind';
import type { MarkdownItem } from './markdown-item';
import type { Stored } from './stored';

export const CTA_POSITIONS = ['footer', 'inline'] as const;
export const CTA_FILLS = ['solid', 'outline', 'clear'] as const;
export const CTA_COLORS = ['primary', 'medium', 'dark', 'light'] as const;

/** A button under content or a sequence, and what pressing it does. */
export interface ContentCta {
  /** A reward can be meant for this button alone. */
  id: string;
  /** The label. */
  cta: string;
  /** An address of the app or of the web. */
  route: string | null;
  position: (typeof CTA_POSITIONS)[number];
  icon: string;
  iconPosition: 'start' | 'end';
  fill: (typeof CTA_FILLS)[number];
  color: (typeof CTA_COLORS)[number];
  showCompleteOnCtaClicked: boolean;
  triggerSequenceNextOnCtaClick: boolean;
  alertMessage: string | null;
  /** The group that whoever presses it joins. */
  addToGroup: string | null;
  /** Made a group when the content is stored, unless one is chosen. */
  newUserGroupName: string | null;
}

export const newCta = (id: string): ContentCta => ({
  id,
  cta: 'Learn More',
  route: null,
  position: 'inline',
  icon: 'arrow-dropright',
  iconPosition: 'start',
  fill: 'solid',
  color: 'primary',
  showCompleteOnCtaClicked: false,
  triggerSequenceNextOnCtaClick: false,
  alertMessage: null,
  addToGroup: null,
  newUserGroupName: null,
});

/** An article of rich-text slides, with a film or sound if it has one. */
export interface ContentItem extends Stored, Audience {
  type: 'article';
  index: number;
  topicId: string | null;
  /** Titles and date of the containers are those of the time of choosing. */
  topicTitle: string | null;
  publicationId: string | null;
  publicationTitle: string | null;
  publicationReleaseDate: Date | null;
  uploadTime: Date;
  heading: string | null;
  subheading: string | null;
  description: string | null;
  author: string | null;
  /** A picture or an icon, not both; an empty text once the picture was taken away. */
  image: string | null;
  icon: string | null;
  content: MarkdownItem[];
  videoUrl: string | null;
  audioUrl: string | null;
  ctas: ContentCta[];
}

export const CONTENT: RecordKind<ContentItem> = {
  path: 'content',
  noun: 'content',
  title: 'heading',
  list: 'contentManager',
  editor: 'contentManager',
  help: 'content',
  asset: 'content',
  blank: () => ({
    id: null,
    type: 'article',
    index: 999,
    topicId: null,
    topicTitle: null,
    publicationId: null,
    publicationTitle: null,
    publicationReleaseDate: null,
    uploadTime: new Date(),
    heading: null,
    subheading: null,
    description: null,
    author: null,
    image: null,
    icon: null,
    content: [],
    videoUrl: null,
    audioUrl: null,
    ...blankAudience(),
    ctas: [],
  }),
};

/** Nothing in it is read, but without it customers see no list of content. */
export const CONTENT_SETTINGS: SettingsKind<object> = { path: 'contentSettings/contentSettings', blank: () => ({}) };

/** What a customer has read, for each content, lesson or release under its id. */
export interface ContentEngagement extends Stored {
  title: string | null;
  /** Seconds over all visits. */
  time: number;
  complete: boolean;
  /** Where the last pressed button led. */
  ctaClicked: string | null;
  /** The end of the last visit. */
  date: Date | null;
}

export const engagementPath = (uid: string) => `users/${uid}/contentEngagement`;
