import type { EventCopies, EventRecord } from '@/offline/backend';
import type { HttpQueueItem, HttpQueueParams } from './http-queue';
import { getItemSubject } from './sending-plan';

interface UndoingPlan {
  /** What the copy had before the first of the changes. */
  former: EventCopies;
  /** Those that still wait, and were made on the undone ones: they have to be made anew on that. */
  later: HttpQueueItem[];
}

/** How the copy gets to be without these changes of the queue, and with all others. */
export function planUndoing(items: readonly HttpQueueItem[], undone: readonly string[]): UndoingPlan {
  const copies = new Map<string, readonly EventRecord[]>();
  const later: HttpQueueItem[] = [];
  for (const item of items) {
    const { events } = getItemSubject(item);
    const isUndone = undone.includes(item.uid);
    if (!isUndone && !events.some((uid) => copies.has(uid))) continue;
    if (!isUndone) later.push(item);
    const { former } = item.params;
    for (const uid of former ? events : [])
      if (!copies.has(uid)) copies.set(uid, former?.filter((record) => record.uid === uid) ?? []);
  }
  return { former: { uids: [...copies.keys()], records: [...copies.values()].flat() }, later };
}

/** With the server's news of events among what the copy had. */
export function addNews(params: HttpQueueParams, news: readonly EventRecord[]): HttpQueueParams {
  const { former } = params;
  if (!former) return params;
  const isKnown = ({ oid, updatedAt }: EventRecord) =>
    former.some((record) => record.oid === oid && record.updatedAt === updatedAt);
  if (news.every(isKnown)) return params;
  const others = former.filter(({ oid }) => !news.some((record) => record.oid === oid));
  return { ...params, former: [...others, ...news], seen: params.seen ?? former };
}
