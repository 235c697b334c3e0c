import type { GraphqlClient } from '@/client/graphql';
import { CalendarsListQuery, CreateCalendar } from '@/client/graphql/documents';
import type { FormCalendar } from '@/components/form-model';
import { CalendarType } from '@/config';
import { createUuid } from '@/foundation/ids';
import { coreLoggerDispatchAPIError } from '@/foundation/page';

/** The calendar of tasks is offered before it exists, and is made with the first task. Gives what finds or makes it. */
export function provideTasksCalendar(client: Pick<GraphqlClient, 'query' | 'mutate'>) {
  // It outlives a failed attempt, so that the next one makes no second calendar.
  const uid = createUuid().toUpperCase();

  /** A draft still names the calendar that did not exist when it was put aside. */
  async function findCalendar(): Promise<string | undefined> {
    const { data } = await client.query({ query: CalendarsListQuery, fetchPolicy: 'network-only' });
    return data.calendars.find(({ type }) => type === CalendarType.TASKS)?.uid;
  }

  async function createCalendar({ title, color, type }: FormCalendar): Promise<string> {
    const { data, errors } = await client.mutate({
      mutation: CreateCalendar,
      variables: {
        input: {
          uid,
          title,
          color,
          calendarType: type,
          description: '',
          reminders: [],
          sortWeight: 0,
          freebusyEnabled: false,
        },
      },
      errorPolicy: 'all',
      refetchQueries: ['CalendarsListQuery', 'CalendarsQuery'],
    });
    if (data?.createCalendar?.uid) return data.createCalendar.uid;
    if (errors) throw errors;
    const error = new Error('Созданный календарь не имеет идентификатора');
    coreLoggerDispatchAPIError('caltask_err', error);
    throw error;
  }

  return async (offered: FormCalendar): Promise<FormCalendar> => ({
    ...offered,
    uid: (await findCalendar()) ?? (await createCalendar(offered)),
  });
}
