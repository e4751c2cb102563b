import { fromTime, parseField, toTime } from './paths';
import { DatabaseError, type Fields, type FieldTransform, type Precondition, type StoredDocument, type Value, type Write } from './types';
import { checkFields, keyOf, toDouble, valueAt, withValue, withValues } from './values';

/** As many as a hosted database takes. */
const MOST_TRANSFORMS = 500;

/** The document's fields after a write, and what its transforms answer. */
export function applyWrite(write: Write, before: Fields | undefined, version: number): { after: Fields | null; answers: Value[] } {
  if (write.delete) return { after: null, answers: [] };
  const given = write.update?.fields ?? {};
  let after = given;
  if (write.updateMask) {
    const changes = (write.updateMask.fieldPaths ?? []).map(parseField).map((field) => [field, valueAt(given, field)] as const);
    after = withValues(before ?? {}, changes);
  }
  const answers: Value[] = [];
  if ((write.updateTransforms?.length ?? 0) > MOST_TRANSFORMS)
    throw new DatabaseError('INVALID_ARGUMENT', `A write has at most ${MOST_TRANSFORMS} transforms.`);
  for (const transform of write.updateTransforms ?? []) {
    const field = parseField(transform.fieldPath);
    const { value, answer } = applyTransform(transform, valueAt(after, field), version);
    after = withValue(after, field, value);
    answers.push(answer ?? value);
  }
  return { after, answers };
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
