import type { ValueOrGetter } from '@/foundation/functions';
import type { WorkerMessage } from './worker-message';

export type MessageListener = (event: { data?: unknown }) => void;

/** The page's end of the line to a worker of either kind. */
export interface RequestPort {
  /** Gives the reply to that message. */
  postMessage(message: WorkerMessage): Promise<unknown>;
  /** Nothing ever answers a reply. */
  postReply(message: WorkerMessage): void;
  addEventListener(type: 'message', listener: MessageListener): void;
  removeEventListener(type: 'message', listener: MessageListener): void;
}

export type WorkerOption<W = RequestPort> = ValueOrGetter<W | Promise<W>>;
