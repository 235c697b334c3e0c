import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { CalendarsQuery, UserQuery } from '@/client/graphql/documents';
import { getRefusalType } from '@/client/http';
import {
  type DetailedCalendar,
  deletedCalendarUids,
  findOtherCalendar,
  listCalendarsForEvent,
} from '@/client/models';
import { selectIsOnline } from '@/client/network';
import { FOUNDATION_ENABLED } from '@/config/constants';
import { sleep, withTimeout } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { selectActiveCalendarUid } from '@/ui/state';
import { CalendarGoneError } from './calendar-gone';

const LONGEST_QUESTION_MS = 10_000;
/** The form has waited for them already. */
const LONGEST_SECOND_WAIT_MS = 3000;

/**
 * The one that a new event gets by itself, for a save that comes before it. Fails when the calendars cannot be had; where
 * nobody answers, the server chooses.
 */
export async function learnCalendar(
  client: Pick<GraphqlClient, 'query'>,
): Promise<DetailedCalendar | undefined> {
  const questions = Promise.all([
    client.query({ query: UserQuery, errorPolicy: 'none' }),
    client.query({ query: CalendarsQuery, errorPolicy: 'none' }),
  ]);
  // Without a network offline mode, too, has no calendar yet to put the event into. Elsewhere the save fails, and says so.
  const mayGoAhead = () => selectIsOnline() || !FOUNDATION_ENABLED;
  const overdue = sleep(LONGEST_SECOND_WAIT_MS).then(() => (mayGoAhead() ? undefined : questions));
  const answers = await Promise.race([questions, overdue]);
  if (!answers) return undefined;
  const [{ data: account }, { data }] = answers;
  if (!account.user) return undefined;
  const { value: deletedUids } = deletedCalendarUids.state.get();
  const kept = data.calendars.filter(({ uid }) => !deletedUids.includes(uid));
  const offered = listCalendarsForEvent(kept, account.user, 'create');
  return offered.find(({ uid }) => uid === selectActiveCalendarUid()) ?? offered[0];
}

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
