import { openDocuments } from './documents';
import { records } from './records';
import { withoutSecrets } from './secrets';
import type { Commit } from './types';
import { fromFields } from './values';

it('a secret goes in and never comes out, by whatever way it is read', async () => {
  const documents = openDocuments('test');
  const own = records(documents);
  const seen = withoutSecrets(documents, { 'config/email/sender': 'apiKey' });
  const commits: Commit[] = [];
  seen.watch((commit) => commits.push(commit));
  await own.replace('config/email/sender/sender', { apiKey: 'SG.secret', senderEmail: 'a@b.c' });
  await own.replace('config/email/sender/other', { apiKey: '' });
  await own.replace('products/mat', { apiKey: 'no secret' });

  const query = { from: [{ collectionId: 'sender' }] };
  const read = [seen.get('config/email/sender/sender'), seen.query('config/email', query), [...seen.all()], seen.changedSince(1), commits];
  expect(JSON.stringify(read)).not.toContain('SG.');
  expect(fromFields(seen.get('config/email/sender/sender')!.fields)).toEqual({ apiKey: 'stored', senderEmail: 'a@b.c' });
  expect(fromFields(seen.get('config/email/sender/other')!.fields)).toEqual({ apiKey: '' });
  expect(fromFields(seen.get('products/mat')!.fields)).toEqual({ apiKey: 'no secret' });
  expect(own.read('config/email/sender/sender')).toMatchObject({ apiKey: 'SG.secret' });
  for (const fieldPath of ['apiKey', '`apiKey`', '`api\\Key`', 'apiKey.length']) {
    const guess = { fieldFilter: { field: { fieldPath }, op: 'LESS_THAN', value: { stringValue: 'SG.t' } } };
    expect(() => seen.query('config/email', { ...query, where: guess })).toThrow('look for');
    expect(() => seen.query('config/email', { ...query, orderBy: [{ field: { fieldPath } }] })).toThrow('look for');
  }
});
