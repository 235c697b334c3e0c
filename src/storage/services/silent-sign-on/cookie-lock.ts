import { randomInt } from 'es-toolkit';
import { sleep } from '@/foundation/async';
import { tryOr } from '@/foundation/functions';
import { randomId } from '@/foundation/ids';

const ACT_LOCK_COOKIE = 'act_lock';
const ACT_LOCK_TTL_MS = 10_000;

/** The holder's id, a colon, and when the lock lapses. Empty when there is none. */
function readLock(): string {
  const prefix = `${ACT_LOCK_COOKIE}=`;
  const cookies = tryOr(() => document.cookie, '').split('; ');
  return cookies.find((cookie) => cookie.startsWith(prefix))?.slice(prefix.length) ?? '';
}

function writeLock(value: string, maxAgeSeconds: number): void {
  const domain = location.hostname.split('.').slice(-2).join('.');
  const cookie = `${ACT_LOCK_COOKIE}=${value}; Domain=${domain}; Path=/; SameSite=Lax; Max-Age=${maxAgeSeconds}`;
  tryOr(() => Reflect.set(document, 'cookie', cookie), false);
}

function isFree(): boolean {
  const expiresAt = Number(readLock().split(':')[1]);
  return !(expiresAt > 0) || Date.now() > expiresAt;
}

function isHeldBy(id: string): boolean {
  return readLock().startsWith(`${id}:`);
}

/** Where the browser refuses the cookie nobody can hold the lock: then it ends without it, after one lifetime. */
async function acquire(id: string): Promise<void> {
  let lastSeenAt = Date.now();
  while (Date.now() - lastSeenAt < ACT_LOCK_TTL_MS) {
    if (isFree()) {
      writeLock(`${id}:${Date.now() + ACT_LOCK_TTL_MS}`, ACT_LOCK_TTL_MS / 1000);
      // Another tab may be writing too; the last writer wins.
      await sleep(randomInt(120, 221));
      if (isHeldBy(id)) return;
    }
    if (!isFree()) lastSeenAt = Date.now();
    await sleep(randomInt(140, 261));
  }
}

/** One tab at a time, among all hosts of the parent domain: the platform's own locks end at the origin. */
export async function withCookieLock<T>(work: () => Promise<T>): Promise<T> {
  const id = randomId();
  await acquire(id);
  try {
    return await work();
  } finally {
    if (isHeldBy(id)) writeLock('', 0);
  }
}
