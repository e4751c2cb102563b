import { DEFAULT_PHOTO } from '../../../records/user';

/** Pictures that the app draws, without those in texts, which say themselves what they show. */
const DRAWN = '[alt=""], .photo';

/** A picture that does not arrive, because it is gone or the line is weak, looks like one that was never chosen. */
export function replaceLostPictures(icon: () => string | null, within: Node = document): void {
  const replace = ({ target }: Event) => {
    if (!(target instanceof HTMLImageElement) || !target.matches(DRAWN)) return;
    const lost = target.getAttribute('src');
    const standIn = (target.closest('ion-avatar') ? DEFAULT_PHOTO : icon()) ?? '';
    if (lost) target.src = lost === standIn ? '' : standIn;
  };
  within.addEventListener('error', replace, true); // only on its way down does such an event pass here
}
