import type { FormItem } from '../records/form-item';
import { same } from './same';

/** Answers by the id of their question, with what was read before answering. */
export type TypedAnswers = Record<string, Pick<FormItem, 'type' | 'value' | 'reviewedSatisfied'>>;

/** What the questions hold now, or only what differs from an earlier moment. Questions from before there were ids are left out. */
export function answersOf(items: readonly FormItem[], before: TypedAnswers = {}): TypedAnswers {
  const answers: TypedAnswers = {};
  for (const { id, type, value, reviewedSatisfied } of items) if (id) answers[id] = { type, value, reviewedSatisfied };
  return structuredClone(Object.fromEntries(Object.entries(answers).filter(([id, answer]) => !same(answer, before[id]))));
}

/** Brings answers back, as far as staff have left their questions as they were: a text fits into a shorter or longer field as well. */
export function answerAgain(items: readonly FormItem[], answers: TypedAnswers): void {
  for (const item of items) {
    const answer = answers[item.id ?? ''];
    if (answer && kindOf(answer) === kindOf(item)) Object.assign(item, structuredClone(answer), { type: item.type });
  }
}

const kindOf = ({ type }: Pick<FormItem, 'type'>) => (type === 'text_area' ? 'input_text' : type);
