import { DEFAULT_PHOTO } from '../../../records/user';

/** Pictures that the app draws, without those in texts, which say themselves what they show. */
const DRAWN = '[alt=""], .photo';

/** A picture that does not arrive looks like one that was never chosen. If only the connection was missing, it comes when that is back. */
export function replaceLostPictures(icon: () => string | null, within: Document | HTMLElement = document): void {
  const replaced = new WeakMap<HTMLImageElement, { lost: string; standIn: string }>();
  const replace = ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || !target.matches(DRAWN)) return;
    const lost = target.getAttribute('src');
    const standIn = (target.closest('ion-avatar') ? DEFAULT_PHOTO : icon()) ?? '';
    if (!lost) return;
    if (lost !== standIn) replaced.set(target, { lost, standIn });
    target.src = lost === standIn ? '' : standIn;
  };
  within.addEventListener('error', replace, true); // only on its way down does such an event pass here
  addEventListener('online', () => {
    for (const picture of within.querySelectorAll('img')) {
      const shown = picture.getAttribute('src');
      const { lost, standIn } = replaced.get(picture) ?? {};
      if (lost && (!shown || shown === standIn)) picture.src = lost;
      else if (shown && picture.complete && !picture.naturalWidth) picture.src = shown;
    }
  });
}
