import { isString } from '@/foundation/guards';
import {
  cleanValue,
  createPropCleaner,
  defaultLogCleaners,
  type ValueCleaner,
} from '@/foundation/log-cleaners';

const secretCleaners: readonly ValueCleaner[] = [...defaultLogCleaners, createPropCleaner('session', true)];

/** Batches and answers travel as JSON text, where the cleaners would not find the names. */
const jsonTextCleaner: ValueCleaner = (value) => {
  if (!isString(value) || !/^\s*[[{]/.test(value)) return value;
  try {
    return JSON.stringify(cleanValue(JSON.parse(value), secretCleaners));
  } catch {
    return value;
  }
};

const requestLogCleaners: readonly ValueCleaner[] = [jsonTextCleaner, ...secretCleaners];

/** Entries live as long as the page and can be handed out: tokens, sessions and addresses stay out of them. */
export function filterArguments(args: unknown): unknown {
  return cleanValue(args, requestLogCleaners);
}
