import { inject, Injectable } from '@angular/core';

import type { FormItem } from '../../../records/form-item';
import { answerAgain, answersOf, type TypedAnswers } from '../../../rules/typed-answers';
import { DeviceMap } from '../device/device-map';
import { SignInService } from '../firebase/sign-in.service';

/**
 * What people have typed into forms and not sent, since pages close and phones end apps that nobody looks at. Only for the user who is signed in
 * it outlasts the app on this device. What a visitor has typed goes to whoever signs in next.
 */
@Injectable({ providedIn: 'root' })
export class TypedAnswersService {
  private readonly device = new DeviceMap<TypedAnswers>('typedAnswers');
  private readonly memory = new Map<string, TypedAnswers>();
  private present: string | null = null;

  constructor() {
    inject(SignInService).account.subscribe((account) => {
      this.present = account?.uid ?? null;
      for (const [key, answers] of this.device.all()) if (!key.startsWith(`${this.present}/`)) this.leave(key, answers);
    });
  }

  /** Whoever signs out leaves nothing about himself on the device. */
  private leave(key: string, answers: TypedAnswers): void {
    this.device.delete(key);
    this.memory.set(key, answers);
  }

  keep(form: string, uid: string | null, answers: TypedAnswers): void {
    const key = `${uid}/${form}`;
    for (const old of [key, `null/${form}`]) this.memory.delete(old);
    this.device.delete(key);
    if (Object.keys(answers).length) (uid && uid === this.present ? this.device : this.memory).set(key, answers);
  }

  of(form: string, uid: string | null): TypedAnswers {
    const key = `${uid}/${form}`;
    return { ...this.device.get(key), ...this.memory.get(key), ...this.memory.get(`null/${form}`) };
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
