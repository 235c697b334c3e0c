/*
 * Gives a component a function that creates an event on a given day, with whether it is being sent
 * and which message describes a failure. The input is built from the day and the present hour and
 * sent through Apollo; `isCreating` stays true until the events have been fetched again too.
 */
import { useMutation } from '@apollo/client/react';
import { addHours, set } from 'date-fns';
import { CreateEvent } from '@/client/graphql/documents';
import { isNetworkError } from '@/foundation/errors';
import { formatMessage, type Message } from '@/foundation/messages';
import { createUuid } from '@/foundation/text';

const messages = {
  title: { id: 'firstScreen.newEvent', defaultMessage: 'Новое событие' },
  offline: {
    id: 'firstScreen.create.offline',
    defaultMessage: 'Подключитесь к интернету, чтобы сохранить событие',
  },
  failed: { id: 'firstScreen.create.failed', defaultMessage: 'Не смогли сохранить событие' },
} satisfies Record<string, Message>;

/** Makes events of an hour in the person's default calendar. */
export function useCreateEvent() {
  const [send, { loading, error }] = useMutation(CreateEvent, {
    refetchQueries: ['FetchEvents'],
    awaitRefetchQueries: true,
    // The failure comes back as `error`.
    onError: () => undefined,
  });
  const createEvent = (day: Date) => {
    const from = getNextHour(day, new Date());
    const input = {
      uid: createUuid().toUpperCase(),
      title: formatMessage(messages.title),
      description: '',
      from: from.toISOString(),
      to: addHours(from, 1).toISOString(),
      fullDay: false,
    };
    void send({ variables: { input } });
  };
  const failure = error && (isNetworkError(error) ? messages.offline : messages.failed);
  return { createEvent, isCreating: loading, failure };
}

/** The last hour of the day has no next one. */
function getNextHour(day: Date, now: Date): Date {
  // At 14:20 the hour is 15, and a `day` at midnight keeps the minutes at 00. From 23:00 on it
  // stays 23, as 24 would roll over into the next day.
  return set(day, { hours: Math.min(now.getHours() + 1, 23) });
}
