import { CallProvider } from '@/config';
import { CALLS_V3 } from '@/config/constants';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { sendStorageErrorStat } from '@/ui/state';

const STORAGE_KEY = 'callMethod';

export async function getCreateCallMethod(): Promise<CallProvider | null> {
  try {
    const stored = await (await getKeyValueStorage()).getItem(STORAGE_KEY);
    return (
      Object.values(CallProvider).find((provider) => provider === stored && CALLS_V3.includes(provider)) ??
      null
    );
  } catch (error) {
    AppLogger.get().error('[getCreateCallMethod] failed to get create call method', { error });
    sendStorageErrorStat(error);
    return null;
  }
}

export async function saveCreateCallMethod(provider: CallProvider): Promise<void> {
  try {
    await (await getKeyValueStorage()).setItem(STORAGE_KEY, provider);
  } catch (error) {
    AppLogger.get().error('[getCreateCallMethod] failed to set create call method', { error });
    sendStorageErrorStat(error);
  }
}
