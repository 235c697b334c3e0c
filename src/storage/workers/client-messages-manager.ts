import type { Unsubscribe } from '@/foundation/state';
import type { MessageLogger } from './worker-message';

type ClientListener = (event: MessageEvent<unknown>) => unknown;

const listeners = new Map<ClientListener, MessageLogger | undefined>();

async function deliver(listener: ClientListener, event: MessageEvent<unknown>): Promise<void> {
  const logger = listeners.get(listener);
  try {
    await listener(event);
  } catch (error) {
    logger?.error('[Message] handle error', { error, event });
  }
}

function dispatch(event: MessageEvent<unknown>): void {
  for (const listener of [...listeners.keys()]) void deliver(listener, event);
}

/** Inside a worker: hands each message of its page to all listeners. None waits for another. */
export const clientMessagesManager = {
  addListener(listener: ClientListener, { logger }: { logger?: MessageLogger } = {}): Unsubscribe {
    // The platform adds the same function once.
    globalThis.addEventListener('message', dispatch);
    listeners.set(listener, logger);
    return () => clientMessagesManager.removeListener(listener);
  },

  removeListener(listener: ClientListener): void {
    listeners.delete(listener);
  },
};
