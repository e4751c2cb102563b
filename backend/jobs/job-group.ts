import { USERS } from '../../src/records/user';
import { DAY } from '../../src/rules/duration';
import type { Context } from '../context';
import type { DocumentChange } from '../firestore/types';
import { Turns } from '../turns';
import type { Job } from './job';
import { OpenRecords } from './open-records';

type ClockWork = (context: Context) => Promise<unknown>;

export interface Work {
  jobs: readonly Job[];
  /** Also done whenever a test moves the clock. */
  everyMinute?: readonly ClockWork[];
  everyDay?: readonly ClockWork[];
}

/** The clock's work takes turns with that of each customer. */
const CLOCK = 'clock';

/** Jobs that wait for each other and for no other group. What they have not done with is kept in a collection of their own. */
export class JobGroup {
  readonly turns = new Turns();
  private readonly forms: { job: Job; idsOf: (path: string) => Record<string, string> | null }[];
  private readonly open: OpenRecords;
  private readonly everyMinute: readonly (() => unknown)[];
  private readonly everyDay: readonly (() => unknown)[];
  private day = 0;

  constructor(
    private readonly context: Context,
    collection: string,
    { jobs, everyMinute = [], everyDay = [] }: Work,
  ) {
    // The same each time: what still waits for a provider that does not answer is not added once more.
    [this.everyMinute, this.everyDay] = [everyMinute, everyDay].map((all) => all.map((work) => () => work(context)));
    this.forms = jobs.flatMap((job) => job.follows.map((form) => ({ job, idsOf: pattern(form) })));
    this.open = new OpenRecords(context.own, collection);
  }

  get openPaths(): string[] {
    return this.open.paths();
  }

  /** Answers whether there is anything to do. */
  follow(change: DocumentChange): boolean {
    const { path } = change;
    const followed = this.forms.filter(({ idsOf }) => idsOf(path));
    for (const { job } of followed) job.see?.(this.context, path);
    if (followed.length) this.turns.add(ownerOf(change), () => this.settle(path));
    return followed.length > 0;
  }

  tick(now: Date): void {
    for (const path of this.open.due(now)) this.follow({ path, after: this.context.own.documents.get(path) });
    for (const work of this.everyMinute) this.turns.add(CLOCK, work);
    if (+now - this.day < DAY) return;
    this.day = +now;
    for (const work of this.everyDay) this.turns.add(CLOCK, work);
  }

  private async settle(path: string): Promise<void> {
    let [next, failed]: [Date | null, boolean] = [null, false];
    for (const { job, idsOf } of this.forms) {
      const ids = idsOf(path);
      try {
        const at = ids && (await job.settle(ids, this.context, path));
        if (at && !(next && next < at)) next = at;
      } catch (error) {
        console.error('A job failed:', error);
        failed = true;
      }
    }
    await (next || failed ? this.open.keep(path, next) : this.open.close(path));
  }
}

/** Whose record it is: a customer's folder bears his id, a record on a desk names him. */
function ownerOf({ path, before, after }: DocumentChange): string {
  const [collection, id] = path.split('/');
  if (collection === USERS) return id;
  const uid = (after ?? before)?.fields['uid'];
  return uid && 'stringValue' in uid ? uid.stringValue : '';
}

/** Answers the ids in a path of the given form, or null for every other path. */
function pattern(form: string): (path: string) => Record<string, string> | null {
  const expression = new RegExp(`^${form.replace(/\{(\w+)\}/g, '(?<$1>[^/]+)')}$`);
  return (path) => {
    const match = expression.exec(path);
    return match && { ...match.groups };
  };
}
