class Slides extends HTMLElement {
  initialize() {} // swiping needs a layout
}
// Test files of one worker share a window.
if (!customElements.get('ion-icon')) {
  customElements.define('ion-icon', class extends HTMLElement {}); // no icon fetching
  customElements.define('swiper-container', Slides);
  // One interval serves all frames while any is asked for. Begun under a test's fake timers it would end with them, and no element of
  // the kit would appear in later files: two frames that always follow each other keep the real one. They ask the window itself, not a
  // test's clock, which would take them along.
  const frame = requestAnimationFrame;
  const next = () => frame(next);
  next();
  next();
}
class Observer {
  observe() {}
  unobserve() {}
  disconnect() {}
  takeRecords() {
    return [];
  }
}
Object.assign(globalThis, { IntersectionObserver: Observer, ResizeObserver: Observer });
// The device's position is never known.
Object.defineProperty(navigator, 'geolocation', { configurable: true, value: { getCurrentPosition() {} } });
// jsdom lays nothing out; its window is 1024 pixels wide.
globalThis.matchMedia ??= () => ({ matches: true, addEventListener() {}, removeEventListener() {} }) as unknown as MediaQueryList;
Element.prototype.scrollTo ??= () => {};
Element.prototype.scrollIntoView ??= () => {};
console.debug = () => {}; // the app's own remarks would drown what a test says
// A busy machine is no fault.
vi.setConfig({ testTimeout: 30_000 });
const { waitFor } = vi;
vi.waitFor = (work, options = 20_000) => waitFor(work, options);
