import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { CalendarsQuery } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import { findOtherCalendar } from '@/client/models';
import { withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { CalendarGoneError } from './calendar-gone-error';

const LONGEST_QUESTION_MS = 10_000;

/** Fails with the reason, as far as it can be found out. The form learns of the calendars, too. */
export async function explainRefusal(
  client: Pick<GraphqlClient, 'query'>,
  error: unknown,
  chosenUid: string,
): Promise<never> {
  if (!getRefusalType(error)) throw error;
  const asked = client.query({ query: CalendarsQuery, fetchPolicy: 'network-only', context: FROM_SERVER });
  const answer = await withTimeout(asked, LONGEST_QUESTION_MS).catch(noop);
  const other = findOtherCalendar(answer?.data.calendars ?? [], chosenUid);
  throw other ? new CalendarGoneError(other) : error;
}
