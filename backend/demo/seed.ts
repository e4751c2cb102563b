import type { RecordKind } from '../../src/records/kind';
import type { Stored } from '../../src/records/stored';
import type { Context, Records } from '../context';
import type { Files } from '../files/files';
import type { StandIn } from '../payments/stand-in';

/** Fills one subsystem of the demo business. Ids are fixed, so that a start cut short is simply repeated. */
export type DemoContext = Context & { payments: StandIn };
export type Seed = (context: DemoContext, files: Pick<Files, 'put'>) => Promise<void>;

/** Records of one kind by id, in their order. What is not named stays as in a new record. */
export const add = <T extends Stored>(own: Records, kind: RecordKind<T>, records: Record<string, Partial<T>>): Promise<void> =>
  own.batch((batch) =>
    Object.entries(records).forEach(([id, known], position) => {
      const blank = kind.blank();
      const place = 'index' in blank ? { index: position } : {};
      batch.replace(`${kind.path}/${id}`, { ...blank, ...place, ...known, id });
    }),
  );
