import { isBlock } from '../records/kind';

const timeOf = (time: Date) => ({ seconds: Math.floor(+time / 1000), nanoseconds: (+time % 1000) * 1_000_000 });

/** A record as text that can be edited. Times are written as the database shows them. */
export const textOfRecord = (record: object): string =>
  JSON.stringify(
    record,
    function (this: Record<string, unknown>, key, value: unknown) {
      const found = this[key]; // the value itself is a text by now
      return found instanceof Date ? timeOf(found) : value;
    },
    2,
  );

/** The record of such a text. Fails when it is none. */
export const recordOfText = (text: string): object => {
  const record: unknown = JSON.parse(text, (_, value: unknown) => {
    if (!isBlock(value) || Object.keys(value).sort().join() !== 'nanoseconds,seconds') return value;
    return new Date(Number(value['seconds']) * 1000 + Number(value['nanoseconds']) / 1_000_000);
  });
  if (typeof record !== 'object' || !record) throw new Error('This is no record.');
  return record;
};
