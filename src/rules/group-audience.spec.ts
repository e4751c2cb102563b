import { arranged, kindsFor, linkedChanges, representation } from './group-audience';

const row = (id: string, kind: Parameters<typeof representation>[1], required: string[] = []) =>
  representation({ id, name: null, heading: id, requiredGroups: required }, kind, 'gold', []);

test('rows with the most groups come first, equal ones stay in their order', () => {
  const rows = [row('a', 'Content'), row('b', 'Product', ['gold']), row('c', 'Content', ['x', 'y']), row('d', 'Bookable')];
  const order = (...[mode, kind]: [Parameters<typeof arranged>[1], Parameters<typeof arranged>[2]]) =>
    arranged(rows, mode, kind).map(({ title }) => title);
  expect(order('only show', null)).toEqual(['c', 'b', 'a', 'd']);
  expect(order('dont show', null)).toEqual(['a', 'b', 'c', 'd']);
  expect(order('only show', 'Content')).toEqual(['c', 'a']);
  expect(order('discounts for', null)).toEqual(['b', 'd']);
  expect(kindsFor('discounts for')).toEqual(['Bookable', 'Product']);
});

test('a changed record is handed back once for each link that names it', () => {
  const rows = [{ ...row('pass', 'Product'), adjustedRequired: true }, row('mat', 'Product')];
  const found = linkedChanges(rows, ['/products/pass', '/collections/passes', '/products/mat', '/thanks?product=pass']);
  expect(found.map(({ id }) => id)).toEqual(['pass', 'pass']);
});
