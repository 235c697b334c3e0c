import type { Account } from '../world/account';

/** Everybody who has an account here. */
export interface People {
  findAccount(email: string): Promise<Account | undefined>;
  /** Changes of this work are known to everybody whom they concern. */
  quietly<T>(work: () => Promise<T>): Promise<T>;
}

/** The accounts of all but one of them, as far as they have any. */
export async function findOthers(
  people: People,
  emails: readonly string[],
  self: Account,
): Promise<Account[]> {
  const accounts = await Promise.all(emails.map((email) => people.findAccount(email)));
  return [...new Set(accounts)].flatMap((account) => (account && account !== self ? [account] : []));
}
