const TIMBRES = ['glass', 'space', 'wood'] as const;
const FILES = {
  done: 'Done',
  error: 'Error',
  musical: 'Musical',
  note: 'Note',
  notification: 'Notification',
  updown: 'Up&Down',
} as const;

/** A sound that timers play. */
export type SoundKey = `${(typeof TIMBRES)[number]}_${keyof typeof FILES}`;

const capitalized = (word: string) => word.charAt(0).toUpperCase() + word.slice(1);

/** The sounds that come with the app, in the order in which staff choose from them. */
export const SOUNDS: readonly { key: SoundKey; path: string }[] = TIMBRES.flatMap((timbre) =>
  Object.entries(FILES).map(([kind, file]) => ({
    key: `${timbre}_${kind}` as SoundKey,
    path: `assets/audio/${capitalized(timbre)}_${file}.wav`,
  })),
);
