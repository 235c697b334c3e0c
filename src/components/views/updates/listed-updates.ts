import { union } from 'es-toolkit';
import type { CalendarEvent } from '@/client/models';
import { type ChangeKind, type EventUpdate, getUpdateKey } from './find-updates';

/** What the list tells of an event. */
export interface ListedUpdate {
  /** As it was when that was told. */
  event: CalendarEvent;
  changes: readonly ChangeKind[];
  /** As it is by now, where that is known: it may have been answered. */
  latest?: CalendarEvent;
}

const isCancelled = ({ changes }: Pick<ListedUpdate, 'changes'>) => changes.includes('cancel');

/** Those that there still are. */
export const getListedEvents = (listed: readonly ListedUpdate[]): CalendarEvent[] =>
  listed.filter((row) => !isCancelled(row)).map(({ event, latest }) => latest ?? event);

const getLatestKey = ({ event, latest }: ListedUpdate) => getUpdateKey(latest ?? event);

/** Whoever has answered knows what was told before; who has not may still have to read it. */
function joinChanges(row: ListedUpdate | undefined, update: EventUpdate): readonly ChangeKind[] {
  const isRead = row?.event.status !== update.known?.status;
  if (!row || isRead || isCancelled(update)) return update.changes;
  return row.changes.includes('add') ? row.changes : union(row.changes, update.changes);
}

/** Each row follows its event: to another series, to its next change, and off the list when there is nothing to tell. */
export function followUpdates(
  listed: readonly ListedUpdate[],
  found: readonly EventUpdate[],
): ListedUpdate[] {
  const rows = new Map(listed.map((row) => [getLatestKey(row), row]));
  for (const update of found) {
    const { known, fresh, changes } = update;
    const event = fresh ?? known;
    if (!event) continue;
    const oldKey = getUpdateKey(known ?? event);
    const key = getUpdateKey(event);
    const row = rows.get(oldKey);
    if (key !== oldKey) rows.delete(oldKey);
    if (changes.length > 0) rows.set(key, { event, changes: joinChanges(row, update) });
    else if (!fresh || (row && isCancelled(row))) rows.delete(key);
    else if (row) rows.set(key, { ...row, latest: fresh });
  }
  return [...rows.values()];
}

/** The answer has no more than the days to come: of an event that is not in it, nothing new is known. */
export function refreshUpdates(
  updates: readonly ListedUpdate[],
  answer: readonly CalendarEvent[],
): ListedUpdate[] {
  const index = new Map(answer.map((event) => [getUpdateKey(event), event]));
  return updates.map((row) => ({ ...row, latest: index.get(getLatestKey(row)) ?? row.latest }));
}
