import { useApolloClient } from '@apollo/client/react';
import type { AgendaRow } from '@/client/agenda-rows';
import { Calendar, UpdateReminders } from '@/client/graphql/documents';
import { fetchNewestEvent, refetchActiveEvents, useCalendar } from '@/client/models';
import { EventReactions } from '@/components/controls';
import { type ReactionOptions, useEventReaction, useEventReactionErrorHandler } from '@/components/services';
import { RecurrenceRange } from '@/config';
import { toIsoString } from '@/foundation/dates';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { omitTypename } from '@/foundation/plain-data';

/** The answers to an invitation in a row. An answered event without reminders gets those of its calendar. */
export function ReactButtons({ event }: { event: AgendaRow }) {
  const { uid, calendar: calendarUid, eventStatus, isVirtual } = event;
  const recurrenceId = event.recurrenceId ? toIsoString(event.recurrenceId) : undefined;
  const client = useApolloClient();
  const { calendar } = useCalendar(calendarUid);
  const { accept, decline, maybe } = useEventReaction(() => ({
    uid,
    calendar: calendarUid,
    recurrenceID: recurrenceId,
  }));
  const showFailure = useEventReactionErrorHandler((error) =>
    coreLoggerDispatchAPIError('react-btnslct-o', error),
  );

  /** An answer can be given before the row's calendar has arrived, or when it could not be had. */
  async function getReminders() {
    if (calendar) return calendar.reminders;
    const { data } = await client.query({ query: Calendar, variables: { uid: calendarUid } });
    return data.calendar?.reminders;
  }

  /** Asked of the server: not every row carries them, and those of an event that cannot be had are not known to be none. */
  async function isWithoutReminders(recurrenceID: string | undefined): Promise<boolean> {
    const newest = await fetchNewestEvent(client, { uid, calendar: calendarUid, recurrenceID });
    return newest !== null && !newest.reminders?.length;
  }

  // The answer is stored by now: a failure here is not the answer's, and trying again must not send that twice.
  async function copyReminders(answer: ReactionOptions): Promise<void> {
    // An answer for one time of a series is none for the others, which may have reminders of their own.
    const isForAll = (answer.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
    const recurrenceID = isForAll ? undefined : recurrenceId;
    try {
      const reminders = await getReminders();
      if (!reminders?.length || !(await isWithoutReminders(recurrenceID))) return;
      const input = { event: uid, calendar: calendarUid, recurrenceID, reminders: omitTypename(reminders) };
      await client.mutate({ mutation: UpdateReminders, variables: { input } });
    } catch (error) {
      showFailure(error, () => copyReminders(answer));
    }
    refetchActiveEvents(client);
  }

  return (
    <EventReactions
      status={eventStatus}
      uid={uid}
      recurrenceId={recurrenceId}
      isVirtual={isVirtual}
      accept={accept}
      decline={decline}
      maybe={maybe}
      onError={showFailure}
      reactionPopupsEnabled
      updateEvent={copyReminders}
    />
  );
}
