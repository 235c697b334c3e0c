import { noop } from '@/foundation/functions';

/** Settles when the last change of an event or a calendar has ended, however it has. By uid. */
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
