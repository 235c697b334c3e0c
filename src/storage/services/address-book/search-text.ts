import { isString } from '@/foundation/guards';

/** Only the first run of blanks becomes one: stored names have this form, and are looked for in it. */
export function normalizeSearchText(value: unknown): string {
  return isString(value) ? value.toLowerCase().trim().replace(/\s+/, ' ') : '';
}

/** The form in which names are stored; whatever is compared with one has to have it too. */
export function normalizeName(value: unknown): string {
  return normalizeSearchText(value).replace(/\./g, '~');
}
