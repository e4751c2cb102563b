import { DEFAULT_PHOTO } from '../../../records/user';
import { replaceLostPictures } from './lost-pictures';

test('a picture that does not arrive looks like one that was never chosen, and an icon that is lost itself leaves no frame', () => {
  const page = document.createElement('div');
  replaceLostPictures(() => '/icon.png', page);
  const lost = '<img alt="" src="/gone.png" />';
  page.innerHTML = `${lost}<ion-avatar>${lost}</ion-avatar><img alt="" src="/icon.png" /><img alt="A map" src="/gone.png" />`;
  const pictures = [...page.querySelectorAll('img')];
  for (const picture of pictures) picture.dispatchEvent(new Event('error'));
  expect(pictures.map((picture) => picture.getAttribute('src'))).toEqual(['/icon.png', DEFAULT_PHOTO, '', '/gone.png']);
});
