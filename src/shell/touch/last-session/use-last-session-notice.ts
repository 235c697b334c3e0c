/*
 * Announces the session after mount if the flag is on, loading the code only then; a failure is
 * logged.
 */
import { useEffect } from 'react';
import { LAST_SESSION_NOTIFY_ENABLED } from '@/config/constants';
import { logFailure } from '@/telemetry/logger';

export function useLastSessionNotice(): void {
  useEffect(() => {
    if (!LAST_SESSION_NOTIFY_ENABLED) return;
    import('./announce-session')
      .then(({ announceSession }) => announceSession())
      .catch(logFailure('[useLastSessionNotice] session not announced'));
  }, []);
}
