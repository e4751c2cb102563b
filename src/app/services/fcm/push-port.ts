import type { Observable } from 'rxjs';

export interface PushMessage {
  title: string | null;
  body: string | null;
  /** The app's page that the message leads to. */
  route: string | null;
  /** The user has tapped its notice; otherwise it has come while the app is open. */
  tapped: boolean;
}

/** How push messages reach this device. */
export interface PushPort {
  /** Null when the device gets no messages, such as after a refusal. */
  token(): Promise<string | null>;
  readonly newTokens: Observable<string>;
  readonly messages: Observable<PushMessage>;
  /** Each answers whether it has come to that: browsers follow no topics. */
  join(topic: string): Promise<boolean>;
  leave(topic: string): Promise<boolean>;
}
