/** Pages lift the buttons that stay in reach over a toast that waits to be closed. How high it is depends on what it says. */
export async function leaveRoomFor(toast: HTMLIonToastElement): Promise<void> {
  const { style } = document.body;
  await toast.present();
  const box = toast.shadowRoot?.querySelector('.toast-wrapper')?.getBoundingClientRect();
  if (!box || box.top < innerHeight / 2) return;
  style.setProperty('--toast', `${innerHeight - box.top + 12}px`);
  await toast.onDidDismiss();
  style.removeProperty('--toast');
}
