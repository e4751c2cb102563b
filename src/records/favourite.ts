import type { Stored } from './stored';

/** An order that a customer repeats: its lines name products, they do not copy them. */
export interface Favourite extends Stored {
  name: string;
  order: FavouriteLine[];
}

export interface FavouriteLine {
  name: string;
  photo: string | null;
  options: { name: string }[];
}

export const favouritesPath = (uid: string) => `users/${uid}/favourites`;
