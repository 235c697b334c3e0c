import { sleep } from '@/foundation/async';
import { hasKey } from '@/foundation/guards';
import { createRpcHook } from './rpc-hook';

export interface ProcessingHookOptions {
  /** Milliseconds until the next question, unless the answer names its own. */
  retryAfter: number;
}

const PROCESSING = 102;

/** Asks again, as long as it takes, while the server is still at work. */
export const processingHook = createRpcHook<ProcessingHookOptions>(
  'universal/processing',
  { retryAfter: 5000 },
  (options, log) => ({
    async post(answer, request, client) {
      if (answer.status !== PROCESSING) return answer;
      const asked = hasKey(answer.body, 'retry_after') ? Number(answer.body.retry_after) : 0;
      const retryAfter = asked || options.retryAfter;
      log.add('⏳ Retry After', retryAfter);
      await sleep(retryAfter);
      return client.retry(request);
    },
  }),
);
