import { isLooselyEqual } from '../comparison/loosely-equal';

type Keyed = Record<string, unknown>;

/** A plain object whose values are reached by paths: "a.b", "a[0]" and 'a["b"].c' all name one place. */
export class PathAccessor {
  static readonly version = '0.1.0';

  /** Puts the five operations onto any object; the paths then lead through that object's own fields. */
  static apply<T extends object>(target: T): T & PathAccessor {
    const { is, has, get, set, unset } = PathAccessor.prototype;
    return Object.assign(target, { is, has, get, set, unset });
  }

  constructor(record?: object) {
    if (record) this.set(record);
  }

  get(path: string, fallback?: unknown): unknown {
    let value: unknown = this;
    for (const key of parsePath(path)) {
      if (value === null || value === undefined) return fallback;
      value = (value as Keyed)[key];
    }
    return value === undefined ? fallback : value;
  }

  /** Every own key of a record is a path. */
  set(pathOrRecord: string | object, value?: unknown): this {
    if (typeof pathOrRecord === 'string') {
      writePath(this, parsePath(pathOrRecord), value);
    } else {
      for (const [path, entry] of Object.entries(pathOrRecord)) writePath(this, parsePath(path), entry);
    }
    return this;
  }

  unset(...paths: string[]): this {
    for (const path of paths) {
      const keys = parsePath(path);
      const lastKey = keys.pop();
      const owner = keys.reduce<unknown>((step, key) => (step as Keyed | null | undefined)?.[key], this);
      if (lastKey !== undefined && isObjectLike(owner)) Reflect.deleteProperty(owner, lastKey);
    }
    return this;
  }

  /** True when any of the terms holds: "path", "!path", "path:value" or "path:minimum:maximum". */
  is(query: string): boolean {
    return parseTerms(query).some(({ path, isNegated, bounds }) => {
      const value = this.get(path);
      return (bounds.length > 0 ? matchesBounds(value, bounds) : Boolean(value)) !== isNegated;
    });
  }

  /** Like `is`, but asks only whether there is a value. */
  has(query: string): boolean {
    return parseTerms(query).some(({ path, isNegated, bounds }) => {
      const isPresent = bounds.length > 0 || !isLooselyEqual(this.get(path), null);
      return isPresent !== isNegated;
    });
  }
}

interface Term {
  path: string;
  isNegated: boolean;
  /** One text to equal, or the least and the greatest value. */
  bounds: string[];
}

function parseTerms(query: string): Term[] {
  return query
    .split(/\s+/)
    .filter((term) => term !== '')
    .map((term) => {
      const isNegated = term.startsWith('!');
      const [path = '', ...bounds] = (isNegated ? term.slice(1) : term).split(':');
      return { path, isNegated, bounds };
    });
}

function matchesBounds(value: unknown, [first = '', second]: string[]): boolean {
  if (second === undefined) return isLooselyEqual(value, first);
  return Number(value) >= Number(first) && Number(value) <= Number(second);
}

function parsePath(path: string): string[] {
  const segments = path.matchAll(/\[\s*(["'])(.*?)\1\s*\]|([^.[\]]+)/g);
  return Array.from(segments, ([, , quoted, plain]) => quoted ?? plain ?? '').filter((key) => key !== '');
}

/** Opens the records on the way. */
export function writePath(target: object, keys: string[], value: unknown): void {
  // Such a path would change every object of the page.
  if (keys.includes('__proto__')) return;
  const lastKey = keys.pop();
  if (lastKey === undefined) return;
  let step = target as Keyed;
  for (const key of keys) {
    if (!isObjectLike(step[key])) step[key] = {};
    step = step[key] as Keyed;
  }
  step[lastKey] = value;
}

/** Functions do not count: by "constructor.prototype" a path would lead to what all objects share. */
function isObjectLike(value: unknown): value is object {
  return typeof value === 'object' && value !== null;
}
