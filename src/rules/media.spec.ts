import { MEDIA } from '../records/media';
import { mediaFilePath, mediaFolders, myMediaFilePath, scaledSize } from './media';
import { isAddressedTo } from './media-distributor';

const uploadDate = new Date(1700000000000);

test.each([
  ['Summer Promo', 'media/summer promo1700000000000', 'media/summerpromo1700000000000'],
  ['A B C', 'media/a b c1700000000000', 'media/ab c1700000000000'],
  ['../theme/logo\\x\u0000\n', 'media/..themelogox1700000000000', 'media/..themelogox1700000000000'],
  ['..', 'media/..1700000000000', 'media/..1700000000000'],
  [null, 'media/1700000000000', 'media/1700000000000'],
])('the file of %j stays in its folder, from the phone and from the browser', (title, phone, browser) => {
  expect(mediaFilePath({ title, uploadDate }, 'phone')).toBe(phone);
  expect(mediaFilePath({ title, uploadDate }, 'browser')).toBe(browser);
  expect(myMediaFilePath('anna', title ?? '', uploadDate)).toBe(`users/anna/${phone}`);
});

test.each([
  [4032, 3024, 1000, 1333, 1000],
  [1920, 1080, 500, 888, 500],
  [531, 1062, 1000, 499, 1000],
  [3000, 800, 1000, 3000, 800],
])('a picture of %i x %i is at most %i high', (width, height, limit, newWidth, newHeight) => {
  expect(scaledSize(width, height, limit)).toEqual({ width: newWidth, height: newHeight });
});

test('folders stand in the order of their newest item, each once', () => {
  const items = ['Summer', 'Promo', null, '', 'Summer', 'summer'].map((group) => ({ ...MEDIA.blank(), group }));
  expect(mediaFolders(items)).toEqual(['Summer', 'Promo', 'summer']);
});

test('a distributor is for its audience alone', () => {
  const to = (type: string) => ({ type, uid: 'anna', userGroup: 'staff' });
  const viewers = {
    visitor: { uid: null, groups: [] },
    anna: { uid: 'anna', groups: [] },
    staff: { uid: 'ben', groups: ['staff'] },
  };
  const reached = (type: string) => Object.entries(viewers).flatMap(([name, viewer]) => (isAddressedTo(to(type), viewer) ? [name] : []));
  expect(['all', 'uid', 'group', 'other'].map(reached)).toEqual([['visitor', 'anna', 'staff'], ['anna'], ['staff'], []]);
  expect(isAddressedTo({ type: 'uid', uid: null, userGroup: null }, viewers.visitor)).toBe(false);
});
