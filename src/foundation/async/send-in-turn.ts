import { noop } from '@/foundation/functions';

/** By uid: settles when the last change of that thing has ended, however it has. Only while there is one. */
const last = new Map<string, Promise<void>>();

/**
 * The changes of one thing go one after the other, whichever pages they come from: on its way, an older one might fall
 * behind the one that was to replace it.
 */
export function sendInTurn<Answer>(uid: string, send: () => Promise<Answer>): Promise<Answer> {
  const sending = Promise.resolve(last.get(uid)).then(send);
  const ending = sending.then(noop, noop).then(() => {
    if (last.get(uid) === ending) last.delete(uid);
  });
  last.set(uid, ending);
  return sending;
}

/** Also while a change still asks for what it has to know first. */
export const isSendingInTurn = () => last.size > 0;
