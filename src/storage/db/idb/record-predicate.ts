/*
 * Turns a search pattern into a function that tells whether a record matches. Groups are resolved
 * recursively down to leaves, whose paths and search words are prepared while building; the
 * resulting tests keep no state between records. An absent member reads as null, and the kind of
 * leaf decides what that means.
 */
import { isObject, isString } from '@/foundation/guards';
import { isSearchGroup, type SearchLeaf, type SearchPattern } from '../search-pattern';
import { getSearchWords } from '../search-words';

type Test = (record: unknown) => boolean;

/**
 * Booleans count as 0 and 1, and absent members or lists never match. Two strings compare by
 * character code, so "10" is below "9", while a string and a number compare as numbers.
 */
function compares(member: unknown, operator: string, value: string | number): boolean {
  const comparable = typeof member === 'boolean' ? Number(member) : member;
  if (!isString(comparable) && typeof comparable !== 'number') return false;
  if (operator === '>=') return comparable >= value;
  if (operator === '<=') return comparable <= value;
  if (operator === '>') return comparable > value;
  return operator === '<' && comparable < value;
}

/** Reads a member by a path that may address list elements ("emails[0].value"); absent is null. */
function createMemberReader(path: string): (record: unknown) => unknown {
  // "emails[0].value" splits into "emails", "0", "" and "value"; the empty piece between "]" and
  // "." is dropped.
  const steps = path.split(/[.[\]]/).filter((step) => step !== '');
  return (record) => {
    let value = record;
    for (const step of steps) {
      if (!isObject(value)) return null;
      value = value[step];
    }
    return value ?? null;
  };
}

function normalize(value: unknown): string {
  if (value === null) return '';
  if (isString(value)) return value.toLowerCase();
  if (typeof value === 'number' || typeof value === 'boolean') return String(value);
  // Thrown for lists and objects too, so a single such member ends the scan with an error.
  throw new Error(`cannot normalize not string and not number and not boolean value - ${value}`);
}

function createLeafTest(leaf: SearchLeaf): Test {
  const getMember = createMemberReader(leaf.path);
  switch (leaf.type) {
    case 'LIKE': {
      const words = getSearchWords(leaf.like);
      return (record) => {
        const member = getMember(record);
        // One of the words is enough, and the member keeps its case, unlike in `NORM_LIKE`.
        return member !== null && words.some((word) => String(member).includes(word));
      };
    }
    case 'NORM_LIKE': {
      const words = getSearchWords(normalize(leaf.like));
      return (record) => {
        const member = normalize(getMember(record));
        return words.some((word) => member.includes(word));
      };
    }
    case 'FULL_LIKE':
      return (record) => {
        const member = getMember(record);
        return member !== null && String(member).includes(leaf.like);
      };
    case 'VALUE_IN': {
      // A listed null or undefined matches records that lack the member.
      const available = new Set<unknown>(leaf.available.map((value) => value ?? null));
      // With `not` set the result flips: a member in the set gives true !== true, which is false.
      return (record) => available.has(getMember(record)) !== Boolean(leaf.not);
    }
    case 'ARRAY_INCLUDES': {
      const getItem =
        leaf.itemPath === undefined ? (item: unknown) => item : createMemberReader(leaf.itemPath);
      return (record) => {
        const list = getMember(record);
        const isIncluded = Array.isArray(list) && list.some((item) => getItem(item) === leaf.value);
        // Something other than a list includes nothing, so it passes when `not` is set.
        return isIncluded !== Boolean(leaf.not);
      };
    }
    case 'COMPARE':
      return (record) => compares(getMember(record), leaf.operator, leaf.value);
    default:
      throw new Error(`unknown search pattern - ${JSON.stringify(leaf)}`);
  }
}

/** Reads the pattern once, so that a scan of thousands of records only compares. */
export function createRecordPredicate(pattern: SearchPattern): Test {
  if (!isSearchGroup(pattern)) return createLeafTest(pattern);
  const tests = pattern.patterns.map(createRecordPredicate);
  // An empty group matches all records, even an "OR", for which `some` would match none.
  if (pattern.type === 'AND' || tests.length === 0) return (record) => tests.every((test) => test(record));
  return (record) => tests.some((test) => test(record));
}
