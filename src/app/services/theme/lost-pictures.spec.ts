import { DEFAULT_PHOTO } from '../../../records/user';
import { replaceLostPictures } from './lost-pictures';

test('a picture that does not arrive looks like one that was never chosen, an icon that is lost itself leaves no frame, and both come with the connection', () => {
  const page = document.createElement('div');
  replaceLostPictures(() => '/icon.png', page);
  const lost = '<img alt="" src="/gone.png" />';
  page.innerHTML = `${lost}<ion-avatar>${lost}</ion-avatar><img alt="" src="/icon.png" /><img alt="A map" src="/gone.png" />`;
  const pictures = [...page.querySelectorAll('img')];
  for (const picture of pictures) picture.dispatchEvent(new Event('error'));
  const shown = () => pictures.map((picture) => picture.getAttribute('src'));
  expect(shown()).toEqual(['/icon.png', DEFAULT_PHOTO, '', '/gone.png']);
  pictures[0].src = ''; // somebody has removed it
  dispatchEvent(new Event('online'));
  expect(shown()).toEqual(['', '/gone.png', '/icon.png', '/gone.png']);
});
