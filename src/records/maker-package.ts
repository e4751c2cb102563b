import { completed } from './kind';
import type { PlatformAsset } from './maker-asset';
import type { Stored } from './stored';

/** Assets that together set up one kind of business. */
export interface PlatformPackage extends Stored {
  /** The assets' ids in the library, in the order in which they are installed. */
  ids: string[];
  /** Stored empty. Once read it holds the library's own records, as far as they are still there. */
  assets: PlatformAsset[];
  name: string;
  industry: string | null;
  type: string | null;
  description: string | null;
  image: string;
  index: number;
  appOriginId: string;
  rating: number;
}

export const PACKAGES = 'packages';

export const newPackage = (
  known: Pick<PlatformPackage, 'ids' | 'name' | 'industry' | 'type' | 'image' | 'appOriginId'>,
): PlatformPackage => ({
  id: null,
  assets: [],
  description: null,
  index: 0,
  rating: 0,
  ...known,
});

/** A package of the library. Any app may have written it. */
export const readPackage = (stored: Partial<PlatformPackage>): PlatformPackage =>
  completed(newPackage({ ids: [], name: 'unnamed', industry: '', type: '', image: '', appOriginId: '' }), stored);
