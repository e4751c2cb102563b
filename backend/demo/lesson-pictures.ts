/*
 * Draws the lesson pictures as SVG from the coordinates of joints. A Pose gives the points and a
 * Look the colours; figure turns both into limbs, a head and hair, and part receives that drawing
 * together with a mat and, in two pictures, kettlebells. The pieces are joined from back to front,
 * because SVG paints later shapes over earlier ones.
 */
import { limbs, mat, part } from './studio';

type Point = [x: number, y: number];

/** Somebody from the side: where head and joints are, the far leg and arm only where they show. */
interface Pose {
  head: Point;
  shoulder: Point;
  hip: Point;
  /**
   * Holds no hip: figure puts it in front, as it puts the shoulder in front of an arm, so a limb
   * stays attached when the body moves.
   */
  leg: [knee: Point, foot: Point];
  arm: [elbow: Point, hand: Point];
  farLeg?: [knee: Point, foot: Point];
  farArm?: [elbow: Point, hand: Point];
}

/**
 * dark colours the far leg and sets it apart from the near one in tights. Shoes are white for both
 * people.
 */
interface Look {
  skin: string;
  hair: string;
  top: string;
  tights: string;
  dark: string;
}

const ANA: Look = { skin: '#c98a63', hair: '#3b2418', top: '#f3ede2', tights: '#27405a', dark: '#1d2f3f' };
const BEN: Look = { skin: '#8a5a3c', hair: '#1c1210', top: '#e5be5d', tights: '#2b4552', dark: '#20343f' };

/**
 * An open path: [500, 382] and [556, 340] give M500 382L556 340.
 */
const line = (...points: Point[]) => `M${points.map((point) => point.join(' ')).join('L')}`;
/**
 * A part of 0 gives the first point and 1 the second. From a hip at [500, 492] to a shoulder at
 * [500, 382], 0.9 gives [500, 393].
 */
const between = ([x, y]: Point, [toX, toY]: Point, part: number): Point => [x + (toX - x) * part, y + (toY - y) * part];

function figure({ head, shoulder, hip, leg, arm, farLeg, farArm }: Pose, { skin, hair, top, tights, dark }: Look): string {
  const [x, y] = head;
  // The toes lie 20 to the right of the foot and 4 below it, so a pose has to face right.
  const shoe = ([footX, footY]: Point): Point => [footX + 20, footY + 4];
  // Listed from the far side to the near one: the near arm comes after the top and so lies across
  // it. A far limb that the pose leaves out adds nothing. The casts keep the rows in the
  // conditional spreads typed as tuples.
  const parts: Parameters<typeof limbs>[0] = [
    ...(farArm ? ([[skin, 13, line(shoulder, ...farArm)]] as typeof parts) : []),
    ...(farLeg ? ([[dark, 27, line(hip, ...farLeg)], ['#fff', 13, line(farLeg[1], shoe(farLeg[1]))]] as typeof parts) : []), // prettier-ignore
    [tights, 30, line(hip, ...leg)],
    ['#fff', 14, line(leg[1], shoe(leg[1]))],
    [skin, 16, line(between(hip, shoulder, 0.9), between(shoulder, head, 0.6))],
    [top, 42, line(between(hip, shoulder, 0.12), between(hip, shoulder, 0.9))],
    [skin, 15, line(shoulder, ...arm)],
  ];
  // The hair starts 26 to the left of the centre of the head and 4 below it. The rest of its path
  // is relative, so it moves along with the head.
  return `${limbs(parts)}<circle cx="${x}" cy="${y}" r="25" fill="${skin}"/><path fill="${hair}" d="M${x - 26} ${y + 4}a26 26 0 0 1 47-19c-14 3-24 8-28 20-5 9-13 11-19-1z"/>`;
}

/**
 * The handle reaches up to y - 2 and the ball is centred at y + 40. In hinge y is 566 and the hand
 * is at 578, inside the handle. carry draws one before the figure for the far hand and one after
 * it for the near hand.
 */
const kettlebell = (x: number, y: number) =>
  `<path fill="none" stroke="#16242c" stroke-width="9" d="M${x - 15} ${y + 24}v-14a15 12 0 0 1 30 0v14"/><circle cx="${x}" cy="${y + 40}" r="25" fill="#16242c"/>`;

/** One picture for each lesson of the course for beginners. */
export const LESSON_PICTURES = {
  warmup: part(
    '260 250 480 400',
    mat(290, '#7fb0a4') +
      figure({ head: [500, 330], shoulder: [500, 382], hip: [500, 492], leg: [[530, 560], [546, 626]], farLeg: [[472, 560], [452, 626]], arm: [[556, 340], [580, 276]], farArm: [[446, 340], [418, 276]] }, ANA), // prettier-ignore
  ),
  squat: part(
    '260 250 480 400',
    mat(290, '#e5be5d') +
      figure({ head: [528, 384], shoulder: [506, 428], hip: [444, 530], leg: [[532, 546], [492, 628]], farLeg: [[540, 540], [506, 626]], arm: [[570, 440], [626, 432]] }, BEN), // prettier-ignore
  ),
  hinge: part(
    '260 250 480 400',
    mat(290, '#e76f51') +
      kettlebell(560, 566) +
      figure({ head: [586, 404], shoulder: [552, 438], hip: [448, 486], leg: [[482, 560], [474, 628]], farLeg: [[494, 556], [490, 626]], arm: [[556, 510], [560, 578]] }, ANA), // prettier-ignore
  ),
  push: part(
    '260 250 480 400',
    mat(290, '#7fb0a4') +
      figure({ head: [626, 494], shoulder: [584, 520], hip: [474, 566], leg: [[408, 594], [342, 620]], arm: [[584, 574], [588, 628]] }, BEN), // prettier-ignore
  ),
  carry: part(
    '260 250 480 400',
    mat(290, '#e5be5d') +
      kettlebell(446, 502) +
      figure(
        {
          head: [500, 324],
          shoulder: [496, 378],
          hip: [494, 488],
          leg: [
            [530, 552],
            [548, 626],
          ],
          farLeg: [
            [478, 560],
            [430, 618],
          ],
          arm: [
            [512, 446],
            [520, 506],
          ],
          farArm: [
            [462, 446],
            [446, 508],
          ],
        },
        ANA,
      ) + // prettier-ignore
      kettlebell(522, 500),
  ),
};
