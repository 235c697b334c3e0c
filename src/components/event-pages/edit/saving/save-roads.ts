import type { ApolloClient } from '@apollo/client/core';
import { FROM_SERVER, type SentChange } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { fetchSeries, getServerMessages, toDisplayDates } from '@/client/models';
import { selectIsOnline } from '@/client/network';
import { withdrawEvent } from '@/components/event-services';
import {
  type EventEdit,
  type EventFormState,
  eventToFormState,
  getLocalStart,
  moveByDays,
  OpenEvent,
  type SaveRoads,
  saveChanges,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { MS_IN_DAY } from '@/foundation/dates';
import { getOrCreate } from '@/foundation/functions';
import { changeOthers } from './changed-events';
import { followTo } from './follow-event';
import { listPartsOfOthers, type MeantParts } from './list-parts-of-others';
import { getSplitTime } from './own-saves';
import { isForOthers, sendUpdate } from './send-update';
import { type NewestOptions, takeNewest } from './take-newest';

interface OtherPart {
  form: OpenEvent;
  /** What is done to the open time, done to the first one of that part. */
  toFirst: (state: EventFormState) => EventFormState;
}

/** By the form of the open time. They have forms of their own, which know what of a lost save may have arrived. */
const otherParts = new WeakMap<OpenEvent, Map<string, OtherPart>>();

async function openPart(
  client: ApolloClient<object>,
  seen: EventFormState,
  uri: EventURI,
): Promise<OtherPart | undefined> {
  const series = await fetchSeries(client, uri).catch((error: unknown) => {
    if (getRefusalType(error) !== 'not_found') throw error;
  });
  // The open time was its first one.
  if (!series) return undefined;
  const first = eventToFormState(toDisplayDates(series));
  const { uid, calendar, updatedAt, recurrence } = first;
  // One that begins after midnight may be the night of the day before, and one of a weekly series may have left its weekday.
  const unit = (seen.recurrence.weekdays?.length === 1 ? 7 : 1) * MS_IN_DAY;
  const distance = (Math.round((+getLocalStart(first) - +getLocalStart(seen)) / unit) * unit) / MS_IN_DAY;
  const toFirst = (state: EventFormState): EventFormState => ({
    ...state,
    ...moveByDays(state, distance),
    uid,
    updatedAt,
    recurrenceID: null,
    recurrence: { ...state.recurrence, until: recurrence.until, count: recurrence.count },
  });
  return { form: new OpenEvent({ ...toFirst(seen), calendar }), toFirst };
}

/** A single event shall be left of the series. */
const isLeftAlone = ({ seen, shown }: EventEdit) =>
  seen.recurrence.freq !== 'never' && shown.recurrence.freq === 'never';

/** Does the same to a part of the series that is a series of its own by now. */
async function savePart(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  uri: EventURI,
  options?: NewestOptions,
): Promise<void> {
  const edit = openEvent.getKept();
  // That one is open.
  if (isLeftAlone(edit)) return withdrawEvent(client, uri);
  const { seen, shown } = edit;
  const parts = getOrCreate(otherParts, openEvent, () => new Map<string, OtherPart>());
  const part = parts.get(uri.uid) ?? (await openPart(client, seen, uri));
  if (!part) return;
  parts.set(uri.uid, part);
  const { form, toFirst } = part;
  const isMoved = shown.calendar.uid !== seen.calendar.uid;
  form.change(({ calendar }) => ({ ...toFirst(shown), ...(!isMoved && { calendar }) }));
  form.keptAt = Math.max(openEvent.keptAt, getSplitTime(uri.uid));
  const roads = createSaveRoads(client, form, options, openEvent);
  await saveChanges(form, { recurrenceRange: RecurrenceRange.ALL }, roads);
  if (openEvent.notice !== 'given way') openEvent.notice = form.notice ?? openEvent.notice;
}

/** How the changes of an event get to the server, and what there is to be known of it from there. */
export function createSaveRoads(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  options?: NewestOptions,
  /** Whose changes these are. */
  sender = openEvent,
): SaveRoads {
  let meant: MeantParts | undefined;
  return {
    takeNewest: () => takeNewest(client, openEvent, options),
    async send(save) {
      const isOnline = selectIsOnline();
      // Offline mode's own copy may not know yet that others have closed or deleted the event, and would take the change.
      const context = { madeAt: openEvent.keptAt, ...(openEvent.isClosed() && FROM_SERVER) };
      const follow = async (change: SentChange) => {
        // Offline mode does so itself.
        if (FOUNDATION_ENABLED || !isForOthers(save.recurrenceRange)) return change;
        const { keepLaterTimes } = await import('./keep-later-times');
        return keepLaterTimes(client, openEvent, change);
      };
      const sentAt = Date.now();
      const saved = await sendUpdate(client, save, { context, follow }).catch((error: unknown) => {
        const isLost = isOnline && getServerMessages(error).length === 0;
        openEvent.mayHaveArrived = isLost || openEvent.isUnanswered();
        throw error;
      });
      changeOthers(sender, save, saved, sentAt);
      return saved;
    },
    async sendOthers(range) {
      const parts = openEvent.asked?.listOwnParts(openEvent.getKept().seen, range) ?? [];
      for (const uri of parts) await savePart(client, openEvent, uri);
      const edit = openEvent.getKept();
      const tell = () => {
        openEvent.notice = 'given way';
      };
      const { title } = edit.shown;
      const onDoubt = (uids: readonly string[]) => {
        if (!uids.every(getSplitTime)) tell();
      };
      meant ??= await listPartsOfOthers(client, openEvent, range, { title, onDoubt });
      if (meant.open.uid !== openEvent.getUri().uid) {
        // A save without an answer may have put it there, and its repetition tells.
        if (openEvent.unanswered) return;
        // The device's own copy would take the change where the server has that time no longer.
        await followTo(client, openEvent, meant.open);
      }
      const others = meant.others.filter(({ uid }) => !parts.some((part) => part.uid === uid));
      // That was said of the series as it was, not of what others have made of it.
      if (isLeftAlone(edit) && others.length > 0) return tell();
      for (const uri of others) await savePart(client, openEvent, uri, options);
    },
  };
}
