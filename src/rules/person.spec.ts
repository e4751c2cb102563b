import { personName } from './person';

test.each<[name: string, person: Parameters<typeof personName>[0]]>([
  ['ann lee', { firstName: 'ann', lastName: 'lee' }],
  ['ann', { firstName: 'ann', lastName: null }],
  ['lee', { firstName: 7, lastName: 'lee' }],
  ['', { firstName: { toString: 'ann' }, lastName: ['lee'] }],
  ['', {}],
])('"%s" is the name of %o', (name, person) => expect(personName(person)).toBe(name));
