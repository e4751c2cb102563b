import type { PickedLink } from '../records/picked-link';

/** Text that stays text in markup, in its attributes and in Markdown. */
const quoted = (text: string | null): string => (text ?? '').replace(/[&<>"'`*_~|[\]\\]/g, (sign) => `&#${sign.charCodeAt(0)};`);

const frame = (address: string, height: number): string =>
  `<div class="videoWrapper"><iframe width="560" height="${height}" src="${quoted(address)}" frameborder="0" allowfullscreen></iframe></div>`;

/** What the page editor puts into a text: pieces of markup made from names and addresses that may hold any sign. */
export const FRAGMENTS = {
  image: (address: string): string => `<img src="${quoted(address)}" alt="">`,
  markdownImage: (address: string): string =>
    `![image](${address.replace(/[()<>\s]/g, (sign) => `%${sign.charCodeAt(0).toString(16).padStart(2, '0')}`)})`,
  video: (address: string): string => frame(address, 349),
  youtube: (address: string): string => frame(address, 315),
  audio: (address: string): string =>
    `\n<audio controls>\n<source src="${quoted(address)}" type="audio/mpeg">\nYour browser does not support the audio tag.\n</audio>\n`,
  icon: (name: string): string => `<ion-icon name="${quoted(name)}"></ion-icon>`,
  /** Leads to a page of the app from wherever the text is shown. */
  button: ({ title, route, icon }: PickedLink): string => {
    const detail = JSON.stringify(route).replace(/'/g, '\\u0027').replace(/^"|"$/g, "'");
    const press = `document.dispatchEvent(new CustomEvent('routeTo', { detail: ${detail} }))`.replace(/[&"<>]/g, quoted);
    return `<ion-button expand="block" onclick="${press}"><ion-icon slot="start" name="${quoted(icon)}"></ion-icon>${quoted(title)}</ion-button>`;
  },
};
