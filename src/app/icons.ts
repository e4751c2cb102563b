import { setAssetPath as setKitAssetPath } from '@ionic/core/components';
import { addIcons, setAssetPath } from 'ionicons/components';

/** Names that stored menus and records still hold, with the drawings that replaced them. */
export const OLD_ICON_NAMES: Record<string, string> = {
  appstore: 'logo-apple-appstore',
  'arrow-dropdown': 'caret-down',
  'arrow-dropdown-circle': 'caret-down-circle',
  'arrow-dropleft': 'caret-back',
  'arrow-dropleft-circle': 'caret-back-circle',
  'arrow-dropright': 'caret-forward',
  'arrow-dropright-circle': 'caret-forward-circle',
  'arrow-dropup': 'caret-up',
  'arrow-dropup-circle': 'caret-up-circle',
  'arrow-round-back': 'arrow-back',
  'arrow-round-down': 'arrow-down',
  'arrow-round-forward': 'arrow-forward',
  'arrow-round-up': 'arrow-up',
  bowtie: 'shirt-outline',
  chatboxes: 'chatbox-ellipses',
  clock: 'time-outline',
  contact: 'person-circle',
  contacts: 'people-circle',
  'done-all': 'checkmark-done',
  fastforward: 'play-forward',
  filing: 'file-tray-full',
  hand: 'hand-left',
  'heart-empty': 'heart-outline',
  jet: 'airplane-outline',
  'list-box': 'reader',
  lock: 'lock-closed',
  microphone: 'mic-outline',
  more: 'ellipsis-horizontal',
  outlet: 'power-outline',
  paper: 'newspaper',
  photos: 'images-outline',
  pie: 'pie-chart',
  'qr-scanner': 'qr-code',
  quote: 'chatbubble-ellipses',
  redo: 'arrow-redo',
  reorder: 'reorder-three',
  'return-left': 'return-down-back',
  'return-right': 'return-down-forward',
  'reverse-camera': 'camera-reverse',
  rewind: 'play-back',
  'share-alt': 'share-social',
  'skip-backward': 'play-skip-back',
  'skip-forward': 'play-skip-forward',
  stats: 'stats-chart',
  swap: 'swap-horizontal',
  switch: 'toggle',
  undo: 'arrow-undo',
  unlock: 'lock-open',
  'logo-freebsd-devil': 'skull',
  'logo-game-controller-a': 'game-controller',
  'logo-game-controller-b': 'game-controller-outline',
  'logo-googleplus': 'logo-google',
  'logo-model-s': 'car-sport',
  'logo-polymer': 'prism',
};

interface Icon extends HTMLElement {
  svgContent?: string;
  loadIcon(): void;
}

/** A drawing may arrive after that of a later name. The kit would show it; looked up again, the icon has the one of its present name. */
async function refuseLateDrawings(): Promise<void> {
  const { prototype } = await customElements.whenDefined('ion-icon');
  const { get, set } = Object.getOwnPropertyDescriptor(prototype, 'svgContent')!;
  Object.defineProperty(prototype, 'svgContent', {
    get,
    set(this: Icon, drawing: string) {
      if (drawing === this.svgContent) return;
      set!.call(this, drawing);
      this.loadIcon();
    },
  });
}

/** Icons are files that are fetched by name; call this before the app boots. */
export function registerIcons(): void {
  void refuseLateDrawings();
  // The kit brings a copy of the element that draws them. Which of the two is in use depends on the order in which the bundler puts files.
  for (const set of [setAssetPath, setKitAssetPath]) set(document.baseURI);
  const url = (file: string) => new URL(`svg/${file}.svg`, document.baseURI).pathname;
  addIcons(Object.fromEntries(Object.entries(OLD_ICON_NAMES).map(([old, file]) => [old, url(file)])));

  // An icon that met no connection stays blank, and the kit never asks for the same address again.
  addEventListener('online', () => {
    for (const icon of document.querySelectorAll('ion-icon')) {
      const { name } = icon;
      if (!name || icon.shadowRoot?.querySelector('svg')) continue;
      addIcons({ [name]: `${url(OLD_ICON_NAMES[name] ?? name)}?${Date.now()}` });
      icon.name = undefined;
      icon.name = name;
    }
  });
}
