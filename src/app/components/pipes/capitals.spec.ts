import { titleCase } from './capitals';

test('begins each word of a name with a capital, and lets none fill a screen', () => {
  expect(titleCase("mia o'dell (yoga)")).toBe("Mia O'dell (Yoga)");
  expect(titleCase('w'.repeat(1_000_000)).length).toBeLessThan(400);
});
