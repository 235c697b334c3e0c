/*
 * Deletes a calendar in two layers: the mutation hook rewrites cached lists and events at once,
 * and `useDeleteCalendar` notes the uid in `deletedCalendarUids` while the request runs. The note
 * is started before `mutate`, so that a detailed list fetched meanwhile can be filtered too. On
 * refusal the caller still gets the error.
 */
import type { Reference } from '@apollo/client/core';
import { useApolloClient } from '@apollo/client/react';
import { useCallback } from 'react';
import { removeCachedEvents } from '@/client/graphql';
import { type CalendarsListQueryAnswer, DeleteCalendar } from '@/client/graphql/documents';
import { noop } from '@/foundation/functions';
import { refetchActiveEvents } from '../events/refetch-active-events';
import { createUseModelMutationHook } from '../query-kit/create-use-model-mutation-hook';
import { defineQuery } from '../query-kit/define-model';
import { calendarModel } from './calendar-model';
import { deletedCalendarUids } from './deleted-calendars';

/** The calendar and its events leave the screens before the server has answered, and come back if it refuses. */
export const useDeleteCalendarMutation = createUseModelMutationHook(calendarModel, {
  mutation: defineQuery(DeleteCalendar),
  optimisticUpdate({ uid }, updaters) {
    // Updaters of another type are skipped, as the change below relies on an answer with
    // `calendars`.
    for (const updater of updaters.filter(({ type }) => type.startsWith('list.'))) {
      updater.updateAll<CalendarsListQueryAnswer>(({ calendars }) => ({
        calendars: calendars.filter((calendar) => calendar.uid !== uid),
      }));
    }
    // All intervals share one cached list, which a rewritten answer for one of them would replace.
    removeCachedEvents(
      updaters.cache,
      (event, readField) => readField('uid', readField<Reference>('calendar', event)) === uid,
    );
  },
});

export function useDeleteCalendar() {
  const client = useApolloClient();
  const [mutate, { loading }] = useDeleteCalendarMutation();
  const deleteCalendar = useCallback(
    (uid: string) => {
      // A failure to store the uid must not stop the deletion, hence the swallowed error.
      deletedCalendarUids.change((uids) => [...uids, uid]).catch(noop);
      return mutate({ uid })
        .catch((error: unknown) => {
          // Fetches the events again that were taken out of the cache before the answer.
          refetchActiveEvents(client);
          throw error;
        })
        .finally(() => {
          // Runs after success and failure alike, and takes out this uid alone, as other deletions
          // may still be running.
          deletedCalendarUids.change((uids) => uids.filter((other) => other !== uid)).catch(noop);
        });
    },
    [client, mutate],
  );
  return { deleteCalendar, loading };
}
