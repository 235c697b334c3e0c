/*
 * Keeps wrapped links as one JSON list per user in the key-value storage. Reading drops broken and
 * expired entries, and storing reads first, so the list is pruned at each write. Storage errors
 * are reported here and do not reach the caller.
 */
import { getCurrentUserEmail } from '@/client/user';
import { hasKeys, isArray, isNumber, isString } from '@/foundation/guards';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { safeJsonParse } from '@/foundation/plain-data';
import { getKeyValueStorage } from '@/storage/key-value';

export interface WrappedLink {
  original: string;
  clickerLink: string;
  /** In milliseconds since the epoch. */
  expires: number;
}

export function reportLinksFailure(error: unknown): void {
  coreLoggerDispatchAPIError('clckr_lnks', error);
}

/**
 * A link that expires at this very millisecond is already dead.
 */
export function isAlive({ expires }: WrappedLink): boolean {
  return expires > Date.now();
}

/** Without the expired ones; nothing when the storage fails. */
export async function readWrappedLinks(): Promise<WrappedLink[] | undefined> {
  try {
    const storage = await getKeyValueStorage();
    // A missing entry or unreadable JSON gives an empty list, unlike a failed storage, which gives
    // undefined.
    const stored = safeJsonParse((await storage.getItemOrThrow(getKey())) ?? '[]', []);
    return isArray(stored) ? stored.filter(isWrappedLink).filter(isAlive) : [];
  } catch (error) {
    reportLinksFailure(error);
    return undefined;
  }
}

export async function storeWrappedLinks(answered: readonly WrappedLink[]): Promise<void> {
  const surviving = await readWrappedLinks();
  // The read has failed and been reported already; writing now could replace a list that was
  // merely not readable.
  if (!surviving) return;
  try {
    const storage = await getKeyValueStorage();
    await storage.setItem(getKey(), JSON.stringify([...surviving, ...answered]));
  } catch (error) {
    reportLinksFailure(error);
  }
}

/**
 * The email in the key keeps the lists of two users on one device apart.
 */
function getKey(): string {
  return `${getCurrentUserEmail()}__clicker_links`;
}

/**
 * Stored text can have any shape, so entries are checked before isAlive reads their expiry.
 */
function isWrappedLink(value: unknown): value is WrappedLink {
  return (
    hasKeys(value, 'original', 'clickerLink', 'expires') &&
    isString(value.original) &&
    isString(value.clickerLink) &&
    isNumber(value.expires)
  );
}
