import { readdirSync, readFileSync } from 'node:fs';

const read = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|html)$/.test(file) && !/\.spec\.ts$|testing/.test(file))
    .map((file) => ({ file, text: readFileSync(`${folder}/${file}`, 'utf8') }));

/** Formatted as it is here, a member of a class stands two blanks from the edge. */
const MEMBER = /^ {2}(?!private|protected|constructor)(?:(?:readonly|override|async|get|set) )*(\w+)/gm;

test('what no screen asks of a service is gone, or stands under the remark that it is agreed', () => {
  const sources = ['src/app', 'src/rules', 'src/records'].flatMap(read);
  const words = new Map<string, number>();
  for (const [word] of sources.flatMap(({ text }) => [...text.matchAll(/\w+/g)])) words.set(word, (words.get(word) ?? 0) + 1);
  const unused = sources
    .filter(({ file }) => file.endsWith('.service.ts'))
    .flatMap(({ file, text }) => {
      const [before, body = ''] = text.split(/^export class /m);
      const open = before.includes('@public') ? '' : body.split('@public')[0].split(/^}/m)[0];
      return [...open.matchAll(MEMBER)].filter(([, name]) => words.get(name) === 1).map(([, name]) => `${file} ${name}`);
    });
  expect(unused).toEqual([]);
});
