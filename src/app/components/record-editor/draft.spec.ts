import { Draft } from './draft';

interface Mat {
  title: string;
  stock: number;
  colours: string[];
  size?: Record<string, number>;
}
const mat = (changes: Partial<Mat> = {}): Mat => ({ title: 'mat', stock: 4, colours: ['red'], ...changes });

/** A form in which somebody has typed a title. */
function typed(): Draft<Mat> {
  const draft = new Draft<Mat>({ title: '', stock: 0, colours: [] });
  draft.follow(mat());
  draft.record.title = 'Yoga Mat';
  return draft;
}

test('news replaces only what nobody touched here, a list as a whole', () => {
  const draft = typed();
  const { record } = draft;
  record.colours.push('blue');
  draft.follow(mat({ title: 'old mat', stock: 3, colours: ['red', 'green'] }));
  expect(record).toEqual({ title: 'Yoga Mat', stock: 3, colours: ['red', 'blue'] });
  draft.follow(mat({ title: 'Yoga Mat', colours: ['red', 'blue'] }));
  expect(draft.changes).toEqual({});
});

test('a block of fields takes news as the record itself does', () => {
  const draft = new Draft<Mat>(mat({ size: { long: 180, wide: 60, thick: 4 } }));
  draft.record.size!['long'] = 200;
  draft.follow(mat({ size: { long: 185, wide: 70 } }));
  expect(draft.changes).toEqual({ size: { long: 200, wide: 70 } });
});

test('what was taken at the press is written, without what others have stored since', async () => {
  const draft = typed();
  const taken = draft.take();
  draft.follow(mat({ stock: 3 }));
  draft.record.title = 'Yoga Mat, long';
  const written: Partial<Mat>[] = [];
  await draft.write(taken, async (record, changes) => {
    record.title = record.title.toLowerCase();
    written.push(changes());
    draft.follow(mat({ title: 'yoga mat', stock: 2 })); // the echo, with a colleague's change
    draft.record.colours = ['blue'];
  });
  expect(written).toEqual([{ title: 'yoga mat' }]);
  expect(draft.record).toEqual({ title: 'Yoga Mat, long', stock: 2, colours: ['blue'] });
});

test('a refused write leaves the form as it was typed, also when its echo is taken back', async () => {
  const draft = typed();
  const refused = draft.write(draft.take(), async () => {
    draft.follow(mat({ title: 'Yoga Mat', stock: 3 }));
    throw new Error('refused');
  });
  await expect(refused).rejects.toThrow('refused');
  expect([draft.record, draft.changes]).toEqual([mat({ title: 'Yoga Mat', stock: 3 }), { title: 'Yoga Mat' }]);
  draft.follow(mat({ stock: 3 }));
  expect(draft.changes).toEqual({ title: 'Yoga Mat' });
});
