import { uniqBy } from 'es-toolkit';

/** One address is one person, whatever its case. */
export function normalizeEmail(email: string): string {
  return email.trim().toLowerCase();
}

export function isSameEmail(first: string | undefined, second: string | undefined): boolean {
  return first !== undefined && second !== undefined && normalizeEmail(first) === normalizeEmail(second);
}

export function toEmailSet(people: readonly { email: string }[]): Set<string> {
  return new Set(people.map(({ email }) => normalizeEmail(email)));
}

/** The first record of each address. */
export function uniqueByEmail<Person extends { email: string }>(people: readonly Person[]): Person[] {
  return uniqBy(people, ({ email }) => normalizeEmail(email));
}
