import { environment } from '../environments/environment';
import { blankAudience, type Audience, type RecordKind } from './kind';
import type { Stored } from './stored';

/** What earns units of a programme, or can be paid for with them. */
export type RewardAssetKind = 'bookable' | 'product' | 'subscribable' | 'form' | 'content' | 'note collection' | 'sequence';

/** One rule of a programme: an engagement with the asset earns units, or units take a share off its price. */
export interface RewardProgramAssetConfig {
  /** Stored null; whoever asks for a rule gets its programme's id here. */
  rewardProgramId: string | null;
  type: 'earner' | 'claimer' | null;
  /** The two kinds are always the same. */
  earnerAssetType: RewardAssetKind | null;
  claimerAssetType: RewardAssetKind | null;
  selectedAssetId: string | null;
  selectedAssetName: string | null;
  /** An item of the bookable, or a button of the content. */
  selectedSubAssetId: string | null;
  selectedSubAssetName: string | null;
  earns: number;
  claimCost: number;
  /** In per cent. */
  claimDiscount: number;
  created: boolean;
  /** How the customer is told that he has earned something. */
  ui: 'toast' | 'alert' | null;
  uiMessage: string | null;
}

export const newRewardRule = (rule: Partial<RewardProgramAssetConfig> = {}): RewardProgramAssetConfig => ({
  rewardProgramId: null,
  type: null,
  earnerAssetType: null,
  claimerAssetType: null,
  selectedAssetId: null,
  selectedAssetName: null,
  selectedSubAssetId: null,
  selectedSubAssetName: null,
  earns: 0,
  claimCost: 1,
  claimDiscount: 100,
  created: false,
  ui: null,
  uiMessage: null,
  ...rule,
});

export interface RewardLevel {
  name: string | null;
  description: string | null;
  color: string | null;
  /** Both ends belong to the level. An emptied field holds null. */
  lowerNumber: number | null;
  upperNumber: number | null;
  icon: string | null;
}

export const newLevel = (level: Partial<RewardLevel> = {}): RewardLevel => ({
  name: null,
  description: null,
  color: null,
  lowerNumber: 0,
  upperNumber: 15,
  icon: 'list',
  ...level,
});

/** A scheme of points or stamps. How many a customer holds stands with the customer. */
export interface RewardProgram extends Stored, Audience {
  index: number;
  name: string;
  groupId: string | null;
  /** One unit; the plural gets an "s". */
  rewardUnit: string;
  displayStampNumber: boolean;
  /** What a claim costs that names no number itself. */
  requiredStamps: number | null;
  description: string;
  routeFromIndex: 'badges' | 'leaderboard' | 'levels' | 'slides' | 'detail' | null;
  showQr: boolean;
  /** The text of the programme's QR code: whoever knows it can stamp himself. */
  password: string;
  qrAddStamps: number;
  photo: string | null;
  icon: string | null;
  displayRequiredStamps: boolean;
  displayAccumulators: boolean;
  displayAccumulatorsTitle: string | null;
  displayAccumulatorsDescription: string | null;
  /** In per cent; what a claim takes off unless the product or the rule says otherwise. */
  discountOnClaim: number;
  allowAddByStaff: boolean;
  addByStaffCriteriaMessage: string;
  levelSystemName: string | null;
  levelSystemDescription: string | null;
  levels: RewardLevel[];
  displayLevels: boolean;
  badges: boolean;
  badgesTitle: string | null;
  badgesDescription: string | null;
  badgesDisplayUnearnt: boolean;
  badgeMode: 'single' | 'multiple';
  leaderboard: boolean;
  leaderboardTitle: string | null;
  leaderboardDescription: string | null;
  leaderboardLength: number | null;
  displayLevelSlides: boolean;
  displayLevelIndex: boolean;
  rewardProgramAssetConfigs: RewardProgramAssetConfig[];
}

/** 32 signs that nobody takes for one another. */
const SIGNS = 'abcdefghijkmnpqrstuvwxyz23456789';

/** Nobody guesses it, and whoever has no camera can type it. */
const newQrText = () => Array.from(crypto.getRandomValues(new Uint8Array(10)), (byte) => SIGNS[byte % SIGNS.length]).join('');

export const REWARD_PROGRAM: RecordKind<RewardProgram> = {
  path: 'rewardPrograms/rewardPrograms/programs',
  noun: 'reward program',
  title: 'name',
  list: 'rewardprogram/manager',
  editor: 'rewardprogram/manager',
  help: 'rewards',
  asset: 'reward_program',
  unpublished: ['password'],
  blank: () => ({
    id: null,
    index: 1000,
    name: '',
    groupId: null,
    rewardUnit: 'point',
    displayStampNumber: true,
    requiredStamps: null,
    description: '',
    routeFromIndex: null,
    showQr: false,
    password: environment.rewardQrText ?? newQrText(),
    qrAddStamps: 1,
    photo: null,
    icon: null,
    displayRequiredStamps: false,
    displayAccumulators: false,
    displayAccumulatorsTitle: null,
    displayAccumulatorsDescription: null,
    discountOnClaim: 100,
    allowAddByStaff: false,
    addByStaffCriteriaMessage: 'Staff will award additional reward points as they see fit.',
    levelSystemName: null,
    levelSystemDescription: null,
    levels: [],
    displayLevels: false,
    badges: false,
    badgesTitle: null,
    badgesDescription: null,
    badgesDisplayUnearnt: false,
    badgeMode: 'single',
    leaderboard: false,
    leaderboardTitle: null,
    leaderboardDescription: null,
    leaderboardLength: 10,
    displayLevelSlides: false,
    displayLevelIndex: false,
    ...blankAudience(),
    rewardProgramAssetConfigs: [],
  }),
};

/** A user's units by the programme's id; one that is missing counts as 0. */
export type RewardCounts = Record<string, number>;

/** Where a customer stands in a programme, as he entered himself or when he last earned something. */
export interface LeaderboardEntry {
  uid: string;
  name: string | null;
  image: string | null;
  number: number;
  time: Date | null;
}

/** A correction by staff of what a customer holds. */
export interface RewardLog extends Stored {
  amount: number;
  time: Date;
  /** The id of the programme. */
  program: string;
}

export const rewardCountsPath = (uid: string) => `users/${uid}/rewards/rewards`;
export const rewardLogsPath = (uid: string) => `users/${uid}/rewardlogs`;
export const leaderboardPath = (program: string) => `${REWARD_PROGRAM.path}/${program}/leaderboard`;
