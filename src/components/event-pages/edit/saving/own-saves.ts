import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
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
const toName = (event: EventFormState) => `${event.uid} ${toTime(event)}`;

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

export function noteSave(base: EventFormState, saved: EventFormState, isForOthers: boolean): void {
  saves.set(toName(saved), saved);
  if (saved.uid !== base.uid) splits.set(saved.uid, Date.now());
  if (isForOthers && !isEqual(pick(base, TIMES), pick(saved, TIMES))) givenHours.add(toHours(saved));
}
