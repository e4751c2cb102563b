import { errors, jwtVerify, SignJWT, type JWTPayload } from 'jose';

/** What a signed text is good for. None is accepted in the place of another. */
export type Purpose = 'sign-in' | 'renewal' | 'mail';

/** `sub` is the account, `sv` its counter when the token was made. */
export interface Claims extends JWTPayload {
  sub: string;
  sv: number;
}

export class Tokens {
  constructor(
    private readonly project: string,
    private readonly secret: Uint8Array,
  ) {}

  sign(purpose: Purpose, claims: Claims, seconds?: number): Promise<string> {
    const token = new SignJWT(claims)
      .setProtectedHeader({ alg: 'HS256', typ: 'JWT' })
      .setIssuer(`https://securetoken.google.com/${this.project}`)
      .setAudience(this.audience(purpose))
      .setIssuedAt();
    return (seconds ? token.setExpirationTime(`${seconds}s`) : token).sign(this.secret);
  }

  /** Answers what is wrong with a token that can't be used. */
  async read(purpose: Purpose, token: unknown): Promise<Claims | 'expired' | 'invalid'> {
    try {
      const options = { algorithms: ['HS256'], audience: this.audience(purpose) };
      return (await jwtVerify<Claims>(String(token), this.secret, options)).payload;
    } catch (error) {
      return error instanceof errors.JWTExpired ? 'expired' : 'invalid';
    }
  }

  private audience(purpose: Purpose): string {
    return purpose === 'sign-in' ? this.project : `${this.project}/${purpose}`;
  }
}
