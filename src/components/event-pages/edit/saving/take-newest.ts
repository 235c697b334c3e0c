import { omit, pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import type { CalendarEntry } from '@/booking';
import { getRefusalType, isWrittenSince } from '@/client/http';
import { type EventClient, toDisplayDates, WHOLE_PARTS } from '@/client/models';
import { fetchNewestTime } from '@/components/event-services';
import {
  compareLost,
  type EventFormState,
  eventToFormState,
  giveWay,
  hasFormChanges,
  type OpenEvent,
  PLACE,
  TIMES,
} from '@/components/form-model';
import { ATTENDEES_MAX_FETCH, RecurrenceRange } from '@/config';
import { withTimeout } from '@/foundation/async';
import { AppLogger } from '@/telemetry/logger';
import { getConfroomsEventRef } from '../../rooms/confrooms-event-ref';
import { joinKnownHours } from './own-saves';
import { isForOthers } from './send-update';

type Newer = Partial<EventFormState>;

export interface NewestOptions {
  /** It has failed before. */
  isRepeated?: boolean;
  /** No form shows the changes any more. */
  isUnseen?: boolean;
  recurrenceRange?: RecurrenceRange | null | undefined;
}

/** On a slow network: one request may hang, and its repetition take its time. */
const LONGEST_QUESTION_MS = 30_000;

async function fetchRooms(entry: CalendarEntry | undefined): Promise<Newer> {
  try {
    // Whoever has chosen rooms mostly has this code already.
    const loading = import('../../rooms/planner/confrooms-booking-planner');
    const { takeBookedRooms } = await withTimeout(loading, LONGEST_QUESTION_MS);
    const confrooms = await takeBookedRooms(entry);
    return confrooms ? { confrooms } : {};
  } catch (error) {
    AppLogger.get().warn('[takeNewest] saving over the known rooms', { error });
    return {};
  }
}

/**
 * The lists of an event and its description are saved whole: without what somebody else has put there since the form
 * opened, a save would take it away. So are its hours, of which the person may have chosen only some. Rejects when nobody
 * can tell, as the save does for lack of a network. What others have saved since the person did is the newer word.
 */
export async function takeNewest(
  client: EventClient,
  openEvent: OpenEvent,
  { isRepeated, isUnseen, recurrenceRange }: NewestOptions = {},
): Promise<void> {
  const edit = openEvent.getKept();
  // One that is sent again may have waited for hours.
  const lost = openEvent.unanswered ?? edit;
  const edits = [edit, lost];
  const isChanged = (field: keyof EventFormState) =>
    edits.some(({ seen, shown }) => !isEqual(seen[field], shown[field]));
  const fields = WHOLE_PARTS.filter(isChanged);
  const isLostOutdated = hasFormChanges(lost.shown, edit.shown);
  // They go along with another rule.
  const isMoved = ([...TIMES, 'recurrence'] as const).some(isChanged);

  async function fetchFields(): Promise<Newer> {
    const { updatedAt = '' } = edit.seen;
    const maxAttendees = isLostOutdated ? ATTENDEES_MAX_FETCH : undefined;
    const uri = openEvent.getUri();
    const event = await fetchNewestTime(client, uri, maxAttendees);
    // Without a network the device's own copy answers, and may be older than what the form has seen.
    if (!event || Date.parse(event.updatedAt) < Date.parse(updatedAt)) return {};
    const isTimeGone = Boolean(uri.recurrenceID) && !event.recurrenceID;
    if (isTimeGone && recurrenceRange !== RecurrenceRange.ALL) return { access: undefined };
    const newest = {
      ...eventToFormState(toDisplayDates(event)),
      // The series has those of its first time.
      ...(isTimeGone && pick(edit.seen, ['from', 'to', 'fullDay'])),
    };
    if (isLostOutdated) compareLost(openEvent, newest);
    // What others have made of this time alone says nothing of the series.
    const isException = Boolean(event.recurrenceID) && !event.isVirtual;
    const isOwn = isForOthers(recurrenceRange) && isException;
    const isJoined = isMoved && !isOwn;
    // It may be the form's own save whose answer was lost.
    const isOfOthers = isUnseen || !openEvent.unanswered;
    const isOutdated = isOfOthers && isWrittenSince(newest, openEvent.keptAt);
    if (isJoined) joinKnownHours(openEvent, newest, { isOutdated, isException });
    if (isOfOthers && !isOwn) giveWay(openEvent, newest);
    // Nor need that copy know what others have closed.
    const { access } = openEvent.isClosed() ? edit.seen : newest;
    // A lost save may have brought what the person has put back since.
    const known = isLostOutdated
      ? omit(newest, [...PLACE, ...TIMES, 'recurrence'])
      : pick(newest, [...fields, 'updatedAt']);
    return { ...known, ...(isJoined && pick(newest, TIMES)), access };
  }

  const newest = await Promise.all([
    (fields.length > 0 || isLostOutdated || isRepeated || isMoved) &&
      withTimeout(fetchFields(), LONGEST_QUESTION_MS).catch((error: unknown): Newer => {
        if (!getRefusalType(error)) throw error;
        // The save itself will tell of an event that is gone, or find where it is by now.
        return { access: undefined };
      }),
    isChanged('confrooms') && fetchRooms(getConfroomsEventRef(edit.seen)),
  ]);
  openEvent.receive((state) => Object.assign({}, state, ...newest));
}
