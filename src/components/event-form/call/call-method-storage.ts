/*
 * Remembers the provider last used for a call link. A failed read or save is logged, counted and
 * turned into null, so that code waiting for either can go on.
 */
import { CallProvider } from '@/config';
import { CALLS_V3 } from '@/config/constants';
import { AppLogger } from '@/telemetry/logger';
import { createStoredChoice, sendStorageErrorStat } from '@/ui/state';

/**
 * A stored text counts only while it names a known provider that CALLS_V3 still lists; otherwise
 * the search yields undefined.
 */
export const callMethod = createStoredChoice<CallProvider | null>(
  'callMethod',
  (text) => Object.values(CallProvider).find((provider) => provider === text && CALLS_V3.includes(provider)),
  null,
);

const reportFailure = (operation: 'get' | 'set') => (error: unknown) => {
  AppLogger.get().error(`[getCreateCallMethod] failed to ${operation} create call method`, { error });
  sendStorageErrorStat(error);
  return null;
};

export const getCreateCallMethod = () => callMethod.read().catch(reportFailure('get'));
export const saveCreateCallMethod = (provider: CallProvider) =>
  callMethod.choose(provider).catch(reportFailure('set'));
