import { formatField, fromTime, parseField, toTime } from './paths';
import { DatabaseError, type Fields, type FieldTransform, type Precondition, type StoredDocument, type Value, type Write } from './types';
import { checkFields, Draft, keyOf, toDouble, valueAt } from './values';

/** A hosted database takes as many. */
const MOST_TRANSFORMS = 500;
/** No document of the app has a tenth of it. */
const MOST_NAMES = 20_000;

/** The document's fields after a write, and what its transforms answer. */
export function applyWrite(write: Write, before: StoredDocument | undefined, version: number): { after: Fields | null; answers: Value[] } {
  if (write.delete) return { after: null, answers: [] };
  const given = write.update?.fields ?? {};
  const { updateMask: mask, updateTransforms: transforms = [] } = write;
  if (!mask && !transforms.length) return { after: given, answers: [] };
  const names = mask?.fieldPaths ?? [];
  if (names.length > MOST_NAMES || transforms.length > MOST_TRANSFORMS)
    throw new DatabaseError('INVALID_ARGUMENT', `A write names at most ${MOST_NAMES} fields, and transforms ${MOST_TRANSFORMS} of them.`);

  const draft = new Draft(mask ? before?.fields : given);
  for (const field of names.map(parseField)) draft.set(field, valueAt(given, field));
  const answers: Value[] = [];
  const transformed = new Set<string>();
  for (const transform of transforms) {
    const field = parseField(transform.fieldPath);
    const name = formatField(field);
    // The SDK names each field once. A long list that is gone through again and again would keep everybody waiting.
    if (!transform.increment && transformed.has(name)) throw new DatabaseError('INVALID_ARGUMENT', `"${name}" is transformed twice.`);
    transformed.add(name);
    const { value, answer } = applyTransform(transform, valueAt(draft.fields, field), version);
    draft.set(field, value);
    answers.push(answer ?? value);
  }
  return { after: draft.fields, answers };
}

function applyTransform(transform: FieldTransform, held: Value | undefined, version: number): { value: Value; answer?: Value } {
  if (transform.setToServerValue === 'REQUEST_TIME') return { value: { timestampValue: toTime(version - (version % 1000)) } };
  if (transform.increment) {
    checkFields({ by: transform.increment });
    return { value: add(held, transform.increment) };
  }

  const list = (held && 'arrayValue' in held && held.arrayValue.values) || [];
  const { appendMissingElements: added, removeAllFromArray: removed } = transform;
  if (!added && !removed) throw new DatabaseError('INVALID_ARGUMENT', 'A transform of the write is unknown.');
  const keys = new Set((removed?.values ?? (added ? list : [])).map(keyOf));
  const values = removed ? list.filter((item) => !keys.has(keyOf(item))) : [...list];
  for (const value of added?.values ?? []) {
    const key = keyOf(value);
    if (!keys.has(key)) values.push(value);
    keys.add(key);
  }
  return { value: { arrayValue: { values } }, answer: { nullValue: null } };
}

/** Whole numbers stay whole; anything that is no number counts as 0. */
function add(held: Value | undefined, by: Value): Value {
  const integer = (value: Value) => ('integerValue' in value ? BigInt(value.integerValue) : undefined);
  const number = (value: Value) => Number('doubleValue' in value ? value.doubleValue : (integer(value) ?? NaN));
  if (!('integerValue' in by || 'doubleValue' in by)) throw new DatabaseError('INVALID_ARGUMENT', 'Only numbers can be added.');
  if (!held || !('integerValue' in held || 'doubleValue' in held)) return by;
  const [a, b] = [integer(held), integer(by)];
  return a !== undefined && b !== undefined ? { integerValue: String(a + b) } : toDouble(number(held) + number(by));
}

/** A condition that does not hold: the SDK tries transactions again on each of these answers. */
export function checkPrecondition(condition: Precondition | undefined, path: string, before: StoredDocument | undefined): void {
  if (condition?.exists === true && !before) throw new DatabaseError('NOT_FOUND', `No document to update: ${path}`);
  if (condition?.exists === false && before) throw new DatabaseError('ALREADY_EXISTS', `Document already exists: ${path}`);
  if (condition?.updateTime && before?.updated !== fromTime(condition.updateTime)) {
    throw new DatabaseError('ABORTED', `Document changed meanwhile: ${path}`);
  }
}
