/** The browser asks whoever closes or reloads the window while something would be lost with it. */
export function askBeforeClosing(losing: () => boolean): void {
  addEventListener('beforeunload', (event) => {
    if (losing()) event.preventDefault();
  });
}
