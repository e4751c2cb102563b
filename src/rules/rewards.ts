import type { ContentItem } from '../records/content';
import type { Product } from '../records/product';
import { REWARD_ASSETS } from '../records/reward-assets';
import type { RewardAssetKind, RewardLevel, RewardProgram, RewardProgramAssetConfig } from '../records/reward-program';
import { exact } from './money';
import { personName } from './person';
import { storedNumber } from './typed-number';

/** The word for so many units. */
export const unitsOf = ({ rewardUnit }: Pick<RewardProgram, 'rewardUnit'>, number: number): string =>
  number > 1 ? `${rewardUnit}s` : rewardUnit;

/** What a rule says, such as: on purchasing "yoga mat" earn 2 stamps. */
export function ruleSentence(rule: RewardProgramAssetConfig, program: Pick<RewardProgram, 'rewardUnit'>): string {
  const claimer = rule.type === 'claimer';
  const kind = claimer ? rule.claimerAssetType : rule.earnerAssetType;
  const assets = kind && rule.type ? REWARD_ASSETS[kind] : null;
  const act = assets && (assets.claimable || !claimer) ? `on ${assets.act} ` : '';
  const part = rule.selectedSubAssetId ? ` (${rule.selectedSubAssetName})` : '';
  const { earns, claimCost, claimDiscount } = rule;
  const effect =
    rule.type === 'earner'
      ? `earn ${earns} ${unitsOf(program, earns)}`
      : `recieve ${claimDiscount}% discount for ${claimCost} ${unitsOf(program, claimCost)}`;
  return `${act}"${rule.selectedAssetName ?? ''}${part}" ${effect}`.toLowerCase();
}

/** How many rules of a programme let an asset earn (`res`) and claim (`rcs`). */
export interface RuleCount {
  programId: string;
  programName: string | null;
  res: number;
  rcs: number;
}

/** For each programme with a rule for the asset. */
export function ruleCounts(programs: readonly RewardProgram[], assetId: string): RuleCount[] {
  return programs
    .map(({ id, name, rewardProgramAssetConfigs: rules }) => {
      const count = (type: string) => (rules ?? []).filter((rule) => rule.selectedAssetId === assetId && rule.type === type).length;
      return { programId: id as string, programName: name, res: count('earner'), rcs: count('claimer') };
    })
    .filter(({ res, rcs }) => res || rcs);
}

export const sumOf = (counts: readonly RuleCount[], which: 'res' | 'rcs'): number => counts.reduce((sum, count) => sum + count[which], 0);

/** How many rules name an asset, in words. */
export function ruleSummary(counts: readonly RuleCount[], claimers = true): string {
  const claiming = claimers ? `& ${sumOf(counts, 'rcs')} claimers ` : '';
  return `includes ${sumOf(counts, 'res')} earners ${claiming}accross ${counts.length} programs`;
}

// ---- Earning and claiming ----

interface BookableWithItems {
  type: string;
  eventOptions?: { bookableItems?: { id: string | null; name: string | null }[] } | null;
  ongoingOptions?: { bookableItems?: { id: string | null; name: string | null }[] } | null;
}

/** What of an asset a rule can be meant for alone: the items of a bookable, the buttons of content. Other kinds have no parts. */
const PARTS: { [Kind in RewardAssetKind]?: (asset: never) => { id: string | null; name: string | null }[] } = {
  bookable: ({ type, eventOptions, ongoingOptions }: BookableWithItems) =>
    (type === 'event' ? eventOptions : type === 'ongoing' ? ongoingOptions : null)?.bookableItems ?? [],
  content: ({ ctas }: ContentItem) => (ctas ?? []).filter(({ id }) => id).map(({ id, cta }) => ({ id, name: cta })),
};

export const partsOf = (kind: RewardAssetKind, asset: object): { id: string | null; name: string | null }[] =>
  PARTS[kind]?.(asset as never) ?? [];

/** The rules for an asset, each with its programme's id. One that names a part counts for that part alone, one without for all of them. */
export const rulesFor = (
  programs: readonly RewardProgram[],
  type: 'earner' | 'claimer',
  kind: RewardAssetKind,
  assetId: string,
  part: string | null = null,
): RewardProgramAssetConfig[] =>
  programs.flatMap(({ id, rewardProgramAssetConfigs }) =>
    (rewardProgramAssetConfigs ?? [])
      .filter((rule) => rule.type === type && rule[`${type}AssetType`] === kind && rule.selectedAssetId === assetId)
      .filter(({ selectedSubAssetId: only }) => !only || !PARTS[kind] || only === part)
      .map((rule) => ({ ...rule, rewardProgramId: id })),
  );

/** Units that somebody gets of a programme; below zero he spends them. */
export interface UnitChange {
  program: string;
  units: number;
}

/** What the programmes give for so many engagements with an asset. */
export const earnedWith = (
  programs: readonly RewardProgram[],
  kind: RewardAssetKind,
  assetId: string,
  part: string | null | undefined,
  times: number,
): UnitChange[] =>
  rulesFor(programs, 'earner', kind, assetId, part).map(({ rewardProgramId, earns }) => ({
    program: rewardProgramId as string,
    units: earns * times,
  }));

/** Whether so many units pay for a claim. One that names no cost takes the programme's own; without that every claim is free. */
export function affords(program: Pick<RewardProgram, 'requiredStamps'>, units: number, cost?: number | null): boolean {
  const needed = cost || program.requiredStamps;
  return needed !== undefined && units >= (needed ?? 0);
}

/** What stamps can take off an asset at most, in per cent: by the rules of the programmes, or by its own older fields. */
export function largestClaim(
  programs: readonly RewardProgram[],
  program: string,
  kind: RewardAssetKind,
  asset: Pick<Product, 'id' | 'rewardPrograms' | 'rewardClaimable' | 'rewardPercentageDiscount'>,
  part: string | null = null,
): number {
  const terms = programs.find(({ id }) => id === program);
  const offers = rulesFor(programs, 'claimer', kind, asset.id ?? '', part).map(({ claimDiscount }) => claimDiscount);
  const own = asset.rewardClaimable && asset.rewardPrograms.includes(program);
  const shares = [...offers, ...(own ? [asset.rewardPercentageDiscount] : [])];
  return terms ? Math.max(0, ...shares.map((share) => storedNumber(share) || terms.discountOnClaim)) : 0;
}

// ---- Levels, badges and the leaderboard ----

const from = ({ lowerNumber }: RewardLevel) => lowerNumber ?? 0;
const to = ({ upperNumber }: RewardLevel) => upperNumber ?? 0;

/** Both ends belong to a level. One whose upper number was emptied has no end. */
export const inLevel = (level: RewardLevel, units: number): boolean => from(level) <= units && units <= (level.upperNumber ?? Infinity);

/** "0 - 49", "50 miles - 149 miles" or "300 or more". */
export const levelRange = (level: RewardLevel, unit = ''): string =>
  level.upperNumber == null ? `${from(level)}${unit} or more` : `${from(level)}${unit} - ${level.upperNumber}${unit}`;

/** The name of the level in which somebody is; where several overlap, that of the last. */
export const levelName = ({ levels }: Pick<RewardProgram, 'levels'>, units: number): string =>
  (levels ?? []).filter((level) => inLevel(level, units)).at(-1)?.name ?? '';

export interface Badge {
  level: RewardLevel;
  earnt: boolean;
}

/** In "multiple" mode a badge stays once its level has been reached. */
export function badgesOf(program: Pick<RewardProgram, 'levels' | 'badgeMode' | 'badgesDisplayUnearnt'>, units: number): Badge[] {
  const isEarnt = (level: RewardLevel) =>
    (program.badgeMode === 'single' && inLevel(level, units)) || (program.badgeMode === 'multiple' && units >= from(level));
  return (program.levels ?? [])
    .map((level) => ({ level, earnt: isEarnt(level) }))
    .filter(({ earnt }) => earnt || program.badgesDisplayUnearnt);
}

/** How many somebody has, as it stands behind the programme's name: "(3)", "(3/10)" or nothing. */
export function unitsLabel(
  program: Pick<RewardProgram, 'displayRequiredStamps' | 'displayStampNumber' | 'requiredStamps'>,
  units: number,
): string {
  if (program.displayRequiredStamps) return `(${units}/${program.requiredStamps ?? ''})`;
  return program.displayStampNumber ? `(${units})` : '';
}

/** A programme's name, or another title of it, with what somebody holds and the level in which that is: "shake card (9/10) - regular". */
export function standing(program: RewardProgram, units: number, title = program.name): string {
  const held = [title, unitsLabel(program, units)].filter(Boolean).join(' ');
  return program.displayLevelIndex ? `${held} - ${levelName(program, units)}` : held;
}

export interface StampCard {
  places: number;
  /** How many of them are stamped. */
  stamps: number;
  /** Cards that were filled before this one. */
  full: number;
}

/** More places than these are no card that somebody would carry in his purse. */
const MOST_PLACES = 20;

/** The card that somebody is filling, in programmes that say how many units they require. A full one stays until the next unit comes. */
export function stampCard(
  { displayRequiredStamps, requiredStamps }: Pick<RewardProgram, 'displayRequiredStamps' | 'requiredStamps'>,
  units: number,
): StampCard | null {
  const places = requiredStamps ?? 0;
  if (!displayRequiredStamps || !Number.isInteger(places) || places < 2 || places > MOST_PLACES) return null;
  const held = Math.max(Math.floor(units), 0);
  const stamps = held && (held % places || places);
  return { places, stamps, full: (held - stamps) / places };
}

/** What the leaderboard says of an entry. Customers store these themselves, so each field may be anything. */
export const rankText = (
  { name, number }: { name: unknown; number: unknown },
  { displayStampNumber, rewardUnit }: Pick<RewardProgram, 'displayStampNumber' | 'rewardUnit'>,
): string =>
  [personName({ firstName: name }), displayStampNumber ? `${storedNumber(number)} ${rewardUnit}s` : ''].filter(Boolean).join(' - ');

/** How many entries of the leaderboard are shown. */
export function leaderboardLimit(program: Pick<RewardProgram, 'leaderboardLength'> | null, staff: boolean): number {
  const { leaderboardLength } = program ?? {};
  if (staff) return 500;
  return Number.isInteger(leaderboardLength) && Number(leaderboardLength) > 0 ? Number(leaderboardLength) : 10;
}

const MOST_LEVELS = 100;

/** How many levels of which width a series up to a limit has. A level without a width makes none. */
export function seriesSize(level: RewardLevel, limit: number | null): { count: number; range: number } {
  const range = exact(to(level) - from(level));
  const count = range > 0 ? Math.floor(exact((limit ?? 0) / range)) : 0;
  return { range, count: Math.min(Math.max(count, 0), MOST_LEVELS) };
}

/** Levels that follow one another from the given one on. Its texts may name the number and the ends of their level. */
export function levelSeries(level: RewardLevel, limit: number | null): RewardLevel[] {
  const { count, range } = seriesSize(level, limit);
  return Array.from({ length: count }, (_, index) => {
    const start = exact(from(level) + range * index);
    const lowerNumber = start > 0 ? exact(start + 1) : start;
    const upperNumber = exact(to(level) + range * index);
    const fill = (text: string | null) =>
      text &&
      text
        .replace('#index', String(index + 1))
        .replace('#upperNumber', String(upperNumber))
        .replace('#lowerNumber', String(lowerNumber));
    return { ...level, lowerNumber, upperNumber, name: fill(level.name), description: fill(level.description) };
  });
}

/** The programmes that a scanned code stamps: it must be theirs to the letter. */
export const stampedBy = (programs: readonly RewardProgram[], code: string): RewardProgram[] =>
  programs.filter(({ showQr, password }) => showQr && !!password && password === code);
