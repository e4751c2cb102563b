/** Pictures of the demo business are drawn here, so that it needs no files and no network. */
export const picture = (width: number, height: number, drawing: string) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${drawing}</svg>`,
  );

/**
 * Later shapes cover earlier ones: the back hair lies under shirt, neck and face, and the fringe
 * comes last. The cut changes only that back hair: long reaches down to 96 + 62 = 158, just below
 * the chin at 154, while short ends at 132, behind the face.
 */
export const portrait = (ground: string, hair: string, skin: string, shirt: string, cut: 'long' | 'short') =>
  picture(
    240,
    240,
    `<path fill="${ground}" d="M0 0h240v240H0z"/>
<ellipse cx="120" cy="${cut === 'long' ? 96 : 86}" rx="${cut === 'long' ? 58 : 47}" ry="${cut === 'long' ? 62 : 46}" fill="${hair}"/>
<path fill="${shirt}" d="M36 240c0-50 36-74 84-74s84 24 84 74z"/>
<path fill="${skin}" d="M100 130h40v40a20 20 0 0 1-40 0z"/>
<ellipse cx="120" cy="106" rx="42" ry="48" fill="${skin}"/>
<path fill="${hair}" d="M76 98c2-40 26-52 46-52s42 14 42 50c-22-2-38-12-48-28-8 16-22 26-40 30z"/>`,
  );

/** The business's sign. */
export const mark = (x: number, y: number, size: number, colour: string) =>
  `<g transform="translate(${x} ${y}) scale(${size / 24})" fill="none" stroke="${colour}" stroke-width="3.4" stroke-linecap="round">
<circle cx="12" cy="12" r="9.6"/><path d="M12 12l9 9"/></g>`;

/** The name beside the mark, for bars and the sign-in page. */
export const logo = (colour: string) =>
  picture(
    188,
    56,
    `${mark(6, 8, 40, colour)}<text x="60" y="39" font-family="Helvetica, Arial, sans-serif" font-size="34" font-weight="700" textLength="121" lengthAdjust="spacingAndGlyphs" fill="${colour}">quellon</text>`,
  );

/**
 * The mark sits in the middle because 116 + 280 / 2 = 256, half of 512; another size needs another
 * offset. The ground runs into the corners, without any rounding.
 */
export const icon = (ground: string) => picture(512, 512, `<path fill="${ground}" d="M0 0h512v512H0z"/>${mark(116, 116, 280, '#fff')}`);
