/** A card as people type it: digits with or without blanks, the year in two or four digits. */
export interface TypedCard {
  number: string;
  month: string;
  year: string;
  cvc: string;
}

export interface CardProblem {
  message: string;
  /** Nothing is wrong yet, there is more to type. */
  unfinished: boolean;
}

export const digits = (text: string): string => text.replace(/\D/g, '');

export function cardBrand(number: string): string {
  if (/^4/.test(number)) return 'Visa';
  if (/^(5[1-5]|2[2-7])/.test(number)) return 'Mastercard';
  return /^3[47]/.test(number) ? 'American Express' : 'Unknown';
}

/** Number and code of a card are shorter with one brand and longer with the other. */
export const cardLengths = (number: string): { number: number; cvc: number } =>
  cardBrand(number) === 'American Express' ? { number: 15, cvc: 4 } : { number: 16, cvc: 3 };

export const fullYear = (year: string): number => Number(digits(year)) + (digits(year).length === 2 ? 2000 : 0);

/** A card is good until its month has ended in the last place on Earth. */
export const isExpired = (month: number, year: number, now: Date): boolean => now.getTime() >= Date.UTC(year, month, 1, 12);

/** The last digit of a card number is made from the others, so that a slip is noticed. */
function isNumberValid(number: string): boolean {
  const sum = [...number].reverse().reduce((total, digit, place) => {
    const value = Number(digit) * (place % 2 ? 2 : 1);
    return total + (value > 9 ? value - 9 : value);
  }, 0);
  return sum % 10 === 0;
}

/** What keeps a card from being accepted, in the order of the fields. */
export function cardProblems(card: TypedCard, now: Date): CardProblem[] {
  const [number, month, cvc] = [digits(card.number), Number(digits(card.month)), digits(card.cvc)];
  const lengths = cardLengths(number);
  const unfinished = (what: string) => ({ message: `Your card's ${what} is incomplete.`, unfinished: true });
  const problems: CardProblem[] = [];

  if (number.length < lengths.number) problems.push(unfinished('number'));
  else if (number.length > lengths.number || !isNumberValid(number))
    problems.push({ message: "Your card's number is invalid.", unfinished: false });

  if (!month || ![2, 4].includes(digits(card.year).length)) problems.push(unfinished('expiration date'));
  else if (month > 12) problems.push({ message: "Your card's expiration date is invalid.", unfinished: false });
  else if (isExpired(month, fullYear(card.year), now))
    problems.push({ message: "Your card's expiration date is in the past.", unfinished: false });

  if (cvc.length < lengths.cvc) problems.push(unfinished('security code'));
  return problems;
}
