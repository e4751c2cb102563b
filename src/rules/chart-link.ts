import type { ChartInterval } from './chart-buckets';

export type DatasetKind = 'form' | 'sequence' | 'note';

/** What a chart counts: the customer's own records of one form, session or note collection. */
export interface Dataset {
  kind: DatasetKind;
  id: string;
}

/** A chart is nowhere stored: all of it stands in its link. */
export interface ChartSettings {
  heading: string | null;
  subheading: string | null;
  message: string | null;
  /** Records wanted in each interval. */
  goal: number | null;
  /** Met or missed, in place of a drawing. */
  chip: boolean;
  datasets: readonly Dataset[];
  type: 'line' | 'bar';
  /** In days, up to now. */
  timeframe: number;
  interval: ChartInterval;
}

/** Only what would cut or change a text is escaped, so that people can read the link. */
const plain = (text: string): string => text.replace(/[&#?+%]/g, encodeURIComponent);

export function chartLink({ datasets, chip, type, timeframe, interval, ...texts }: ChartSettings): string {
  const { heading, subheading, message, goal } = texts;
  const parameters: [name: string, value: string | number | null | false][] = [
    ['heading', heading],
    ['subheading', subheading],
    ['message', message],
    ['goal', goal],
    ['chip', chip && 'true'],
    ...datasets.map(({ kind, id }): [string, string] => ['dataset', `${kind}:${id}`]),
  ];
  const given = parameters.filter(([, value]) => value);
  const always = Object.entries({ type, timeframe, interval });
  return `/chart?${[...given, ...always].map(([name, value]) => `${name}=${plain(String(value))}`).join('&')}`;
}

const NOUNS: Record<DatasetKind, { title: string; counted: string }> = {
  form: { title: 'Form', counted: 'submissions' },
  sequence: { title: 'Sequence', counted: 'completions' },
  note: { title: 'Note', counted: 'notes completed' },
};

/** What a chart says about itself, after its first data set. The blanks are those of links that staff have stored. */
export function chartTexts(
  { kind, name }: { kind: DatasetKind; name: string },
  { chip, interval, timeframe, goal }: Pick<ChartSettings, 'chip' | 'interval' | 'timeframe' | 'goal'>,
): Pick<ChartSettings, 'heading' | 'message'> {
  const { title, counted } = NOUNS[kind];
  const aim = goal ? ` Goal of ${goal} per ${interval}.` : '';
  return {
    heading: `${name} ${title}`,
    message: `${chip ? 'Chips ' : 'Chart'} with ${counted} per ${interval} over the last ${timeframe} days. ${aim}`,
  };
}

export const isDatasetKind = (kind: string | null): kind is DatasetKind => kind !== null && Object.hasOwn(NOUNS, kind);

/** A chart link carries its title and a sentence about it as parameters; a long sentence is cut. */
export function chartLinkTexts(url: string, length: number): { heading: string; message: string } {
  const start = url.indexOf('?');
  const parameters = new URLSearchParams(start < 0 ? '' : url.slice(start + 1));
  const message = parameters.get('message');
  return { heading: parameters.get('heading') || 'Analytics', message: message ? `${message.slice(0, length)}...` : url };
}
