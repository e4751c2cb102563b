/*
 * Draws and stores a portrait for each listed name and returns them all as buyers. Looks and
 * telephone number depend only on the place in the list, and Promise.all keeps that order, so
 * callers may count on it.
 */
import type { Buyer } from '../../src/rules/purchase';
import type { Files } from '../files/files';
import { portrait } from './pictures';

const REGULARS = [
  ...['Ava Nguyen', 'Oscar Bianchi', 'Ruby Okafor', 'Jack Murray', 'Isla Petrov', 'Tom Haddad', 'Zoe Papadakis', 'Ethan Li'],
  ...['Grace Sullivan', 'Arjun Mehta', 'Chloe Martin', 'Samuel Kelly', 'Layla Haddad', 'Ben Costa', 'Nina Rossi', 'Marcus Webb'],
  ...['Ella Johansson', 'Dev Patel', 'Maeve Byrne', 'Lucas Silva', 'Harper Young', 'Omar Aziz'],
];
const GROUNDS = ['#e3edf4', '#efe6da', '#e8e2f1', '#e0ebe3', '#f4e5e3', '#ecefdc', '#e5e9ee'];
const HAIR = ['#1d1a1a', '#3b2a20', '#b9683a', '#d9b26a', '#4a2c1d'];
const SKIN = ['#eac19c', '#e0ac8b', '#f3cfb3', '#b57a52', '#8a5a3c', '#c98f66'];
const SHIRTS = ['#b5635a', '#3b6f9c', '#e2a13a', '#4a4f59', '#5d4f92', '#2f6f62', '#a83d55', '#5f8f3f'];

/** Customers without an account, who are known at the counter and on the telephone. */
export const drawRegulars = (files: Pick<Files, 'put'>): Promise<Buyer[]> =>
  Promise.all(
    REGULARS.map(async (name, index): Promise<Buyer> => {
      // A name must be two words, as a third would be lost. First names must differ, because the
      // e-mail address is made from them alone.
      const [firstName, lastName] = name.toLowerCase().split(' ');
      // The lists have different lengths, so looks rarely repeat: index 7 takes ground 0, hair 2,
      // skin 1 and shirt 7.
      const one = (list: string[]) => list[index % list.length];
      const drawing = portrait(one(GROUNDS), one(HAIR), one(SKIN), one(SHIRTS), index % 2 ? 'short' : 'long');
      const photo = await files.put(`media/regular-${index}`, drawing, 'image/svg+xml');
      return { uid: null, firstName, lastName, email: `${firstName}@example.com`, phone: `49157${2000 + index * 37}`, photo };
    }),
  );
