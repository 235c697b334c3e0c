import { once } from 'es-toolkit';
import { OFFLINE_IDENTIFIER_ENABLED, OFFLINE_IDENTIFIER_TYPE } from '@/config/constants';
import { logFailure } from '@/telemetry/logger';

/** Puts up the bar that tells of a lost and a restored network, where the settings ask for one. */
export const mountOfflineIdentifier = once((): void => {
  const type = OFFLINE_IDENTIFIER_ENABLED && OFFLINE_IDENTIFIER_TYPE;
  if (!type) return;
  import('./render-offline-identifier')
    .then(({ renderOfflineIdentifier }) => renderOfflineIdentifier(type))
    .catch(logFailure('[mountOfflineIdentifier] bar not mounted'));
});
