/*
 * Draws the demo's studio as SVG strings and turns them into four pictures: the whole room and
 * three close-ups. The drawings share the coordinates of the room, 1000 wide and 700 high, so a
 * figure stands in the same place in the wide picture and in its close-up. A close-up is the room
 * plus one figure, seen through a viewBox; those boxes have the 4:3 shape of the 480 by 360
 * picture, as 460 by 345 does, so nothing is distorted or padded.
 */
import { picture } from './pictures';

/**
 * Used twice, to clip the sky and the city and to draw the frames, so glass and frame cannot drift
 * apart. The glazing bars and the sill are drawn with fixed numbers and have to be moved by hand
 * if this changes.
 */
const WINDOWS = 'M120 470V230a130 130 0 0 1 260 0v240zM420 470V230a130 130 0 0 1 260 0v240zM720 470V230a130 130 0 0 1 260 0v240z';

/** Three high windows with the city in the morning behind them. */
const room = `<defs><linearGradient id="sky" x2="0" y2="1"><stop stop-color="#fbe3c0"/><stop offset="1" stop-color="#f6c99a"/></linearGradient>
<clipPath id="panes"><path d="${WINDOWS}"/></clipPath></defs>
<path fill="#14695f" d="M0 0h1000v700H0z"/><path fill="#0d4f48" d="M0 500h1000v200H0z"/>
<g clip-path="url(#panes)"><path fill="url(#sky)" d="M0 0h1000v500H0z"/><circle cx="560" cy="250" r="58" fill="#fff3dc"/>
<path fill="#e3a273" opacity=".75" d="M100 470v-80h40v-30h36v50h30v-90h34v120h40v-60h28v40h40V320h16v-36h8v36h16v90h40v-50h36v80h44V330h30v-24h20v24h10v110h50v-70h36v50h40v-90h40v120h40v-60h60v140z"/></g>
<g fill="none" stroke="#0d4f48" stroke-width="8"><path d="${WINDOWS}"/>
<path stroke-width="5" d="M250 100v370M550 100v370M850 100v370M120 300h260M420 300h260M720 300h260"/></g><path fill="#0a443e" d="M0 492h1000v12H0z"/>`;

/**
 * Later lines cover earlier ones, so the list runs from back to front. Thick strokes with round
 * ends serve as arms, legs and bodies.
 */
export const limbs = (lines: [colour: string, width: number, path: string][]) =>
  `<g fill="none" stroke-linecap="round" stroke-linejoin="round">${lines.map(([colour, width, path]) => `<path stroke="${colour}" stroke-width="${width}" d="${path}"/>`).join('')}</g>`;

/**
 * x is the left end of the near edge, which is 410 long; the far edge is 330 long and set in by
 * 40, which gives the perspective. mat(10) reaches from 10 to 420 in front and from 50 to 380
 * behind.
 */
export const mat = (x: number, colour: string) => `<path fill="${colour}" d="M${x + 40} 612h330l40 44H${x}z"/>`;

const plant = `<path fill="#2f8f7c" d="M452 540c-30-30-34-70-22-100 22 24 32 64 22 100zM456 540c0-50 18-90 44-106 6 40-10 84-44 106zM450 544c-30-10-54-36-58-62 32 6 54 30 58 62zM460 544c10-30 36-48 62-50-6 30-30 50-62 50z"/><path fill="#f3ede2" d="M424 540h62l-8 62h-46z"/>`;

const yoga = `${mat(10, '#e5be5d')}${limbs([
  ['#c98a63', 15, 'M92 402l120-2 128 2'],
  ['#1d2f3f', 30, 'M214 506l-86 64-42 54'],
  ['#27405a', 30, 'M218 506l78 22 4 92'],
  ['#c98a63', 13, 'M84 628l-20 6M302 624l26 6'],
  ['#f3ede2', 42, 'M214 496v-76'],
  ['#c98a63', 16, 'M216 398v-22'],
])}<circle cx="220" cy="350" r="25" fill="#c98a63"/><path fill="#3b2418" d="M194 352a26 26 0 0 1 46-20c-14 2-24 8-28 22-4 8-12 10-18-2z"/><circle cx="194" cy="330" r="12" fill="#3b2418"/>`;

/**
 * The bar is the last of the limbs so that it passes over the arms; plates and hands follow and
 * cover the bar. The hands at x 600 and 720 sit where the arms end.
 */
const strength = `${mat(460, '#e76f51')}${limbs([
  ['#20343f', 34, 'M640 500l-26 66v62'],
  ['#2b4552', 34, 'M680 500l28 66v62'],
  ['#fff', 14, 'M606 634h18M702 634h20'],
  ['#e5be5d', 66, 'M660 486v-74'],
  ['#8a5a3c', 20, 'M628 398l-42-40 14-74M692 398l42-40-14-74M660 380v-16'],
  ['#c9ced3', 9, 'M480 278h360'],
])}<g fill="#16242c"><rect x="500" y="216" width="20" height="124" rx="8"/><rect x="476" y="236" width="16" height="84" rx="7"/><rect x="800" y="216" width="20" height="124" rx="8"/><rect x="828" y="236" width="16" height="84" rx="7"/></g>
<g fill="#8a5a3c"><circle cx="600" cy="280" r="13"/><circle cx="720" cy="280" r="13"/><circle cx="660" cy="338" r="28"/></g><path fill="#1c1210" d="M632 336c-2-40 58-42 56-2-12-12-40-14-56 2z"/>`;

/**
 * Its mat spans 290 to 700 and would overlap both others, so this figure appears in its own
 * close-up and not in the picture of the whole room.
 */
const core = `${mat(290, '#7fb0a4')}${limbs([
  ['#7d3f58', 32, 'M520 566l-86 34-84 30'],
  ['#f0c9a8', 13, 'M344 634l-14-12'],
  ['#f3ede2', 40, 'M606 532l-72 28'],
  ['#f0c9a8', 16, 'M618 530l6 98 26 2M614 522l-8-128M632 518l14-12'],
])}<circle cx="662" cy="490" r="25" fill="#f0c9a8"/><path fill="#c98a3b" d="M640 478c6-28 52-26 48 12-12-14-30-18-48-12z"/>`;

/** What happens in front of the windows, seen through a part of the room. */
export const part = (view: string, drawing: string) => picture(480, 360, `<svg viewBox="${view}">${room}${drawing}</svg>`);

/** The studio and what happens in it. */
export const STUDIO = {
  room: picture(900, 700, room + plant + yoga + strength),
  yoga: part('0 306 460 345', yoga),
  strength: part('370 212 580 435', strength),
  core: part('270 320 460 345', core),
};
