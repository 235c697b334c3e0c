import { useApolloClient } from '@apollo/client/react';
import { Calendar, type EventURI, UpdateReminders } from '@/client/graphql/documents';
import { fetchNewestEvent, isGone, refetchActiveEvents, type SingleCalendar } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { omitTypename } from '@/foundation/plain-data';
import type { ReactionOptions } from './use-event-reaction';
import type { useEventReactionErrorHandler } from './use-event-reaction-error-handler';

/**
 * An answered event without reminders gets those of its calendar. The answer can be given before the calendar has arrived,
 * or when it could not be had.
 */
export function useRemindersCopy(
  showFailure: ReturnType<typeof useEventReactionErrorHandler>,
): (event: EventURI, answer: ReactionOptions, calendar?: SingleCalendar) => Promise<void> {
  const client = useApolloClient();

  async function getReminders(uid: string) {
    const { data } = await client.query({ query: Calendar, variables: { uid } });
    return data.calendar?.reminders;
  }

  /** Asked of the server: not every row carries them, and those of an event that cannot be had are not known to be none. */
  async function isWithoutReminders(event: EventURI): Promise<boolean> {
    const newest = await fetchNewestEvent(client, event);
    return newest !== null && !newest.reminders?.length;
  }

  // The answer is stored by now: a failure here is not the answer's, and trying again must not send that twice.
  return async function copyReminders(event, answer, calendar) {
    // An answer for one time of a series is none for the others, which may have reminders of their own.
    const isForAll = (answer.recurrenceRange ?? RecurrenceRange.ALL) === RecurrenceRange.ALL;
    const answered = { ...event, recurrenceID: isForAll ? undefined : event.recurrenceID };
    try {
      const reminders = calendar ? calendar.reminders : await getReminders(event.calendar);
      if (!reminders?.length || !(await isWithoutReminders(answered))) return;
      const { uid, ...place } = answered;
      const input = { event: uid, ...place, reminders: omitTypename(reminders) };
      await client.mutate({ mutation: UpdateReminders, variables: { input } });
    } catch (error) {
      // What has been called off reminds of nothing.
      if (!isGone(error)) showFailure(error, () => copyReminders(event, answer, calendar));
    }
    refetchActiveEvents(client);
  };
}
