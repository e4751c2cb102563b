// Test files of one worker share a window, so definitions are guarded.
if (!customElements.get('ion-icon')) customElements.define('ion-icon', class extends HTMLElement {}); // no icon fetching
class Slides extends HTMLElement {
  initialize() {} // swiping needs a layout
}
if (!customElements.get('swiper-container')) customElements.define('swiper-container', Slides);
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
Element.prototype.scrollTo ??= () => {}; // jsdom lays nothing out
console.debug = () => {}; // the app's own remarks would drown what a test says
