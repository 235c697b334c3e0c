/*
 * Provides the hooks that create, import and update calendars, and one that checks an import link.
 * The three mutations are tied to `calendarModel`, while the check asks the client directly and
 * past the cache. Creation and import receive the server's errors together with its data, so each
 * decides for itself whether a partial success counts as a failure.
 */
import { useApolloClient } from '@apollo/client/react';
import { useCallback } from 'react';
import {
  type CalendarInput,
  CreateCalendar,
  UpdateCalendar,
  type UpdateCalendarInput,
} from '@/client/graphql/documents';
import type { AccessInput } from '@/config';
import { createUseModelMutationHook } from '../query-kit/create-use-model-mutation-hook';
import { defineQuery } from '../query-kit/define-model';
import { calendarModel } from './calendar-model';
import {
  type CalendarSyncInput,
  CheckImportCalendarUrl,
  CreateSyncedCalendar,
} from './calendar-settings.generated';
import { rejectWithFailedAttendees } from './reject-with-failed-attendees';

export interface NewCalendar extends Omit<CalendarInput, 'attendees'> {
  /** The name is for telling the user who could not be added. */
  attendees?: readonly { email: string; access: AccessInput; name?: string | null }[];
}

/**
 * Errors must not reject here by themselves: the calendar can have been made while some attendees
 * were refused, and `rejectWithFailedAttendees` needs the whole result to tell.
 */
const useCreateCalendarMutation = /* @__PURE__ */ createUseModelMutationHook(calendarModel, {
  mutation: defineQuery(CreateCalendar),
  refetchOnFail: false,
  resolvesWithErrors: true,
});

const useCreateSyncedCalendarMutation = /* @__PURE__ */ createUseModelMutationHook(calendarModel, {
  mutation: defineQuery(CreateSyncedCalendar),
  refetchOnFail: false,
  resolvesWithErrors: true,
});

/**
 * Keeps the defaults for failures. An update whose answer was lost may still have been carried
 * out, so what the page shows can be out of date afterwards.
 */
const useUpdateCalendarMutation = /* @__PURE__ */ createUseModelMutationHook(calendarModel, {
  mutation: defineQuery(UpdateCalendar),
});

export function useCreateCalendar() {
  const [mutate, { loading }] = useCreateCalendarMutation();
  const createCalendar = useCallback(
    (calendar: NewCalendar) => {
      // The names stay out of the request, but the full `calendar` goes to
      // `rejectWithFailedAttendees`, which needs them for its message. Without attendees the field
      // stays undefined.
      const attendees = calendar.attendees?.map(({ email, access }) => ({ email, access }));
      return mutate({ input: { ...calendar, attendees } }).then(rejectWithFailedAttendees.create(calendar));
    },
    [mutate],
  );
  return { createCalendar, loading };
}

/** A calendar some of whose events cannot be read is imported without them. */
export function useImportCalendar() {
  const [mutate, { loading }] = useCreateSyncedCalendarMutation();
  const importCalendar = useCallback(
    async (input: CalendarInput, sync: CalendarSyncInput) => {
      const { data, errors } = await mutate({ sync, input });
      // Errors alone are no failure. With a calendar in the data they only make `isWhole` false;
      // without one there is nothing to show, and they are thrown.
      if (errors && !data?.createSyncedCalendar) throw errors;
      return { isWhole: !errors };
    },
    [mutate],
  );
  return { importCalendar, loading };
}

export function useUpdateCalendar() {
  const [mutate, { loading }] = useUpdateCalendarMutation();
  const updateCalendar = useCallback(
    (uid: string, calendar: UpdateCalendarInput) => mutate({ uid, calendar }),
    [mutate],
  );
  return { updateCalendar, loading };
}

/** Rejects where the link leads to no calendar. */
export function useCheckImportCalendarUrl(): (url: string) => Promise<unknown> {
  const client = useApolloClient();
  return useCallback(
    (url) =>
      client.query({
        query: CheckImportCalendarUrl,
        variables: { url },
        fetchPolicy: 'network-only',
        errorPolicy: 'none',
      }),
    [client],
  );
}
