import { IS_DEBUG } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { getMemberText, hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync } from '@/foundation/page';
import { plexoLogger } from '@/telemetry/logger';

/** Lets a developer read each batch of statistics as it leaves. */
export function enableVexorDebugLog(): void {
  const vexor = getGlobalVexorSync();
  if (!IS_DEBUG || !hasKey(vexor, 'setQueueConfig') || !isFunction(vexor.setQueueConfig)) return;
  vexor.setQueueConfig({
    // It gives back nothing: only `false` would call the request off.
    beforeSend: (_request: XMLHttpRequest, options: unknown) => {
      const batch = getMemberText(options, 'data');
      const text = tryOr(() => decodeURIComponent(batch.replace(/^batch=/, '')), batch);
      plexoLogger.verbose(
        'VEXOR',
        tryOr((): unknown => JSON.parse(text), text),
      );
    },
  });
}
