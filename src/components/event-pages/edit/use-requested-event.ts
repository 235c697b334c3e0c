import { useMemo, useState } from 'react';
import { useLocation } from 'react-router';
import { getEventCacheId } from '@/client/graphql';
import type { CalendarEvent } from '@/client/models';
import { useEventQuery } from '@/components/services';
import { isNetworkError, toError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import {
  getSearchParams,
  normalizeUrlParams,
  type OpenEventParams,
  parseOpenEventActionParams,
} from '@/navigation';

interface Request {
  params?: OpenEventParams;
  parseError?: Error;
}

function readRequest(search: string): Request {
  try {
    return { params: parseOpenEventActionParams(normalizeUrlParams(getSearchParams(search))) };
  } catch (error) {
    return { parseError: toError(error) };
  }
}

/**
 * The server keeps the rule with the series alone. Without it an occurrence would read "Не повторять", and neither
 * could its repeats be ended nor would they follow it to another weekday.
 */
function useWithSeriesRule(event: CalendarEvent | undefined): CalendarEvent | undefined {
  const lacksRule = Boolean(event?.recurrenceID) && !event?.recurrence;
  const series = useEventQuery({
    eventUID: event?.uid ?? '',
    calendarUID: event?.calendar.uid ?? '',
    skip: !lacksRule,
  });
  const recurrence = lacksRule ? series.event?.recurrence : undefined;
  return useMemo(() => (event && recurrence ? { ...event, recurrence } : event), [event, recurrence]);
}

/** The event that the address named when the page opened. */
export function useRequestedEvent() {
  const { search } = useLocation();
  const [{ params, parseError }] = useState(() => readRequest(search));
  const [calendarUID, setCalendarUID] = useState(params?.calendar ?? '');
  const eventUID = params?.uid ?? '';
  const recurrentID = params?.recurrenceId ?? null;
  const query = useEventQuery({ eventUID, calendarUID, recurrentID, skip: !params });

  // A refetch that fails must not take the form away from under the user's fingers.
  const [lastEvent, setLastEvent] = useState<CalendarEvent>();
  if (query.event && query.event !== lastEvent) setLastEvent(query.event);

  const event = useWithSeriesRule(query.event ?? lastEvent);
  const error = parseError ?? query.error;
  return {
    event,
    error,
    /** The last request has ended and brought no event. */
    isMissing: !query.loading && (Boolean(error) || !query.event),
    isUnreachable: isNetworkError(error),
    cacheId: getEventCacheId({ uid: eventUID, recurrenceID: recurrentID, calendar: { uid: calendarUID } }),
    /** An event that has moved is asked for in its new calendar. A failure shows in `error`. */
    reload(currentCalendarUid = calendarUID): void {
      if (currentCalendarUid !== calendarUID) setCalendarUID(currentCalendarUid);
      else if (params) query.refetch().catch(noop);
    },
  };
}
