import { isFunction, isObject, isString } from '@/foundation/guards';
import type { ErrorInfo, ErrorRule } from './error-info';
import { compileExpression, evaluateExpression } from './rule-expression';
import { Tag } from './tag';

/** Calls the function; a failure is reported under the key, once, and gives nothing. */
export type Guard = <A extends unknown[], R>(
  key: string,
  work: (...args: A) => R,
  ...args: A
) => R | undefined;

export interface RuleRegistry {
  get: () => Record<string, ErrorRule>;
  set: (rules: 'clear' | Record<string, ErrorRule | string>) => void;
  update: (name: string, fields: ErrorRule) => void;
  /** The rules of these names are tried before the others. */
  priority: (names?: string[]) => string[];
  /** The rules of these names are tried first of all. */
  basePriority: (names?: string[]) => string[];
  match: (info: ErrorInfo) => ErrorRule | undefined;
}

function isMatching({ test }: ErrorRule, info: ErrorInfo): boolean {
  if (isString(test)) return evaluateExpression(compileExpression(test), info);
  if (isFunction(test)) return Boolean(test(info));
  if (!isObject(test)) return test === true;
  const fields: Record<string, unknown> = { ...info };
  return Object.entries(test).every(
    ([field, pattern]) => !(pattern instanceof RegExp) || String(fields[field] ?? '').search(pattern) >= 0,
  );
}

/** Sorts errors: the first rule that matches holds. */
export function createRuleRegistry(guard: Guard): RuleRegistry {
  let rules: Record<string, ErrorRule> = Object.create(null);
  let priority: string[] = [];
  let basePriority: string[] = [];
  let order: string[] | undefined;

  const findMatch = (info: ErrorInfo) => {
    order ??= [...new Set([...basePriority, ...priority, ...Object.keys(rules)])];
    for (const name of order) {
      const rule = rules[name];
      if (rule && guard(`MCL:matchrule:${name}`, isMatching, rule, info)) return rule;
    }
    return undefined;
  };

  const registry: RuleRegistry = {
    get: () => rules,
    set(changes) {
      order = undefined;
      if (changes === 'clear') {
        rules = Object.create(null);
        return;
      }
      for (const [name, rule] of Object.entries(changes)) {
        registry.update(name, isString(rule) ? { test: rule } : rule);
      }
    },
    update(name, fields) {
      // First, so that a broken expression changes nothing.
      if (isString(fields.test)) compileExpression(fields.test);
      order = undefined;
      const rule = Object.assign(rules[name] ?? { test: false }, fields, { category: name });
      rule.tag ||= Tag.Unknown;
      rules[name] = rule;
    },
    priority(names) {
      if (names) {
        order = undefined;
        priority = names;
      }
      return priority;
    },
    basePriority(names) {
      if (names) {
        order = undefined;
        basePriority = names;
      }
      return basePriority;
    },
    match: (info) => guard('MCL:match', findMatch, info),
  };
  return registry;
}
