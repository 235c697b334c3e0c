import { CallProvider } from '@/config';
import { CALLS_V3 } from '@/config/constants';
import { AppLogger } from '@/telemetry/logger';
import { createStoredChoice, sendStorageErrorStat } from '@/ui/state';

export const callMethod = createStoredChoice<CallProvider | null>(
  'callMethod',
  (text) => Object.values(CallProvider).find((provider) => provider === text && CALLS_V3.includes(provider)),
  null,
);

export async function getCreateCallMethod(): Promise<CallProvider | null> {
  try {
    return await callMethod.read();
  } catch (error) {
    AppLogger.get().error('[getCreateCallMethod] failed to get create call method', { error });
    sendStorageErrorStat(error);
    return null;
  }
}

export async function saveCreateCallMethod(provider: CallProvider): Promise<void> {
  try {
    await callMethod.choose(provider);
  } catch (error) {
    AppLogger.get().error('[getCreateCallMethod] failed to set create call method', { error });
    sendStorageErrorStat(error);
  }
}
