/**
 * Pages lift the buttons that stay in reach over a toast that waits to be closed. How high it is depends on what it says. Over a question and in a
 * chat it stands at the top, and comes down once they are left.
 */
export async function leaveRoomFor(toast: HTMLIonToastElement): Promise<void> {
  const { style } = document.body;
  await toast.present();
  const box = toast.shadowRoot?.querySelector('.toast-wrapper');
  if (!box) return;
  const watch = new IntersectionObserver(
    (changes) => {
      const { top } = changes[changes.length - 1].boundingClientRect;
      // A page that gave the room back under a question would have moved by the time it is answered.
      if (top >= innerHeight / 2) style.setProperty('--toast', `${innerHeight - top + 12}px`);
    },
    { rootMargin: '-50% 0px 0px', threshold: 1 }, // whether all of it is in the lower half of the screen
  );
  watch.observe(box);
  await toast.onDidDismiss();
  watch.disconnect();
  style.removeProperty('--toast');
}
