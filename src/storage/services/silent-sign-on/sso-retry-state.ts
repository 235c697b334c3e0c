import { tryOr } from '@/foundation/functions';

export const SSO_RETRY_COUNT_PARAM = 'ssoRetryCount';

const RETRY_TIME_KEY = 'zuntal-sso-retry-ts';

interface TextStorage {
  getItem(key: string): string | null | undefined;
  setItem(key: string, value: string): unknown;
}

/** Carries the count of tries over the reload that a failed sign-on ends with. */
export class SsoRetryState {
  constructor(
    private readonly storage: TextStorage,
    private readonly maxAgeMs: number,
  ) {}

  /** The address alone is not believed: it may have been bookmarked long ago. */
  getInitialRetry(): number {
    return tryOr(() => {
      const committedAt = Number(this.storage.getItem(RETRY_TIME_KEY)) || 0;
      if (Date.now() - committedAt > this.maxAgeMs) return 0;
      const count = Number(new URL(location.href).searchParams.get(SSO_RETRY_COUNT_PARAM));
      return Number.isSafeInteger(count) && count >= 0 ? count : 0;
    }, 0);
  }

  commitRetry(): void {
    this.storage.setItem(RETRY_TIME_KEY, String(Date.now()));
  }
}
