/** Pictures of the demo business are drawn here, so that it needs no files and no network. */
export const picture = (width: number, height: number, drawing: string) =>
  Buffer.from(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}" width="${width}" height="${height}">${drawing}</svg>`,
  );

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

const mark = (x: number, y: number, size: number, colour: string) =>
  `<g transform="translate(${x} ${y}) scale(${size / 24})" fill="none" stroke="${colour}" stroke-width="3.4" stroke-linecap="round">
<circle cx="12" cy="12" r="9.6"/><path d="M12 12l9 9"/></g>`;

/** The name beside the mark, for bars and the sign-in page. */
export const logo = (colour: string) =>
  picture(
    220,
    56,
    `${mark(6, 8, 40, colour)}<text x="60" y="39" font-family="Helvetica, Arial, sans-serif" font-size="34" font-weight="700" fill="${colour}">quellon</text>`,
  );

export const icon = (ground: string) => picture(512, 512, `<path fill="${ground}" d="M0 0h512v512H0z"/>${mark(116, 116, 280, '#fff')}`);

/** Something on a soft ground that grows darker towards the corner. */
const scene = (from: string, to: string, drawing: string) =>
  picture(
    400,
    400,
    `<linearGradient id="g" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>
<path fill="url(#g)" d="M0 0h400v400H0z"/>${drawing}`,
  );
const shadow = (y: number, width: number) => `<ellipse cx="200" cy="${y}" rx="${width}" ry="12" opacity=".18"/>`;

export const DRAWINGS = {
  mat: scene(
    '#dfe9e4',
    '#b9d0c6',
    `${shadow(300, 140)}<path fill="#2f6f5c" d="M110 196h236v100H110z"/><path fill="#e5be5d" d="M240 196h16v100h-16z"/>
<circle cx="110" cy="246" r="52" fill="#24574a"/><g fill="none" stroke="#5a9c88" stroke-width="7"><circle cx="110" cy="246" r="38"/><circle cx="110" cy="246" r="24"/><circle cx="110" cy="246" r="10"/></g>`,
  ),
  kettlebell: scene(
    '#ece4de',
    '#d2c3b4',
    `${shadow(322, 90)}<path fill="none" stroke="#33373c" stroke-width="26" d="M152 196c-14-64 0-112 48-112s62 48 48 112"/>
<circle cx="200" cy="238" r="82" fill="#3d4248"/><circle cx="200" cy="240" r="38" fill="#e76f51"/>
<text x="200" y="252" text-anchor="middle" font-family="Arial, sans-serif" font-size="34" font-weight="700" fill="#fff">16</text>`,
  ),
  tee: scene(
    '#e3ebe6',
    '#b8cbc2',
    `${shadow(330, 96)}<path fill="#0f5c52" d="M152 92l-82 44 26 62 32-14v140h144V184l32 14 26-62-82-44c-14 26-82 26-96 0z"/>
<path fill="none" stroke="#0a443d" stroke-width="6" d="M150 94c16 32 84 32 100 0"/><g fill="none" stroke="#fff" stroke-width="5" stroke-linecap="round"><circle cx="200" cy="190" r="17"/><path d="M200 190l17 17"/></g>`,
  ),
  bottle: scene(
    '#dbe6f1',
    '#b3c8db',
    `${shadow(336, 58)}<rect x="176" y="62" width="48" height="36" rx="8" fill="#1f2a36"/><path fill="#3c77a8" d="M164 108h72c14 14 16 24 16 44v160a22 22 0 0 1-22 22h-60a22 22 0 0 1-22-22V152c0-20 2-30 16-44z"/>
<path fill="#7fb0d8" d="M160 150h10v140h-10z"/><path fill="#fff" d="M200 206l14 24-14 22-14-22z"/>`,
  ),
  bands: scene(
    '#f3e0e0',
    '#e2bfc0',
    `${shadow(318, 120)}<g fill="none"><ellipse cx="200" cy="244" rx="104" ry="62" stroke="#b5475b" stroke-width="26"/><ellipse cx="200" cy="222" rx="104" ry="62" stroke="#dd6a7d" stroke-width="26"/>
<ellipse cx="200" cy="200" rx="104" ry="62" stroke="#f0a0ac" stroke-width="22"/></g>`,
  ),
  roller: scene(
    '#e5e1f0',
    '#c7c0de',
    `${shadow(306, 130)}<path fill="#5a4c8c" d="M104 178h210a18 18 0 0 1 18 18v84a18 18 0 0 1-18 18H104z"/><ellipse cx="106" cy="238" rx="36" ry="60" fill="#7464a8"/><ellipse cx="106" cy="238" rx="17" ry="32" fill="#2c2450"/>
<g fill="#453a72">${[0, 1, 2].map((row) => [0, 1, 2].map((column) => `<rect x="${164 + column * 50 + (row % 2) * 20}" y="${190 + row * 35}" width="36" height="24" rx="6"/>`).join('')).join('')}</g>`,
  ),
  towels: scene(
    '#f3ecda',
    '#dccfa8',
    `${shadow(316, 120)}<g><rect x="98" y="262" width="204" height="46" rx="18" fill="#e3ad49"/><rect x="98" y="216" width="204" height="46" rx="18" fill="#f5f1e8"/><rect x="98" y="170" width="204" height="46" rx="18" fill="#e88a5a"/></g>
<path stroke="#000" stroke-opacity=".12" stroke-width="4" d="M112 193h176M112 239h176M112 285h176"/>`,
  ),
  bag: scene(
    '#e1e5e9',
    '#b9c2cd',
    `${shadow(320, 140)}<path fill="none" stroke="#7a5230" stroke-width="13" d="M140 300V176c0-90 120-90 120 0v124"/><rect x="82" y="176" width="236" height="138" rx="26" fill="#34495e"/>
<path fill="#7a5230" d="M134 176h13v138h-13zM253 176h13v138h-13z"/><path fill="#22313f" d="M82 206h236v6H82z"/><rect x="170" y="236" width="60" height="38" rx="7" fill="#4d6780"/>`,
  ),
  shake: scene(
    '#e8f0dc',
    '#c3d6a6',
    `${shadow(336, 66)}<path stroke="#e76f51" stroke-width="12" stroke-linecap="round" d="M214 116l20-62"/><path fill="#fff" d="M138 122h124l-16 206a12 12 0 0 1-12 10h-68a12 12 0 0 1-12-10z"/>
<path fill="#8fb95c" d="M143 176h114l-12 148a10 10 0 0 1-10 8h-70a10 10 0 0 1-10-8z"/><rect x="128" y="102" width="144" height="24" rx="10" fill="#4d6b2c"/>`,
  ),
  pass: scene(
    '#e9efee',
    '#b8ccc8',
    `<rect x="70" y="120" width="260" height="164" rx="18" fill="#0f5c54"/>${mark(166, 152, 68, '#fff')}<path fill="#e5be5d" d="M70 246h260v10H70z"/>`,
  ),
};
