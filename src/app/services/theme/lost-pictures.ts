import { DEFAULT_PHOTO } from '../../../records/user';

/** Pictures that the app draws, without those in texts, which say themselves what they show. */
const DRAWN = '[alt=""], .photo';

/** A picture that does not arrive looks like one that was never chosen. If only the connection was missing, it comes when that is back. */
export function replaceLostPictures(icon: () => string | null, within: Document | HTMLElement = document): void {
  const replaced = new WeakMap<HTMLImageElement, { lost: string; shown: string }>();
  const replace = ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || !target.matches(DRAWN)) return;
    const missed = target.getAttribute('src');
    if (!missed) return;
    const standIn = (target.closest('ion-avatar') ? DEFAULT_PHOTO : icon()) ?? '';
    const before = replaced.get(target);
    const lost = before?.shown === missed ? before.lost : missed; // the stand-in may be lost too
    const shown = missed === standIn ? '' : standIn;
    replaced.set(target, { lost, shown });
    target.src = shown;
  };
  within.addEventListener('error', replace, true); // only on its way down does such an event pass here
  addEventListener('online', () => {
    for (const picture of within.querySelectorAll('img')) {
      const src = picture.getAttribute('src');
      const { lost, shown } = replaced.get(picture) ?? {};
      if (lost && src === shown) picture.src = lost;
      else if (src && picture.complete && !picture.naturalWidth) picture.src = src;
    }
  });
}
