import { openDocuments } from './documents';
import { records } from './records';

it('keeps plain records whole, with dates, lists and maps', async () => {
  const hand = records(openDocuments('test'));
  const record = {
    name: 'Anna',
    born: new Date('1990-02-03T04:05:06.789Z'),
    tags: ['a', null, { deep: 1.5 }],
    address: { city: 'Ulm', zip: null },
    none: [],
  };
  const id = await hand.add('users', record);
  expect(hand.read(`users/${id}`)).toEqual({ ...record, id });

  await hand.merge(`users/${id}`, { address: { city: 'Bonn' } });
  await hand.update(`users/${id}`, { 'address.zip': 53111, tags: [] });
  expect(hand.read(`users/${id}`)).toEqual({ ...record, id, address: { city: 'Bonn', zip: 53111 }, tags: [] });
  await expect(hand.update('users/nobody', { name: 'x' })).rejects.toMatchObject({ status: 'NOT_FOUND' });

  await hand.batch((batch) => {
    batch.replace('users/b', { name: 'Ben' });
    batch.remove(`users/${id}`);
  });
  expect(hand.readList('users', { where: [['name', '>', 'A']], orderBy: ['-name'], limit: 5 })).toEqual([{ id: 'b', name: 'Ben' }]);
});
