import { MS_IN_SECOND } from '@/foundation/dates';
import { tryOr } from '@/foundation/functions';

/** That the user cancelled an embedded login; that a token came. */
type MarkName = 'close_state' | 'login_state';

const getKey = (name: MarkName) => `__korvalo_oauth2__.${name}`;

/** Null when it is absent, has expired or cannot be read. */
export function readMark(name: MarkName): unknown {
  return tryOr((): unknown => {
    const expiresAt = Number.parseInt(localStorage.getItem(`ttl_${getKey(name)}`) ?? '', 10);
    if (expiresAt && expiresAt <= Date.now()) return null;
    return JSON.parse(localStorage.getItem(getKey(name)) ?? 'null');
  }, null);
}

export function writeMark(name: MarkName, value: true | null, lifeSeconds = -1): void {
  try {
    if (lifeSeconds >= 0) {
      localStorage.setItem(`ttl_${getKey(name)}`, String(Date.now() + lifeSeconds * MS_IN_SECOND));
    }
    localStorage.setItem(getKey(name), JSON.stringify(value));
  } catch {
    // Without the mark the user is merely asked once more.
  }
}
