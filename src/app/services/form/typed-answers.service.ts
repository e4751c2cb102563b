import { Injectable } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { answerAgain, answersOf, type TypedAnswers } from '../../../rules/typed-answers';
import { DeviceMap } from '../device/device-map';

/**
 * What people have typed into forms and not sent, since pages close and phones end apps that nobody looks at. What a visitor has typed ends with
 * the app, and goes to whoever signs in until then.
 */
@Injectable({ providedIn: 'root' })
export class TypedAnswersService {
  private readonly users = new DeviceMap<TypedAnswers>('typedAnswers');
  private readonly visitors = new Map<string, TypedAnswers>();

  keep(form: string, uid: string | null, answers: TypedAnswers): void {
    this.visitors.delete(form);
    const [kept, key] = uid ? [this.users, `${uid}/${form}`] : [this.visitors, form];
    if (Object.keys(answers).length) kept.set(key, answers);
    else kept.delete(key);
  }

  of(form: string, uid: string | null): TypedAnswers {
    return { ...this.users.get(`${uid}/${form}`), ...this.visitors.get(form) };
  }
}

/** The answers of one form on screen, and which of them were typed there. */
export class Typing {
  /** The answers as nobody has touched them. */
  private untouched: TypedAnswers = {};
  private kept = false;

  constructor(
    private readonly service: TypedAnswersService,
    private readonly form: string,
    public uid: string | null,
    private readonly items: () => readonly FormItem[],
  ) {
    this.settle();
  }

  private get typed(): TypedAnswers {
    return answersOf(this.items(), this.untouched);
  }

  get begun(): boolean {
    return Object.keys(this.typed).length > 0;
  }

  /** What stands there now is stored elsewhere, or nothing at all. */
  settle(): void {
    this.untouched = answersOf(this.items());
  }

  /** All of it is stored now. */
  end(): void {
    this.settle();
    this.keep();
  }

  /** Brings in answers from elsewhere, around what was typed here. */
  receive(news: () => void): void {
    const { typed } = this;
    news();
    this.settle();
    answerAgain(this.items(), typed);
  }

  /** Brings back what was typed before, unless somebody has begun anew. Says whether there was something. */
  resume(): boolean {
    const before = this.service.of(this.form, this.uid);
    this.kept = Object.keys(before).length > 0;
    if (!this.kept || this.begun) return false;
    answerAgain(this.items(), before);
    return true;
  }

  keep(): void {
    if (this.begun || this.kept) this.service.keep(this.form, this.uid, this.typed);
    this.kept = this.begun;
  }
}
