import type { OfflineLogger, OfflineTracer } from '@/offline/backend';
import type { OfflineContext } from './offline-platform';

type TracerOptions = NonNullable<Parameters<OfflineTracer['error']>[2]>;

interface FailureOptions extends TracerOptions {
  issueKey: string;
  /** For the log alone. */
  detail?: object;
}

/** Goes into the log, and to the crash tracer with whether there was a network. Both get the keys. */
export function reportFailure(
  { networkStatus }: Pick<OfflineContext, 'networkStatus'>,
  logger: OfflineLogger,
  message: string,
  error: unknown,
  { issueKey, detail, keys, ignore }: FailureOptions,
): void {
  logger.error(message, { ...keys, ...detail, error });
  logger.tracer.error(error, issueKey, { ignore, keys: { ...keys, isOnline: networkStatus.isOnline() } });
}
