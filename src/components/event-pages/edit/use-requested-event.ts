import { useApolloClient } from '@apollo/client';
import { type RefObject, useEffect, useMemo, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { getEventCacheId } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { getErrorStatus, isRefusalStatus } from '@/client/http';
import { type CalendarEvent, fetchNewestEvent } from '@/client/models';
import { onRetryTime, useIsStuck } from '@/client/network';
import { useSettleAnswerFromLink } from '@/components/controls';
import { useEventQuery } from '@/components/event-services';
import type { EventFormState } from '@/components/form-model';
import { SAME_NIGHT_MS } from '@/foundation/dates';
import { isNetworkError, toError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { useLatestCallback, useSingleRun } from '@/foundation/state/react';
import {
  getSearchParams,
  normalizeUrlParams,
  type OpenEventParams,
  parseOpenEventActionParams,
} from '@/navigation';
import { hasTimes } from './has-times';
import { findRenamed, isOutdated } from './saving/own-saves';
import { searchMovedEvent } from './search-moved-event';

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

function toPresentUri(params: OpenEventParams | undefined): EventURI {
  const { uid = '', calendar = '', recurrenceId } = params ?? {};
  const uri = { uid, calendar, recurrenceID: recurrenceId || null };
  const renamed = findRenamed(uri);
  // Within its series another time may go by that name now.
  return renamed && renamed.uid !== uid ? renamed : uri;
}

const isRefusal = (error: unknown) => !isNetworkError(error) && isRefusalStatus(getErrorStatus(error));

/** What a save here has just changed is not shown as it was: its time may not even be there any more. */
const isAwaited = ({ loading, event }: ReturnType<typeof useEventQuery>) =>
  loading && Boolean(event && isOutdated(event));

/**
 * The server keeps the rule with the series alone. Without it an occurrence would read "Не повторять", and neither
 * could its repeats be ended nor would they follow it to another weekday.
 */
function useWithSeriesRule(event: CalendarEvent | undefined, uri: EventURI) {
  // An address may name anything as its time, and the series must not pass for that.
  const isTimeAsked = !Number.isNaN(Date.parse(uri.recurrenceID ?? ''));
  const lacksRule = Boolean(event ? event.recurrenceID : isTimeAsked) && !event?.recurrence;
  const series = useEventQuery({
    eventUID: event?.uid ?? uri.uid,
    calendarUID: event?.calendar.uid ?? uri.calendar,
    skip: !lacksRule,
  });
  // With a newer copy of this time: others may have moved another day of its series, too.
  const known = useRef(event);
  const refetchRule = useLatestCallback(series.refetch);
  useEffect(() => {
    const before = known.current;
    known.current = event;
    if (lacksRule && before && before.updatedAt !== event?.updatedAt) refetchRule().catch(noop);
  }, [event, lacksRule, refetchRule]);
  const recurrence = lacksRule && !isAwaited(series) ? series.event?.recurrence : undefined;
  return {
    event: useMemo(() => (event && recurrence ? { ...event, recurrence } : event), [event, recurrence]),
    isRuleLoading: lacksRule && !recurrence && (series.error ? !isRefusal(series.error) : series.loading),
    refetchRule,
    series: series.event,
  };
}

/** The server goes by the day of a time, on which the night before may begin since others have moved them all. */
function isOtherNight({ recurrenceID }: EventURI, event: CalendarEvent | undefined): boolean {
  const distance = Date.parse(event?.recurrenceID ?? '') - Date.parse(recurrenceID ?? '');
  return Math.abs(distance) >= SAME_NIGHT_MS;
}

/** Follows an event that others have moved. True while it is looked for. */
function useMovedEvent(
  uri: EventURI,
  isMissing: boolean,
  versions: RefObject<readonly CalendarEvent[]>,
  onFound: (uri: EventURI) => void,
): boolean {
  const client = useApolloClient();
  const [goneUri, setGoneUri] = useState<EventURI>();
  const [attempts, setAttempts] = useState(0);
  const isGone = isMissing && uri === goneUri;
  const follow = useLatestCallback(onFound);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt is a search.
  useEffect(() => {
    if (!isMissing) return;
    let isLeft = false;
    const readSeries = async () =>
      (await import('@/offline/moved-events')).findVersion(versions.current, uri);
    void searchMovedEvent(client, uri, { readSeries })
      .catch(noop)
      .then((found) => {
        if (isLeft) return;
        if (found) follow(found);
        else setGoneUri(uri);
      });
    return () => {
      isLeft = true;
    };
  }, [client, isMissing, uri, versions, follow, attempts]);
  // Nobody may have been able to tell, or the device be catching up with what others have done.
  useEffect(() => (isGone ? onRetryTime(() => setAttempts((former) => former + 1)) : undefined), [isGone]);

  return isMissing && !isGone;
}

/** The event that the address named when the page opened. */
export function useRequestedEvent() {
  const { search } = useLocation();
  const [{ params, parseError }] = useState(() => readRequest(search));
  const [uri, setUri] = useState(() => toPresentUri(params));
  const client = useApolloClient();
  const query = useEventQuery({
    eventUID: uri.uid,
    calendarUID: uri.calendar,
    recurrentID: uri.recurrenceID,
    skip: !params,
  });
  useSettleAnswerFromLink(async () => (await fetchNewestEvent(client, uri))?.status);
  const answer = query.event && !isAwaited(query) && hasTimes(query.event) ? query.event : undefined;
  const isStuck = useIsStuck(query.loading);
  const [isRetrying, run] = useSingleRun();

  const hasNoEvent = query.error ? isRefusal(query.error) : !answer;
  const isMissing = !query.loading && hasNoEvent;
  // One with odd dates is where it was.
  const isOdd = Boolean(query.event) && !answer;
  const isElsewhere = (isMissing && !isOdd) || isOtherNight(uri, answer);
  /** Of its series, as far as this page has seen them; the newest is the first. */
  const versions = useRef<readonly CalendarEvent[]>([]);
  const isSought = useMovedEvent(uri, isElsewhere && Boolean(params), versions, setUri);
  const found = isSought ? undefined : answer;

  // A refetch that fails must not take the form away from under the user's fingers.
  const [lastEvent, setLastEvent] = useState<CalendarEvent>();
  if (found && found !== lastEvent) setLastEvent(found);

  const { event, isRuleLoading, refetchRule, series } = useWithSeriesRule(found ?? lastEvent, uri);
  useEffect(() => {
    if (series) versions.current = [series, ...versions.current];
  }, [series]);
  return {
    event,
    isRuleLoading,
    uri,
    error: parseError ?? query.error,
    /** The server has answered that there is no such event. */
    isNotFound: isMissing && !isSought,
    /** Why the last request has brought no answer. */
    failure: hasNoEvent || isRetrying ? undefined : query.error,
    isStuck,
    cacheId: getEventCacheId({ ...uri, calendar: { uid: uri.calendar } }),
    /** An event that a save has moved is asked for where it is now. A failure shows in `error`. */
    reload(now?: Pick<EventFormState, 'uid' | 'calendar' | 'recurrenceID'>): void {
      if (isRuleLoading) refetchRule().catch(noop);
      if (now && event && getEventCacheId(now) !== getEventCacheId(event))
        setUri({ uid: now.uid, calendar: now.calendar.uid, recurrenceID: now.recurrenceID });
      else if (params) query.refetch().catch(noop);
    },
    /** The server refuses a change of what it does not find. The last search may have failed, or others have moved it since. */
    searchAgain(): void {
      setUri((latest) => ({ ...latest }));
      query.refetch().catch(noop);
    },
    retry: () => run(() => query.refetch().catch(noop)),
  };
}
