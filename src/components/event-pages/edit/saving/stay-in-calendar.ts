import type { ApolloClient } from '@apollo/client/core';
import { FROM_SERVER } from '@/client/graphql';
import { CalendarsQuery } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { findOtherCalendar } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import { noop } from '@/foundation/functions';

/** Others have deleted the calendar to which an event was to go, or closed it. */
export class NewCalendarGoneError extends Error {
  constructor() {
    super('The new calendar is gone');
  }
}

/**
 * For a refused save of an event that is still there. When that is because its new calendar is gone, the form puts it back
 * into its own one, and the next attempt saves the rest. Always fails, with the reason.
 */
export async function stayInCalendar(
  client: ApolloClient<object>,
  openEvent: OpenEvent,
  refusal: unknown,
): Promise<never> {
  const { seen, shown } = openEvent.getKept();
  const { calendar } = seen;
  if (shown.calendar.uid === calendar.uid || !getRefusalType(refusal)) throw refusal;
  // The form learns of the calendars, too.
  const asked = client.query({ query: CalendarsQuery, fetchPolicy: 'network-only', context: FROM_SERVER });
  const answer = await asked.catch(noop);
  if (!findOtherCalendar(answer?.data.calendars ?? [], shown.calendar.uid)) throw refusal;
  openEvent.restate((state) => ({ ...state, calendar }));
  throw new NewCalendarGoneError();
}
