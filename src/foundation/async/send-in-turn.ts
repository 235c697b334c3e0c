import { noop } from '@/foundation/functions';

/** By uid. Settles when the last change of that has ended, however it has. */
const last = new Map<string, Promise<void>>();

/**
 * The changes of one thing go one after the other, whichever pages they come from: on its way, an older one might fall
 * behind the one that was to replace it.
 */
export function sendInTurn<Answer>(uid: string, send: () => Promise<Answer>): Promise<Answer> {
  const sending = Promise.resolve(last.get(uid)).then(send);
  last.set(uid, sending.then(noop, noop));
  return sending;
}
