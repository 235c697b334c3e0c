import { differenceInCalendarDays } from 'date-fns';
import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { EventURI } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import { type CalendarEvent, toDisplayDates } from '@/client/models';
import {
  type EventFormState,
  eventToFormState,
  getLocalStart,
  getUsualStart,
  joinHours,
  moveByDays,
  type OwnSave,
  ownSaves,
  TIMES,
  toTime,
} from '@/components/form-model';
import { getClockReading, MS_IN_DAY } from '@/foundation/dates';
import { toInstant } from './change-series';

export const haveOtherTimes = (one: EventFormState, other: EventFormState): boolean =>
  !isEqual(pick(one, TIMES), pick(other, TIMES));

/** By which a person knows an event. */
const SEEN_FIRST = ['title', 'from', 'to', 'fullDay'] as const;

export const looksLike = (one: EventFormState, other: EventFormState): boolean =>
  isEqual(pick(one, SEEN_FIRST), pick(other, SEEN_FIRST));

const toName = ({ uid, recurrenceID = null }: Pick<EventURI, 'uid' | 'recurrenceID'>) =>
  `${uid} ${toTime({ recurrenceID })}`;

/** A change that was on its way when another one began is no news to that. */
export function isOwnWork(event: CalendarEvent): boolean {
  const now = eventToFormState(toDisplayDates(event));
  const last = ownSaves.find(({ saved }) => toName(saved) === toName(now));
  return last !== undefined && (looksLike(now, last.saved) || !isWrittenSince(event, last.answeredAt));
}

/** When a save here has made that series one of two. What is newer than that is of others. */
export const getSplitTime = (uid: string): number =>
  ownSaves.find(({ base, saved }) => saved.uid !== base.uid && [saved.uid, base.uid].includes(uid))
    ?.answeredAt ?? 0;

/** What day that is for each time of a series is no matter. */
function toHours({ uid, from, to, fullDay }: EventFormState): string {
  const start = getClockReading(getLocalStart({ from, fullDay })) % MS_IN_DAY;
  return [uid, start, +to - +from, fullDay].join();
}

/** Before or after a save here. */
const hasSeenHours = (event: EventFormState): boolean =>
  ownSaves.some(
    ({ base, saved, isForOthers }) =>
      isForOthers && haveOtherTimes(base, saved) && [base, saved].map(toHours).includes(toHours(event)),
  );

/** Nobody has to be told of hours that they have chosen or changed themselves, though the copy at hand is another. */
export const joinKnownHours: typeof joinHours = (openEvent, newest, options) => {
  const { notice } = openEvent;
  joinHours(openEvent, newest, options);
  if (openEvent.notice === 'joined' && hasSeenHours(newest)) openEvent.notice = notice;
};

const getSeriesStart = (event: EventFormState): Date =>
  event.recurrenceID ? getUsualStart(event.recurrenceID, event) : getLocalStart(event);

/** What a save that moves a series makes of the hours, and of the name, of one of its times. */
export function moveAlong({ base, saved }: Pick<OwnSave, 'base' | 'saved'>, time: EventFormState) {
  const distance = differenceInCalendarDays(getSeriesStart(time), getSeriesStart(base));
  const times = moveByDays(saved, distance);
  return { ...times, recurrenceID: time.recurrenceID && toInstant(times.from, times.fullDay) };
}

function rename(uri: EventURI, save: OwnSave): EventURI {
  const { base, saved } = save;
  const { recurrenceID = null } = uri;
  if (uri.uid !== base.uid || !base.recurrenceID || !recurrenceID) return uri;
  const { uid, calendar } = saved;
  const place = { uid, calendar: calendar.uid };
  const distance = toTime({ recurrenceID }) - toTime(base);
  if (distance === 0) return { ...place, recurrenceID: saved.recurrenceID };
  if (distance < 0 || uid === base.uid) return uri;
  // Split off with the open time.
  const moved = haveOtherTimes(base, saved) ? moveAlong(save, { ...base, recurrenceID }) : { recurrenceID };
  return { ...place, recurrenceID: moved.recurrenceID };
}

/** What a time of a series is called by now. The agenda may still show it as it was several saves ago. */
export function findRenamed(uri: EventURI): EventURI | undefined {
  const now = ownSaves.reduceRight(rename, uri);
  const isSame = now.calendar === uri.calendar && toName(now) === toName(uri);
  return isSame ? undefined : now;
}

/** The screens may show for a while yet what a save of a series has changed. A copy without a time may be one of those. */
export function isOutdated({ uid, updatedAt }: { uid: string; updatedAt?: string }): boolean {
  const last = ownSaves.find(({ base, isForOthers }) => isForOthers && base.uid === uid);
  return last !== undefined && !(updatedAt && isWrittenSince({ updatedAt }, last.sentAt));
}
