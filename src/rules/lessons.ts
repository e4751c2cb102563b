import type { Lesson } from '../records/maker-app';

/** What staff look for among the lessons: words of the title, the folder or the tags, one folder, one tag. */
export function lessonsOf(lessons: readonly Lesson[], search: string, folder: string | null, tag: string | null): Lesson[] {
  const words = search.toLowerCase();
  return lessons.filter(
    (lesson) =>
      [lesson.title, lesson.folder, lesson.tags?.join()].some((text) => (text ?? '').toLowerCase().includes(words)) &&
      (folder === null || lesson.folder === folder) &&
      (tag === null || !!lesson.tags?.includes(tag)),
  );
}
