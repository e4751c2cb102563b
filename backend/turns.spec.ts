import { Turns } from './turns';

it('lets everybody have a turn, however much one person has brought, and stops after the work in hand', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const turns = new Turns();
  const done: string[] = [];
  for (let i = 0; i < 1000; i++) turns.add('eve', async () => void done.push(await Promise.resolve(`eve ${i}`)));
  turns.add('ben', () => Promise.reject(new Error('One failure holds up nobody.')));
  turns.add('ben', async () => {
    void turns.stop();
    done.push(await Promise.resolve('ben'));
  });
  await turns.done();
  expect([done, turns.empty]).toEqual([['eve 0', 'eve 1', 'ben'], false]);
});

it('answers who has a short question before hundreds of long ones of somebody else', async () => {
  const turns = new Turns();
  let answered = 0;
  const long = Array.from({ length: 300 }, () => turns.ask('eve', () => answered++));
  const broken = turns.ask('ben', () => {
    throw new Error('No.');
  });
  await expect(broken).rejects.toThrow('No.');
  expect(answered).toBeLessThan(10);
  await Promise.all(long);
});
