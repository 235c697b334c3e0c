import { useApolloClient } from '@apollo/client/react';
import { useRef, useState } from 'react';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { useCreateCalendarMutation, useTasksCalendar } from '@/client/models';
import type { EventFormState, FormCalendar } from '@/components/form-model';
import { CalendarType, NEW_TASKS_CALENDAR_UID } from '@/config';
import { noop } from '@/foundation/functions';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';

/** The calendar of tasks is offered before it exists, and is made with the first task. */
export function useTasksCalendarInterceptor() {
  const [createCalendar] = useCreateCalendarMutation();
  const client = useApolloClient();
  const listed = useTasksCalendar();
  // Both outlive a failed attempt, so that the next one makes no second calendar.
  const [uid] = useState(() => createUuid().toUpperCase());
  const createdUid = useRef<string>(undefined);

  /** For a form that is saved before its list has come. */
  async function findTasksCalendar(): Promise<string | undefined> {
    const { data } = await client.query({ query: CalendarsListQuery, fetchPolicy: 'network-only' });
    return data.calendars.find(({ type }) => type === CalendarType.TASKS)?.uid;
  }

  async function createTasksCalendar({ title, color, type }: FormCalendar): Promise<string> {
    const input = {
      uid,
      title,
      color,
      calendarType: type,
      description: '',
      reminders: [],
      sortWeight: 0,
      freebusyEnabled: false,
    };
    const { data, errors } = await createCalendar({ input });
    if (data?.createCalendar?.uid) return data.createCalendar.uid;
    if (errors) throw errors;
    const error = new Error('Созданный календарь не имеет идентификатора');
    coreLoggerDispatchAPIError('caltask_err', error);
    throw error;
  }

  /** For an event that was put there. */
  async function toTask(state: EventFormState): Promise<EventFormState> {
    // A draft still names the calendar that did not exist when it was put aside.
    if (listed.uid !== NEW_TASKS_CALENDAR_UID) createdUid.current ??= listed.uid;
    createdUid.current ??=
      (await findTasksCalendar().catch(noop)) ?? (await createTasksCalendar(state.calendar));
    return { ...state, calendar: { ...state.calendar, uid: createdUid.current } };
  }

  return { toTask };
}
