/** Where the push messages of one device go. */
export interface PushToken {
  token: string;
  userId: string;
  platforms: string[];
  time: Date;
}

export const pushTokensPath = (uid: string) => `users/${uid}/pushTokens`;
