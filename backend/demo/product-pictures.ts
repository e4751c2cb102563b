/*
 * Draws the goods of the demo shop as square SVG pictures and keeps them as buffers under short
 * keys. The helpers return pieces of markup, and a scene turns them into one finished picture, so
 * a scene cannot go inside another. What stands later in the markup covers what stands before it.
 * The light on a body is a gradient that the scene defines, so lit shapes belong inside a scene
 * and must bring no fill of their own. Everything is drawn while the module loads, so helpers and
 * lists must stand above the table that uses them.
 */
import { mark, picture } from './pictures';

/** Grounds of the pictures: from the light corner to the dark one. */
const GROUNDS = {
  mint: ['#e4efe9', '#b5cfc4'],
  sand: ['#f1eae1', '#d6c6b3'],
  sky: ['#e2ecf5', '#b2c9dd'],
  rose: ['#f7e8e7', '#e3bfbf'],
  lilac: ['#ebe7f5', '#c7bfe0'],
  honey: ['#f8f0dc', '#e2d0a0'],
  fog: ['#ebeef1', '#bec7d1'],
  lime: ['#edf3e0', '#c6d8a8'],
} as const;

/** A product in the middle of its ground. Lists cut the upper and the lower 50 points off. */
const scene = (ground: keyof typeof GROUNDS, drawing: string) =>
  picture(
    400,
    400,
    `<defs><linearGradient id="g" x2="1" y2="1"><stop stop-color="${GROUNDS[ground][0]}"/><stop offset="1" stop-color="${GROUNDS[ground][1]}"/></linearGradient>
<linearGradient id="l"><stop stop-color="#fff" stop-opacity=".3"/><stop offset=".45" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-opacity=".22"/></linearGradient></defs>
<path fill="url(#g)" d="M0 0h400v400H0z"/>${drawing}`,
  );
/**
 * The width is half of the ellipse's span, and the height follows from it: 142 gives 142 / 10 + 3
 * = 17.2, and 56 gives 8.6. Without a fill SVG paints it black, here at 16 percent. The y is its
 * middle, not its top: a bottle's body ends at 340, where its shadow is centred, so the body hides
 * the upper half. That works only if the shadow is painted first. Things that stand off the middle
 * pass their own x, as the two balls do with 148 and 268.
 */
const shadow = (y: number, width: number, x = 200) => `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${width / 10 + 3}" opacity=".16"/>`;
/** A shape in its colour, and again with light from the left. */
const lit = (colour: string, shape: string) => `<g fill="${colour}">${shape}</g><g fill="url(#l)">${shape}</g>`;
/**
 * The x is the middle of the words and the y their baseline, so a line that should look centred on
 * a point needs a y somewhat below it. Nothing wraps or shrinks: whoever calls this picks a size
 * at which the words fit. The words go into the markup as they are, so an ampersand or an opening
 * angle bracket would break the whole picture. White is for words on a coloured body; labels on
 * pale paper pass a dark colour.
 */
const text = (x: number, y: number, size: number, words: string, colour = '#fff') =>
  `<text x="${x}" y="${y}" text-anchor="middle" font-family="Helvetica, Arial, sans-serif" font-size="${size}" font-weight="700" fill="${colour}">${words}</text>`;

/**
 * The mat lies half unrolled, with its rolled end on the left. The sheet runs from y 190 to 294,
 * and the circle with centre 242 and radius 52 covers just the same height, so the two must be
 * changed together. The circle is painted after the sheet because the sheet starts at x 112, the
 * circle's centre, and its straight edge has to be hidden. Colour fills the sheet, dark the rolled
 * end and light the three rings in it, whose radii 39, 25 and 11 lie 14 apart.
 */
const mat = (ground: keyof typeof GROUNDS, colour: string, dark: string, light: string) =>
  scene(
    ground,
    `${shadow(298, 142)}${lit(colour, '<path d="M112 190h228a10 10 0 0 1 10 10v84a10 10 0 0 1-10 10H112z"/>')}
<path fill="#fff" opacity=".14" d="M112 190h228a10 10 0 0 1 10 10v6H112z"/><path fill="#e8c069" d="M238 190h18v104h-18z"/>
<circle cx="112" cy="242" r="52" fill="${dark}"/><g fill="none" stroke="${light}" stroke-width="7"><circle cx="112" cy="242" r="39"/><circle cx="112" cy="242" r="25"/><circle cx="112" cy="242" r="11"/></g>`,
  );

/**
 * The handle comes before the body, because its open ends at y 206 have to vanish behind the iron,
 * which begins at 160. The weight is only printed: 16 gives the words 16 kg, and a heavier one
 * would be drawn just as large. The colour goes to the round plate alone, while handle and iron
 * keep their greys. The words have their baseline at 252, 8 below the plate's centre at 244, so
 * that they look centred in it.
 */
const kettlebell = (ground: keyof typeof GROUNDS, weight: number, colour: string) =>
  scene(
    ground,
    `${shadow(330, 84)}<path fill="none" stroke="#2f3338" stroke-width="25" stroke-linejoin="round" d="M154 206c-20-58-8-112 46-112s66 54 46 112"/>
<path fill="none" stroke="#fff" stroke-opacity=".16" stroke-width="5" d="M146 190c-10-50 2-92 44-96"/>
${lit('#3f454c', '<path d="M200 160c50 0 84 34 84 80 0 34-16 62-38 78a20 20 0 0 1-12 4h-68a20 20 0 0 1-12-4c-22-16-38-44-38-78 0-46 34-80 84-80z"/>')}
<circle cx="200" cy="244" r="40" fill="${colour}"/>${text(200, 252, 25, `${weight} kg`)}`,
  );

/**
 * The carrying loop is painted first, so that the cap covers its ends at y 74. Only the body takes
 * the colour; loop and cap stay dark on every bottle. The body reaches from x 146 to 254, and the
 * mark with its size of 46 starts at 178, which puts its centre at 201, close to the bottle's
 * axis. The pale strip on the left is added to the light that the body already has, and must
 * therefore follow it.
 */
const bottle = (ground: keyof typeof GROUNDS, colour: string) =>
  scene(
    ground,
    `${shadow(340, 56)}<path fill="none" stroke="#20272e" stroke-width="9" d="M182 74c0-20 36-20 36 0"/><rect x="172" y="72" width="56" height="34" rx="8" fill="#20272e"/>
${lit(colour, '<path d="M164 112h72c14 12 18 24 18 44v162a22 22 0 0 1-22 22h-64a22 22 0 0 1-22-22V156c0-20 4-32 18-44z"/>')}
<path fill="#fff" opacity=".5" d="M158 158h8v132h-8z"/>${mark(178, 204, 46, '#fff')}`,
  );

/**
 * Sleeves and trunk are a single outline, so the seams are what sets them apart: they rise 34
 * points from the armpits at (128, 178) and (272, 178). If the outline moves, these points move
 * with it, and so does the hem, which is drawn 18 above the lower edge at 330. Dark serves the
 * neckline at full strength and the seams and hem at half, so it should be a deeper tone of the
 * colour, as in the three shirts below.
 */
const tee = (ground: keyof typeof GROUNDS, colour: string, dark: string) =>
  scene(
    ground,
    `${shadow(336, 92)}${lit(colour, '<path d="M154 78c-30 10-64 28-88 48l28 66 34-14v142a10 10 0 0 0 10 10h124a10 10 0 0 0 10-10V178l34 14 28-66c-24-20-58-38-88-48-14 24-78 24-92 0z"/>')}
<path fill="none" stroke="${dark}" stroke-width="7" d="M152 80c18 34 78 34 96 0"/><path fill="none" stroke="${dark}" stroke-opacity=".5" stroke-width="3" d="M128 178v-34M272 178v-34M128 312h144"/>${mark(182, 164, 36, '#fff')}`,
  );

/**
 * Everything is placed as if the card lay straight, and the group then turns it by 7 degrees
 * against the clock about the middle of the picture. Its shadow is a copy of the card, 4 to the
 * right and 10 down, which turns along with it. Even turned, card and shadow stay between about y
 * 103 and 305, so the cut in lists does not touch them. Title and line have 260 points of width at
 * most, and the gold stripe from 240 to 249 runs between them.
 */
const card = (ground: keyof typeof GROUNDS, colour: string, title: string, line: string) =>
  scene(
    ground,
    `<g transform="rotate(-7 200 200)"><rect x="74" y="128" width="260" height="162" rx="18" opacity=".16"/>${lit(colour, '<rect x="70" y="118" width="260" height="162" rx="18"/>')}
${mark(92, 138, 30, '#fff')}${text(200, 214, 38, title)}<path fill="#e8c069" d="M70 240h260v9H70z"/>${text(200, 269, 15, line)}</g>`,
  );

/**
 * The dark fold at the top follows the bag's slanting sides: the outline goes 14 out on 28 down,
 * the fold 6 out on 12 down, which is the same slope. Change one and the other must follow. The
 * paper label comes after the lit bag, so it stays evenly pale, and the mark on it takes the bag's
 * colour. Title and line must fit into the label's 132 points, at sizes 21 and 13; a longer text
 * would run out over the bag.
 */
const pouch = (ground: keyof typeof GROUNDS, colour: string, title: string, line: string) =>
  scene(
    ground,
    `${shadow(338, 90)}${lit(colour, '<path d="M126 92h148l14 28-6 206a14 14 0 0 1-14 14H132a14 14 0 0 1-14-14l-6-206z"/>')}
<path fill="#000" opacity=".14" d="M126 92h148l6 12H120z"/><rect x="134" y="160" width="132" height="116" rx="12" fill="#fffaf0"/>${mark(184, 170, 32, colour)}
${text(200, 232, 21, title, '#2d3138')}${text(200, 256, 13, line, '#5f636b')}`,
  );

/**
 * The lid reaches down to y 136 and the body starts at 132, so the lid has to be painted later to
 * hide the joint. It is also 10 points wider than the body on either side. The label has the full
 * width of the body, 164 points, and so seems to go round the tub, unlike the pouch's, which
 * leaves a margin. There is no mark here: the title at size 25 and the line at 14 have the label
 * to themselves.
 */
const tub = (ground: keyof typeof GROUNDS, colour: string, lid: string, title: string, line: string) =>
  scene(
    ground,
    `${shadow(338, 88)}${lit(colour, '<path d="M118 132h164v186a20 20 0 0 1-20 20H138a20 20 0 0 1-20-20z"/>')}${lit(lid, '<rect x="108" y="88" width="184" height="48" rx="10"/>')}
<path fill="#fffaf0" d="M118 178h164v104H118z"/>${text(200, 230, 25, title, '#2d3138')}${text(200, 256, 14, line, '#5f636b')}`,
  );

/**
 * Places of the knobs on the foam roller, counted in steps and not in points: across and then
 * down. The roller turns them into corners with 160 + x * 54 and 186 + y * 36, so [1.4, 1] lands
 * at x 235.6 and y 222. The middle row has two knobs, moved by 0.4 of a step, so that they stand
 * between those above and below. A knob measures 38 by 25, which leaves gaps of 16 and 11; a
 * smaller step would close them.
 */
const spots = [
  [0, 0],
  [1, 0],
  [2, 0],
  [0.4, 1],
  [1.4, 1],
  [0, 2],
  [1, 2],
  [2, 2],
];

/** Every product's picture, and further colours of some. */
export const PRODUCT_PICTURES = {
  mat: mat('mint', '#2f7560', '#23594a', '#5fa690'),
  matBlue: mat('sky', '#3b6f9c', '#2a5276', '#7fb0d8'),
  matClay: mat('rose', '#b96550', '#8d4838', '#e2a08f'),
  kettlebell: kettlebell('sand', 16, '#e2694a'),
  dumbbells: scene(
    'fog',
    [
      [0, 0],
      [26, 78],
    ]
      .map(
        ([x, y]) =>
          `<g transform="translate(${x} ${y})">${shadow(246, 116, 186)}${lit('#aab2bb', '<rect x="120" y="188" width="132" height="22" rx="9"/>')}
${lit('#363c43', '<path d="M70 172l14-18h36l12 18v54l-12 18H84l-14-18zM240 172l12-18h36l14 18v54l-14 18h-36l-12-18z"/>')}${text(101, 206, 20, '6')}${text(271, 206, 20, '6')}</g>`,
      )
      .join(''),
  ),
  bands: scene(
    'rose',
    `${shadow(316, 124)}<g fill="none"><ellipse cx="200" cy="258" rx="106" ry="52" stroke="#a83d55" stroke-width="30"/><ellipse cx="200" cy="224" rx="106" ry="52" stroke="#dd6f80" stroke-width="28"/>
<ellipse cx="200" cy="190" rx="106" ry="52" stroke="#f3a9b2" stroke-width="26"/><path stroke="#fff" stroke-opacity=".5" stroke-width="4" d="M100 182c14-34 60-46 100-46"/></g>`,
  ),
  rope: scene(
    'honey',
    `${shadow(322, 118)}<g fill="none" stroke="#2d3138" stroke-width="8"><path d="M112 186C80 340 170 330 200 268s130-60 104 34-170 30-120-70 90-70 106-46"/></g>
${lit('#e2694a', '<rect x="96" y="78" width="34" height="112" rx="15" transform="rotate(8 112 134)"/><rect x="274" y="78" width="34" height="112" rx="15" transform="rotate(-8 290 134)"/>')}
<g fill="#2d3138" opacity=".35"><path d="M98 112h34v6H98zM97 126h34v6H97zM274 112h34v6h-34zM275 126h34v6h-34z"/></g>`,
  ),
  ball: scene(
    'sky',
    `${shadow(322, 92)}${lit('#2f5f86', '<circle cx="200" cy="208" r="114"/>')}<g fill="none" stroke="#e8eff6" stroke-opacity=".8" stroke-width="5"><path d="M106 146c60 32 128 32 188 0M106 270c60-32 128-32 188 0"/></g>
${text(200, 218, 30, '5 kg')}`,
  ),
  rings: scene(
    'sand',
    `<g fill="#39424c"><path d="M126 50h18v112h-18zM256 50h18v112h-18z"/></g><g fill="#e2694a"><path d="M122 110h26v14h-26zM252 110h26v14h-26z"/></g>
<g fill="none" stroke-width="24"><g stroke="#c38f58"><circle cx="135" cy="226" r="64"/><circle cx="265" cy="226" r="64"/></g><g stroke="#fff" stroke-opacity=".25" stroke-width="5"><path d="M80 200c10-24 30-40 56-42M210 200c10-24 30-40 56-42"/></g></g>`,
  ),
  plate: scene(
    'fog',
    `${shadow(334, 96)}${lit('#33393f', '<circle cx="200" cy="202" r="128"/>')}<circle cx="200" cy="202" r="92" fill="none" stroke="#fff" stroke-opacity=".14" stroke-width="12"/>
<circle cx="200" cy="202" r="30" fill="#b9c1c9"/><circle cx="200" cy="202" r="17" fill="#dfe4e9"/>${text(200, 146, 30, '10 kg')}${text(200, 282, 17, 'quellon')}`,
  ),
  block: scene(
    'honey',
    `${shadow(298, 124)}${lit('#c99a62', '<path d="M92 184l184-20v112l-184 20z"/>')}<path fill="#dcb37e" d="M92 184l48-32 180-18-44 30z"/><path fill="#a97a47" d="M276 164l44-30v106l-44 36z"/>
<g fill="#8b6137" opacity=".4"><circle cx="126" cy="214" r="4"/><circle cx="158" cy="252" r="5"/><circle cx="196" cy="204" r="3"/><circle cx="228" cy="248" r="4"/><circle cx="250" cy="194" r="5"/><circle cx="112" cy="268" r="3"/><circle cx="186" cy="276" r="4"/><circle cx="298" cy="196" r="4"/></g>`,
  ),
  strap: scene(
    'lilac',
    `${shadow(316, 112)}<g fill="none" stroke="#6a5a9c" stroke-width="26"><circle cx="186" cy="206" r="92"/><circle cx="186" cy="206" r="58" stroke="#8576b8"/><circle cx="186" cy="206" r="26" stroke="#a497d0"/><path stroke-linecap="round" d="M186 298h96"/></g>
<g fill="none" stroke="#c2c8cf" stroke-width="8"><circle cx="304" cy="292" r="20"/><circle cx="318" cy="292" r="20"/></g>`,
  ),
  bolster: scene(
    'rose',
    `${shadow(302, 142)}${lit('#b5635a', '<path d="M106 158h196c26 0 46 30 46 66s-20 66-46 66H106z"/>')}<ellipse cx="106" cy="224" rx="40" ry="66" fill="#93473f"/><g fill="none" stroke="#d89a90" stroke-width="4"><ellipse cx="106" cy="224" rx="30" ry="50"/><ellipse cx="106" cy="224" rx="5" ry="8"/></g>
<path fill="none" stroke="#7f3a33" stroke-width="8" d="M210 158c22-34 62-34 82 0"/>`,
  ),
  cushion: scene(
    'mint',
    `${shadow(300, 128)}${lit('#31594f', '<path d="M72 224c0-40 56-62 128-62s128 22 128 62v22c0 38-56 56-128 56S72 284 72 246z"/>')}<ellipse cx="200" cy="212" rx="126" ry="48" fill="#417567"/>
<g stroke="#31594f" stroke-width="4" opacity=".7"><path d="M200 212L84 196M200 212l-62-42M200 212v-47M200 212l62-42M200 212l116-16M200 212l98 26M200 212l40 46M200 212l-40 46M200 212l-98 26"/></g><circle cx="200" cy="212" r="9" fill="#e8c069"/>`,
  ),
  roller: scene(
    'lilac',
    `${shadow(304, 134)}${lit('#5d4f92', '<path d="M106 172h206c20 0 30 30 30 64s-10 64-30 64H106z"/>')}<g fill="#43386f">${spots.map(([x, y]) => `<rect x="${160 + x * 54}" y="${186 + y * 36}" width="38" height="25" rx="7"/>`).join('')}</g>
<ellipse cx="106" cy="236" rx="38" ry="64" fill="#7a6bb0"/><ellipse cx="106" cy="236" rx="19" ry="34" fill="#2c2450"/>`,
  ),
  balls: scene(
    'lime',
    `${shadow(304, 66, 148)}${shadow(308, 52, 268)}${lit('#5f8f3f', '<circle cx="148" cy="228" r="76"/>')}${lit('#e2694a', '<circle cx="268" cy="250" r="58"/>')}
<g fill="#fff" opacity=".28"><circle cx="120" cy="196" r="9"/><circle cx="156" cy="184" r="9"/><circle cx="188" cy="208" r="9"/><circle cx="110" cy="236" r="9"/><circle cx="148" cy="228" r="9"/><circle cx="184" cy="250" r="9"/><circle cx="136" cy="268" r="9"/><circle cx="252" cy="226" r="7"/><circle cx="284" cy="226" r="7"/><circle cx="240" cy="256" r="7"/><circle cx="268" cy="252" r="7"/><circle cx="298" cy="256" r="7"/><circle cx="266" cy="282" r="7"/></g>`,
  ),
  gun: scene(
    'fog',
    `${shadow(338, 74, 232)}<circle cx="82" cy="148" r="25" fill="#20262c"/><path fill="#a9b2bb" d="M100 138h34v20h-34z"/>${lit('#2f3840', '<path d="M134 96h134a44 44 0 0 1 44 44v12a44 44 0 0 1-44 44H134a12 12 0 0 1-12-12v-76a12 12 0 0 1 12-12z"/><path d="M206 190h56l14 134a12 12 0 0 1-12 13h-46a12 12 0 0 1-12-12z"/>')}
<path fill="#e2694a" d="M134 96h20v100h-20z"/><g fill="#fff" opacity=".85"><circle cx="232" cy="146" r="20"/></g>${text(232, 153, 20, '3', '#2f3840')}<g fill="#8fd3b6"><circle cx="278" cy="134" r="4"/><circle cx="282" cy="146" r="4"/><circle cx="278" cy="158" r="4"/></g>`,
  ),
  towels: scene(
    'honey',
    `${shadow(318, 122)}${lit('#e0a944', '<rect x="94" y="258" width="212" height="52" rx="22"/>')}${lit('#f6f2e8', '<rect x="98" y="206" width="204" height="52" rx="22"/>')}${lit('#e2815c', '<rect x="94" y="154" width="212" height="52" rx="22"/>')}
<g stroke="#000" stroke-opacity=".13" stroke-width="4" stroke-linecap="round"><path d="M118 180h184M122 232h178M118 284h184"/></g><path fill="#fff" opacity=".5" d="M246 154h10v52h-10zM246 258h10v52h-10z"/>`,
  ),
  salts: tub('lilac', '#cdbfe6', '#5d4f92', 'magnesium', 'bath salts, 750 g'),
  tee: tee('mint', '#156454', '#0b463c'),
  teeSand: tee('sand', '#d8c2a2', '#a98f6b'),
  teeBlack: tee('fog', '#343a41', '#14181c'),
  leggings: scene(
    'lilac',
    `${shadow(342, 74)}${lit('#3d3763', '<path d="M138 62h124l12 90-8 186h-46l-16-164h-8l-16 164h-46l-8-186z"/>')}<path fill="#2c2750" d="M138 62h124l4 30H134z"/>
<g fill="none" stroke="#8e84c4" stroke-width="4"><path d="M142 96c-4 60 0 150 10 240M258 96c4 60 0 150-10 240"/></g>${mark(146, 116, 20, '#fff')}`,
  ),
  hoodie: scene(
    'sky',
    `${shadow(340, 104)}${lit('#47617a', '<path d="M150 96c-36 8-62 26-72 56L58 300l44 8 18-84v104a10 10 0 0 0 10 10h140a10 10 0 0 0 10-10V224l18 84 44-8-20-148c-10-30-36-48-72-56z"/>')}
<path fill="#35495d" d="M150 96c0-26 22-40 50-40s50 14 50 40c0 30-30 50-50 50s-50-20-50-50z"/><path fill="#1f2c39" d="M168 98c0-16 14-24 32-24s32 8 32 24c0 20-20 34-32 34s-32-14-32-34z"/>
<path stroke="#fff" stroke-width="5" stroke-linecap="round" d="M186 138v44M214 138v52"/><path fill="#35495d" d="M152 244h96l16 56H136z"/>${mark(232, 170, 24, '#fff')}`,
  ),
  socks: scene(
    'lime',
    ['translate(-34 6)', 'translate(52 -6)']
      .map(
        (place) =>
          `<g transform="${place}">${shadow(326, 70, 180)}${lit('#f4f1e8', '<path d="M160 76h66v150l-34 70a34 34 0 0 1-46 14l-22-12a26 26 0 0 1-8-38l44-62z"/>')}<path fill="#5f8f3f" d="M160 96h66v12h-66zM160 118h66v6h-66z"/><path fill="#5f8f3f" d="M116 260a26 26 0 0 0 8 38l22 12 8-50z"/></g>`,
      )
      .join(''),
  ),
  cap: scene(
    'sand',
    `${shadow(286, 130)}${lit('#a5533d', '<path d="M106 244c-8-90 40-134 104-134s100 48 96 134z"/>')}<path fill="#7f3c2a" d="M108 236c66-22 132-18 200 8 30 14 46 26 44 34-60-24-152-30-244-26a12 12 0 0 1 0-16z"/>
<g fill="none" stroke="#7f3c2a" stroke-width="4"><path d="M208 110c-34 34-46 76-46 122M210 110c30 30 44 74 44 126"/></g><circle cx="209" cy="108" r="9" fill="#7f3c2a"/>${mark(190, 160, 38, '#fff')}`,
  ),
  bag: scene(
    'fog',
    `${shadow(322, 142)}<path fill="none" stroke="#7b5433" stroke-width="13" d="M140 300V176c0-92 120-92 120 0v124"/>${lit('#34495e', '<rect x="78" y="174" width="244" height="144" rx="30"/>')}
<path fill="#8a603b" d="M133 174h14v144h-14zM253 174h14v144h-14z"/><path fill="#22313f" d="M78 206h244v6H78z"/><rect x="168" y="234" width="64" height="44" rx="8" fill="#22313f"/>${mark(187, 243, 26, '#fff')}`,
  ),
  shake: scene(
    'lime',
    `${shadow(342, 62)}<path stroke="#e2694a" stroke-width="11" stroke-linecap="round" d="M212 122l18-58"/><path fill="#fff" opacity=".85" d="M140 128h120l-15 200a14 14 0 0 1-14 13h-62a14 14 0 0 1-14-13z"/>
${lit('#8fba5a', '<path d="M144 170h112l-12 150a12 12 0 0 1-12 11h-64a12 12 0 0 1-12-11z"/>')}${lit('#4d6b2c', '<rect x="130" y="108" width="140" height="24" rx="10"/>')}<circle cx="200" cy="244" r="32" fill="#fffaf0"/>${mark(181, 225, 38, '#4d6b2c')}`,
  ),
  coffee: scene(
    'sand',
    `<ellipse cx="200" cy="232" rx="142" ry="80" opacity=".14"/><ellipse cx="200" cy="222" rx="140" ry="78" fill="#f7f3ec"/><ellipse cx="200" cy="220" rx="104" ry="56" fill="#e6ddcf"/><path fill="none" stroke="#fffdf8" stroke-width="17" d="M282 162c52-14 60 42 8 48"/>
${lit('#fffdf8', '<path d="M108 150h184c0 60-34 92-92 92s-92-32-92-92z"/>')}<ellipse cx="200" cy="150" rx="92" ry="46" fill="#fffdf8"/><ellipse cx="200" cy="150" rx="80" ry="38" fill="#9a6238"/>
<path fill="#f3e0c4" d="M200 180c-44-10-56-34-38-44 14-8 32 0 38 10 6-10 24-18 38-10 18 10 6 34-38 44z"/>`,
  ),
  bottle: bottle('sky', '#3f78a8'),
  bottleGreen: bottle('mint', '#2c7a64'),
  bottleCoral: bottle('rose', '#dd6f5c'),
  bars: scene(
    'honey',
    `${shadow(318, 128)}${lit('#7a4a2c', '<path d="M84 196h232v110a10 10 0 0 1-10 10H94a10 10 0 0 1-10-10z"/>')}<path fill="#5d361e" d="M84 196l22-36h188l22 36z"/>
${['#e2694a', '#e8c069', '#5f8f3f', '#e2694a'].map((colour, place) => lit(colour, `<rect x="${108 + place * 47}" y="120" width="42" height="78" rx="6"/>`)).join('')}<path fill="#7a4a2c" d="M84 194h232v20H84z"/>
${text(200, 258, 26, 'almond + date')}${text(200, 284, 15, '12 bars')}`,
  ),
  granola: pouch('sand', '#c07b3c', 'granola', 'oats, seeds, honey'),
  beans: pouch('fog', '#39424c', 'espresso', 'whole beans, 250 g'),
  protein: tub('lime', '#3f5d3a', '#23331f', 'pea protein', 'vanilla, 900 g'),
  shaker: scene(
    'fog',
    `${shadow(340, 62)}<path fill="none" stroke="#2f3840" stroke-width="10" d="M236 86c34 0 34 34 12 36"/><rect x="176" y="64" width="48" height="32" rx="9" fill="#e2694a"/>${lit('#2f3840', '<path d="M142 96h116l6 42H136z"/>')}
<path fill="#fff" opacity=".6" d="M140 138h120l-12 186a16 16 0 0 1-16 15h-64a16 16 0 0 1-16-15z"/>${lit('#d9c2a4', '<path d="M144 206h112l-8 116a12 12 0 0 1-12 11h-72a12 12 0 0 1-12-11z"/>')}
<g stroke="#2f3840" stroke-width="4" opacity=".6"><path d="M238 176h14M237 200h12M235 224h12M234 248h12M232 272h12"/></g>`,
  ),
  pass: card('mint', '#12645a', '5 classes', 'BRUNSWICK + RICHMOND'),
  passTen: card('sky', '#2f5f86', '10 classes', 'BRUNSWICK + RICHMOND'),
  coach: card('sand', '#a5533d', 'one to one', '60 MINUTES WITH A COACH'),
  gift: scene(
    'rose',
    `<g transform="rotate(6 200 200)"><rect x="76" y="126" width="256" height="164" rx="14" opacity=".16"/>${lit('#b5475b', '<rect x="72" y="116" width="256" height="164" rx="14"/>')}<path fill="#f3c9a0" d="M118 116h22v164h-22zM72 168h256v20H72z"/>
<path fill="#f3c9a0" d="M129 178c-40-42-64-6-40 6 12 6 28 2 40-6zM129 178c40-42 64-6 40 6-12 6-28 2-40-6z"/>${text(236, 240, 30, 'for you')}${mark(286, 128, 26, '#fff')}</g>`,
  ),
};
