import { blankWeek } from '../records/opening-hours';
import { blankStaffDisplay } from '../records/staff-display';
import { addressOf, currencyOf, linkIdOf, setUpProgress, weekWith } from './set-up';

test('progress counts the steps that a record knows', () => {
  expect(setUpProgress(null)).toBe(0);
  expect(setUpProgress({ setupTheme: true, Wizard: true })).toBe(0);
  expect(setUpProgress({ ...blankStaffDisplay(), wizardIntro: true, wizardLogo: true, wizardBase: true })).toBe(3 / 12);
  expect(setUpProgress({ wizardAppLink: true })).toBe(1);
});

test('a place is closed on the days that were not chosen', () => {
  const chosen = [false, true, true, false, false, false, false];
  const hours = weekWith(blankWeek(), chosen, '08:00', '17:00').map(({ day, open, close }) => `${day} ${open}-${close}`);
  expect(hours.slice(0, 4)).toEqual(['sunday 12:00-12:00', 'monday 08:00-17:00', 'tuesday 08:00-17:00', 'wednesday 12:00-12:00']);
});

test('an address takes each part from the first answer that knows it', () => {
  const part = (long_name: string, ...types: string[]) => ({ long_name, types });
  const near = [part('12', 'street_number'), part('Brunswick', 'locality', 'political')];
  const wide = [part('Melbourne', 'locality'), part('3056', 'postal_code'), part('New Zealand', 'country'), part('Earth', 'planet')];
  const blank = { streetAddress: null, city: null, state: null, postcode: null, country: null };
  expect(addressOf([...near, ...wide])).toEqual({
    ...blank,
    streetAddress: '12',
    city: 'Brunswick',
    postcode: '3056',
    country: 'New Zealand',
  });
  expect(addressOf([part('12', 'street_number'), part('Albion Street', 'route')]).streetAddress).toBe('12 Albion Street');
  expect(addressOf([])).toEqual(blank);
  expect(['New Zealand', 'Australia', null].map(currencyOf)).toEqual(['nzd', 'aud', 'aud']);
});

test('an app proposes of its name what an address takes', () => expect(linkIdOf("Jo's Gym-App 2")).toBe('josgym-app2'));
