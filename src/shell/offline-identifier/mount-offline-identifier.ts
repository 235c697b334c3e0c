import { OFFLINE_IDENTIFIER_ENABLED, OFFLINE_IDENTIFIER_TYPE } from '@/config/constants';
import { AppLogger } from '@/telemetry/logger';

let isMounted = false;

/** Puts up the bar that tells of a lost and a restored network, where the settings ask for one. */
export async function mountOfflineIdentifier(): Promise<void> {
  if (isMounted || !OFFLINE_IDENTIFIER_ENABLED || !OFFLINE_IDENTIFIER_TYPE) return;
  isMounted = true;
  try {
    const { renderOfflineIdentifier } = await import('./render-offline-identifier');
    renderOfflineIdentifier(OFFLINE_IDENTIFIER_TYPE);
  } catch (error) {
    // The calendar works without it.
    AppLogger.get().error('[mountOfflineIdentifier] bar not mounted', { error });
  }
}
