import { Calendar, type EventURI, FetchEvent } from '@/client/graphql/documents';
import { type CalendarEvent, getNewestEventVariables, toDisplayDates } from '@/client/models';
import { formatDayMonth } from '@/config/date-texts';
import { toLocalDate } from '@/foundation/dates';
import type { ExecuteOffline } from '../link/local-executor';
import { getEventUri, getOneTime, getOperationSubject, type NamedOperation } from './change-subject';
import { getChangeTitle, type HttpQueueParams } from './http-queue';

type Description = Pick<HttpQueueParams, 'title' | 'day'>;

function toDayText(event: CalendarEvent): string {
  const { from, fullDay } = toDisplayDates(event);
  return formatDayMonth(toLocalDate(from, fullDay));
}

/**
 * How the person knows what is about to be changed. An answer, a deletion or a new time names it only by the uid, and a
 * title says nothing of which time of a series is meant: the local copy knows.
 */
export async function describeChange(
  executeOffline: ExecuteOffline,
  change: NamedOperation,
  params: HttpQueueParams,
): Promise<Description> {
  const title = getChangeTitle(params);
  const uri = getEventUri(change.variables);
  const isOneTime = getOneTime(change.variables) !== undefined;
  if (title && !isOneTime) return { title };
  const { calendars, calendarPart } = getOperationSubject(change);
  if (calendarPart !== 'none') {
    const question = { operationName: 'Calendar', query: Calendar, variables: { uid: calendars[0] } };
    const { data } = await executeOffline(question);
    return { title: title ?? data?.calendar?.title };
  }
  const ask = async (named: EventURI): Promise<CalendarEvent | undefined> => {
    const variables = getNewestEventVariables(named);
    return (await executeOffline({ operationName: 'FetchEvent', query: FetchEvent, variables })).data?.event;
  };
  // The screen may not know yet that the series has got another hour, and calls the time by the old one.
  const askSeries = async (from: string) => {
    const series = await ask({ ...uri, recurrenceID: null });
    return series && { ...series, from };
  };
  const event = (await ask(uri)) ?? (uri.recurrenceID ? await askSeries(uri.recurrenceID) : undefined);
  return { title: title ?? event?.title, day: isOneTime && event ? toDayText(event) : undefined };
}
