import { Scanner } from './scanner';
import {
  calculate,
  compare,
  equal,
  Fault,
  holds,
  member,
  METHODS,
  Path,
  truth,
  TYPES,
  typeOf,
  Unknown,
  type RuleMap,
  type RuleValue,
} from './values';

export type Service = 'cloud.firestore' | 'firebase.storage';

const KINDS = { read: ['get', 'list'], write: ['create', 'update', 'delete'] } as const;
const OPERATIONS = [...KINDS.read, ...KINDS.write] as const;
export type Operation = (typeof OPERATIONS)[number];

/** One request while it is judged. */
export interface Trial {
  request: RuleMap;
  resource: RuleMap | null;
  /** Another document, as it is stored or, `after`, as the whole batch leaves it. */
  lookUp(path: Path, after: boolean): RuleMap | null;
  /** Called for each expression: a request may take only so many. */
  step(): void;
}

/** `names` holds the values of everything that has a name where the expression stands: parts of the path, arguments, `let`. */
type Expression = (trial: Trial, names: readonly RuleValue[]) => RuleValue;

/** A part of a path: its text, or the name that takes one part or, `deep`, any number of them. */
export type Part = string | { name: string; deep: boolean };

export interface Rule {
  line: number;
  path: readonly Part[];
  allows: Expression;
}

const MOST_PARAMETERS = 7;

export type Rules = Record<Operation, readonly Rule[]>;

interface RuleFunction {
  parameters: number;
  /** How many names of the `match` around it the function sees. */
  sees: number;
  run: Expression;
  calls: RuleFunction[];
}

/** A `match` block: the names that hold in it and the functions declared in it. */
interface Scope {
  names: string[];
  functions: Map<string, RuleFunction>;
  around: Scope | null;
}

/** The fields that a request is known to have, so that a slip in one is found when the file is read. */
interface Shape {
  [name: string]: Shape | null;
}

const SHAPES: Record<Service, Shape> = (() => {
  const auth = { uid: null, token: null };
  const record = { data: null, id: null };
  const file = { name: null, size: null, contentType: null };
  const request = { auth, time: null, method: null };
  return {
    'cloud.firestore': { request: { ...request, resource: record }, resource: record },
    'firebase.storage': { request: { ...request, resource: file }, resource: file },
  };
})();

const LOOK_UPS: Record<Service, readonly string[]> = {
  'cloud.firestore': ['get', 'exists', 'getAfter', 'existsAfter'],
  'firebase.storage': ['firestore.get', 'firestore.exists'],
};

/** From the loosest to the tightest. A longer operator stands before the one it begins with. */
const OPERATORS = [['||'], ['&&'], ['==', '!='], ['in', 'is'], ['<=', '>=', '<', '>'], ['+', '-'], ['*', '/', '%']] as const;
type Operator = (typeof OPERATORS)[number][number];

/** Reads a rules file once into functions, so that judging a request is only a few calls. Any error names its line. */
export function readRules(text: string, service: Service): Rules {
  return new Reader(text, service).file();
}

class Reader extends Scanner {
  private readonly rules: Record<Operation, Rule[]> = { get: [], list: [], create: [], update: [], delete: [] };
  /** Functions may stand below their callers, so calls are joined to them at the end. */
  private readonly joins: (() => void)[] = [];
  private caller: RuleFunction | null = null;

  constructor(
    text: string,
    private readonly service: Service,
  ) {
    super(text);
  }

  file(): Rules {
    this.expect('rules_version');
    this.expect('=');
    if (this.quoted() !== '2') this.fail("only rules_version = '2' is read");
    this.expect(';');
    this.expect('service');
    if (!this.take(this.service)) this.fail(`expected the service ${this.service}`);
    this.block([], { names: [], functions: new Map(), around: null });
    if (this.next !== undefined) this.fail('nothing may follow the service');
    for (const join of this.joins) join();
    return this.rules;
  }

  private block(path: readonly Part[], scope: Scope) {
    this.expect('{');
    while (!this.take('}')) {
      if (this.take('match')) this.match(path, scope);
      else if (this.take('allow')) this.allow(path, scope);
      else if (this.take('function')) this.function(scope);
      else this.fail('expected "match", "allow", "function" or "}"');
    }
  }

  private match(path: readonly Part[], around: Scope) {
    const inner: Part[] = [];
    if (this.next !== '/') this.fail('expected a path');
    while (this.takeHere('/')) {
      if (!this.takeHere('{')) inner.push(this.part());
      else {
        const name = this.word();
        inner.push({ name, deep: this.take('=**') });
        this.expect('}');
      }
    }
    const whole = [...path, ...inner];
    const names = whole.flatMap((part) => (typeof part === 'string' ? [] : [part]));
    if (names.filter((part) => part.deep).length > 1) this.fail('a path can hold only one {name=**}');
    this.block(whole, { names: names.map((part) => part.name), functions: new Map(), around });
  }

  private allow(path: readonly Part[], scope: Scope) {
    const line = this.line();
    const operations: Operation[] = [];
    do {
      const word = this.word();
      if (word === 'read' || word === 'write') operations.push(...KINDS[word]);
      else operations.push(OPERATIONS.find((operation) => operation === word) ?? this.fail(`unknown operation "${word}"`));
    } while (this.take(','));
    this.expect(':');
    this.expect('if');
    const allows = this.expression(scope);
    this.expect(';');
    for (const operation of operations) this.rules[operation].push({ line, path, allows });
  }

  private function(around: Scope) {
    const name = this.word();
    if (around.functions.has(name)) this.fail(`the function "${name}" is there twice`);
    const scope: Scope = { names: [...around.names], functions: new Map(), around };
    this.expect('(');
    while (!this.take(')')) {
      scope.names.push(this.word());
      if (!this.take(',') && !this.ahead(')')) this.fail('expected "," or ")"');
    }
    const parameters = scope.names.length - around.names.length;
    if (parameters > MOST_PARAMETERS) this.fail(`a function takes at most ${MOST_PARAMETERS} values`);
    const made: RuleFunction = {
      parameters,
      sees: around.names.length,
      run: () => null,
      calls: [],
    };
    around.functions.set(name, made);
    this.caller = made;
    const steps: Expression[] = [];
    this.expect('{');
    while (this.take('let')) {
      const variable = this.word();
      this.expect('=');
      steps.push(this.expression(scope));
      this.expect(';');
      scope.names.push(variable);
    }
    this.expect('return');
    const answer = this.expression(scope);
    this.expect(';');
    this.expect('}');
    this.caller = null;
    made.run = !steps.length
      ? answer
      : (trial, names) => {
          const known = [...names];
          for (const step of steps) known.push(step(trial, known));
          return answer(trial, known);
        };
  }

  private expression(scope: Scope): Expression {
    const condition = this.binary(0, scope);
    if (!this.take('?')) return condition;
    const yes = this.expression(scope);
    this.expect(':');
    const no = this.expression(scope);
    return counted((trial, names) => (truth(condition(trial, names)) ? yes(trial, names) : no(trial, names)));
  }

  private binary(level: number, scope: Scope): Expression {
    if (level === OPERATORS.length) return this.unary(scope);
    let left = this.binary(level + 1, scope);
    for (;;) {
      const operator = OPERATORS[level].find((one) => this.take(one));
      if (!operator) return left;
      left = counted(operator === 'is' ? this.typeTest(left) : combine(operator, left, this.binary(level + 1, scope)));
    }
  }

  private typeTest(value: Expression): Expression {
    const name = this.word();
    if (!Object.hasOwn(TYPES, name)) this.fail(`unknown type "${name}"`);
    const test = TYPES[name];
    return (trial, names) => test(value(trial, names));
  }

  private unary(scope: Scope): Expression {
    if (this.take('!')) {
      const value = this.unary(scope);
      return counted((trial, names) => !truth(value(trial, names)));
    }
    if (this.take('-')) {
      const value = this.unary(scope);
      return counted((trial, names) => calculate('-', 0n, value(trial, names)));
    }
    return this.value(scope);
  }

  /** A value with everything that follows it: `.name`, `['name']`, `.method(…)`. */
  private value(scope: Scope): Expression {
    let [value, shape] = this.start(scope);
    for (;;) {
      const target = counted(value);
      if (this.take('[')) {
        const place = this.expression(scope);
        this.expect(']');
        value = (trial, names) => member(target(trial, names), place(trial, names));
        shape = null;
      } else if (this.take('.')) {
        const name = this.word();
        if (this.take('(')) {
          value = this.method(target, name, this.list(')', scope));
          shape = null;
        } else {
          if (shape && !Object.hasOwn(shape, name)) this.fail(`unknown name "${name}"`);
          value = (trial, names) => member(target(trial, names), name);
          shape = shape && shape[name];
        }
      } else return target;
    }
  }

  private start(scope: Scope): [Expression, Shape | null] {
    if (this.next === '/') return [this.path(scope), null];
    if (this.take('(')) {
      const inner = this.expression(scope);
      this.expect(')');
      return [inner, null];
    }
    if (this.take('[')) {
      const entries = this.list(']', scope);
      return [(trial, names) => entries.map((entry) => entry(trial, names)), null];
    }
    const number = this.number();
    if (number !== null) return [constant(number.includes('.') ? Number(number) : BigInt(number)), null];
    if (this.next === "'" || this.next === '"') return [constant(this.quoted()), null];
    return this.named(scope);
  }

  private named(scope: Scope): [Expression, Shape | null] {
    const shapes = SHAPES[this.service];
    let name = this.word();
    if (name === 'true' || name === 'false') return [constant(name === 'true'), null];
    if (name === 'null') return [constant(null), null];
    if (name === 'firestore' && this.take('.')) name += '.' + this.word();
    if (this.take('(')) return this.call(name, this.list(')', scope), scope);
    const place = scope.names.lastIndexOf(name);
    if (place >= 0) return [(_, names) => known(names[place]), null];
    if (name === 'request') return [(trial) => trial.request, shapes['request']];
    if (name === 'resource') return [(trial) => trial.resource, shapes['resource']];
    return this.fail(`unknown name "${name}"`);
  }

  private call(name: string, values: Expression[], scope: Scope): [Expression, Shape | null] {
    if (LOOK_UPS[this.service].includes(name)) {
      if (values.length !== 1) this.fail(`"${name}" takes one path`);
      const [path] = values;
      const after = name.endsWith('After');
      const find: Expression = (trial, names) => {
        const place = path(trial, names);
        if (!(place instanceof Path)) throw new Fault(`${typeOf(place)} stands where a path is needed`);
        return trial.lookUp(place, after);
      };
      if (/exists/.test(name)) return [(trial, names) => find(trial, names) !== null, null];
      const get: Expression = (trial, names) => {
        const found = find(trial, names);
        if (!found) throw new Fault('the document that is looked up does not exist');
        return found;
      };
      return [get, SHAPES['cloud.firestore']['resource']];
    }
    const { caller } = this;
    const line = this.line();
    let target: RuleFunction;
    this.joins.push(() => {
      let place: Scope | null = scope;
      while (place && !place.functions.has(name)) place = place.around;
      target = place?.functions.get(name) ?? this.fail(`unknown function "${name}"`, line);
      if (target.parameters !== values.length) this.fail(`"${name}" takes ${target.parameters} values, not ${values.length}`, line);
      caller?.calls.push(target);
      if (caller && reaches(target, caller)) this.fail(`"${name}" calls itself`, line);
    });
    return [(trial, names) => target.run(trial, [...names.slice(0, target.sees), ...values.map((value) => value(trial, names))]), null];
  }

  private method(target: Expression, name: string, values: Expression[]): Expression {
    if (!Object.hasOwn(METHODS, name)) this.fail(`unknown function "${name}"`);
    const method = METHODS[name];
    if (method.takes !== values.length) this.fail(`"${name}" takes ${method.takes} values, not ${values.length}`);
    const [value] = values;
    if (method.takes === 0) return (trial, names) => method.call(target(trial, names));
    if (method.takes === 1) return (trial, names) => method.call(target(trial, names), value(trial, names));
    return (trial, names) => method.call(target(trial, names), ...values.map((one) => one(trial, names)));
  }

  /** `/databases/$(database)/documents/users/$(uid)` */
  private path(scope: Scope): Expression {
    const parts: (string | Expression)[] = [];
    while (this.takeHere('/')) {
      if (this.takeHere('$(')) {
        parts.push(this.expression(scope));
        this.expect(')');
      } else parts.push(this.part());
    }
    return (trial, names) => new Path(parts.map((part) => (typeof part === 'string' ? part : pathPart(part(trial, names)))).join('/'));
  }

  private list(end: string, scope: Scope): Expression[] {
    const entries: Expression[] = [];
    while (!this.take(end)) {
      entries.push(this.expression(scope));
      if (!this.take(',') && !this.ahead(end)) this.fail(`expected "," or "${end}"`);
    }
    return entries;
  }
}

const constant =
  (value: RuleValue): Expression =>
  () =>
    value;

const counted =
  (expression: Expression): Expression =>
  (trial, names) => {
    trial.step();
    return expression(trial, names);
  };

function combine(operator: Exclude<Operator, 'is'>, left: Expression, right: Expression): Expression {
  switch (operator) {
    case '||':
      return decide(true, left, right);
    case '&&':
      return decide(false, left, right);
    case '==':
      return (trial, names) => equal(left(trial, names), right(trial, names));
    case '!=':
      return (trial, names) => !equal(left(trial, names), right(trial, names));
    case 'in':
      return (trial, names) => holds(right(trial, names), left(trial, names));
    case '<':
      return (trial, names) => compare(left(trial, names), right(trial, names)) < 0;
    case '<=':
      return (trial, names) => compare(left(trial, names), right(trial, names)) <= 0;
    case '>':
      return (trial, names) => compare(left(trial, names), right(trial, names)) > 0;
    case '>=':
      return (trial, names) => compare(left(trial, names), right(trial, names)) >= 0;
    default:
      return (trial, names) => calculate(operator, left(trial, names), right(trial, names));
  }
}

/** One side that decides is enough, also when the other cannot be answered. */
function decide(wanted: boolean, left: Expression, right: Expression): Expression {
  const other = counted(right);
  return (trial, names) => {
    let fault: unknown;
    try {
      if (truth(left(trial, names)) === wanted) return wanted;
    } catch (error) {
      fault = error;
    }
    if (truth(other(trial, names)) === wanted) return wanted;
    if (fault) throw fault;
    return !wanted;
  };
}

function reaches(from: RuleFunction, wanted: RuleFunction, seen = new Set<RuleFunction>()): boolean {
  if (from === wanted) return true;
  if (seen.has(from)) return false;
  seen.add(from);
  return from.calls.some((next) => reaches(next, wanted, seen));
}

function known(value: RuleValue): RuleValue {
  if (value instanceof Unknown) throw new Fault(`a list cannot know "${value.name}"`);
  return value;
}

/** A part from outside must stay one part, or it would lead to another document. */
function pathPart(value: RuleValue): string {
  if (typeof value !== 'string' || value === '' || value.includes('/'))
    throw new Fault('a part of a path is empty, no text or holds a slash');
  return value;
}
