const WORD = /[A-Za-z_]\w*/y;
const BLANK = /(?:\s|\/\/.*|\/\*[^]*?\*\/)+/y;
const NUMBER = /\d+(?:\.\d+)?/y;
const TEXT = /'(?:[^'\\\n]|\\.)*'|"(?:[^"\\\n]|\\.)*"/y;
const PART = /\(default\)|[\w.~-]+/y;

/** Takes a text apart from its start to its end. Blanks and comments between words do not count. */
export class Scanner {
  private at = 0;

  constructor(private readonly text: string) {}

  /** The sign that comes next. */
  protected get next(): string | undefined {
    this.skip();
    return this.text[this.at];
  }

  protected quoted(): string {
    this.skip();
    const found = this.pattern(TEXT) ?? this.fail('expected a text in quotes');
    return found.slice(1, -1).replace(/\\(.)/g, (_, sign: string) => ({ n: '\n', t: '\t', r: '\r' })[sign] ?? sign);
  }

  protected word(): string {
    this.skip();
    return this.pattern(WORD) ?? this.fail('expected a name');
  }

  protected number(): string | null {
    this.skip();
    return this.pattern(NUMBER);
  }

  /** A part of a path. It stands directly behind its slash. */
  protected part(): string {
    return this.pattern(PART) ?? this.fail('expected a part of a path');
  }

  protected take(token: string): boolean {
    if (!this.ahead(token)) return false;
    this.at += token.length;
    return true;
  }

  /** The same for signs inside a path, where no blanks are allowed. */
  protected takeHere(signs: string): boolean {
    if (!this.text.startsWith(signs, this.at)) return false;
    this.at += signs.length;
    return true;
  }

  /** A word counts only as a whole, and "=" is not the start of "==". */
  protected ahead(token: string): boolean {
    this.skip();
    if (!this.text.startsWith(token, this.at)) return false;
    const next = this.text[this.at + token.length] ?? '';
    return /\w$/.test(token) ? !/\w/.test(next) : !(next === '=' && (token === '=' || token === '!'));
  }

  protected expect(token: string): void {
    if (!this.take(token)) this.fail(`expected "${token}"`);
  }

  protected line(): number {
    return this.text.slice(0, this.at).split('\n').length;
  }

  protected fail(message: string, line = this.line()): never {
    throw new Error(`line ${line}: ${message}`);
  }

  private skip(): void {
    this.pattern(BLANK);
  }

  private pattern(pattern: RegExp): string | null {
    pattern.lastIndex = this.at;
    const found = pattern.exec(this.text);
    if (!found) return null;
    this.at = pattern.lastIndex;
    return found[0];
  }
}
