import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { EventURI } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import { type CalendarEvent, toDisplayDates } from '@/client/models';
import {
  type EventFormState,
  eventToFormState,
  getLocalStart,
  joinHours,
  TIMES,
  toTime,
} from '@/components/form-model';
import { getClockReading, MS_IN_DAY } from '@/foundation/dates';

/** By which a person knows an event. */
const SEEN_FIRST = ['title', 'from', 'to', 'fullDay'] as const;

export const looksLike = (one: EventFormState, other: EventFormState): boolean =>
  isEqual(pick(one, SEEN_FIRST), pick(other, SEEN_FIRST));

/** What the last save of each event, or of a time of a series, has made of it. */
const saves = new Map<string, EventFormState>();
const toName = (event: Pick<EventFormState, 'uid' | 'recurrenceID'>) => `${event.uid} ${toTime(event)}`;

/** A change that was on its way when another one began is no news to that. */
export function isOwnWork(event: CalendarEvent): boolean {
  const now = eventToFormState(toDisplayDates(event));
  const saved = saves.get(toName(now));
  return saved !== undefined && looksLike(now, saved);
}

/** When saves here have split series off. What is newer than that is of others. */
const splits = new Map<string, number>();
export const getSplitTime = (uid: string): number => splits.get(uid) ?? 0;

/** Those that saves here have given to series: what day that is for each of their times is no matter. */
const givenHours = new Set<string>();

function toHours({ uid, from, to, fullDay }: EventFormState): string {
  const start = getClockReading(getLocalStart({ from, fullDay })) % MS_IN_DAY;
  return [uid, start, +to - +from, fullDay].join();
}

/** Nobody has to be told of the hours that they have chosen themselves, though the copy at hand is older. */
export const joinKnownHours: typeof joinHours = (openEvent, newest, options) => {
  const { notice } = openEvent;
  joinHours(openEvent, newest, options);
  if (openEvent.notice === 'joined' && givenHours.has(toHours(newest))) openEvent.notice = notice;
};

/** What times of series are called that a save has put elsewhere or made single events, by their names before. */
const renamed = new Map<string, EventURI>();

/** The agenda may still show it as it was several saves ago. */
export function findRenamed(uri: EventURI): EventURI | undefined {
  const find = ({ uid, recurrenceID = null }: EventURI) => renamed.get(toName({ uid, recurrenceID }));
  let found = find(uri);
  for (let next = found; next; next = find(next)) found = next;
  return found;
}

/** When the last save of a series was sent, by its uid. */
const sendings = new Map<string, number>();

/** The screens may show for a while yet what such a save has changed. */
export const isOutdated = (event: Pick<CalendarEvent, 'uid' | 'updatedAt'>): boolean =>
  !isWrittenSince(event, sendings.get(event.uid) ?? 0);

export function noteSave(
  base: EventFormState,
  saved: EventFormState,
  { sentAt, isForOthers }: { sentAt: number; isForOthers: boolean },
): void {
  if (isForOthers) sendings.set(base.uid, sentAt);
  saves.set(toName(saved), saved);
  const { uid, recurrenceID, calendar } = saved;
  renamed.delete(toName(saved));
  if (base.recurrenceID && toName(base) !== toName(saved))
    renamed.set(toName(base), { uid, calendar: calendar.uid, recurrenceID });
  if (saved.uid !== base.uid) splits.set(saved.uid, Date.now());
  if (isForOthers && !isEqual(pick(base, TIMES), pick(saved, TIMES))) givenHours.add(toHours(saved));
}
