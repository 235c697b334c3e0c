/*
 * Chains a new hook behind the one already in the queue's configuration, and does nothing if the
 * page's client cannot both read and write that configuration.
 */
import { hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync } from '@/foundation/page';
import type { QueueConfig } from './radar-config';

type SendHook = NonNullable<QueueConfig['beforeSend']>;

/** The hook is asked about each request that the hooks before it let go. */
export function addSendHook(hook: SendHook): void {
  const vexor = getGlobalVexorSync();
  if (!hasKey(vexor, 'getQueueConfig') || !isFunction(vexor.getQueueConfig)) return;
  if (!hasKey(vexor, 'setQueueConfig') || !isFunction(vexor.setQueueConfig)) return;
  const { beforeSend: earlier }: Partial<QueueConfig> = Object(vexor.getQueueConfig());
  // Only an explicit false stops the chain; a missing hook or an undefined answer passes on.
  const beforeSend: SendHook = (...args) => earlier?.(...args) !== false && hook(...args);
  vexor.setQueueConfig({ beforeSend });
}
