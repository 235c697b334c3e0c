import { gql } from '@apollo/client/core';
import { omit } from 'es-toolkit';
import { joinOperations, leaveOutFields, type SentChange } from '@/client/graphql';
import type { EventInput, EventURI, UpdateEventInput } from '@/client/graphql/documents';
import { type CalendarEvent, ReplannedError } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { isSameEnd } from '@/foundation/dates';
import { findMovedTime } from '@/offline/backend/recurrence';
import { isTimeMoved, isTimeReplanned, type KnownEvent, listTimeWords } from './is-replanned';
import { hasSameRule } from './part-finder';
import { toWordsInput } from './words';

export interface SentRule {
  recurrence?: EventInput['recurrence'];
}

interface SentSeries {
  base?: Partial<UpdateEventInput>;
  newUID?: string;
  calendarInput?: { newCalendar: string };
  event?: Partial<UpdateEventInput>;
  ownTimes?: object;
  recurrenceInput?: SentRule;
  turnInput?: SentRule;
}

interface KeptTimes {
  /** The series as it is until then. */
  series: CalendarEvent;
  times: readonly CalendarEvent[];
  /** What was known of it when the change was made. */
  former: readonly KnownEvent[];
  onGivenWay?: (() => void) | undefined;
  onJoined?: (() => void) | undefined;
}

/**
 * Whether a change leaves what others have given to single times meanwhile. One of all times means those, too, but may not take
 * them away.
 */
export const isForLaterTimes = ({ base, newUID, recurrenceInput }: SentSeries): boolean =>
  Boolean(base && (newUID || recurrenceInput?.recurrence === null));

const toHours = ({ from, to, fullDay }: Partial<UpdateEventInput> = {}) =>
  [Date.parse(from ?? ''), Date.parse(to ?? ''), Boolean(fullDay)].join();

/** Whether its series, or its event, has the hours and the rule of a change by now. */
export function bringsNoTimes(
  { base, event, ownTimes, recurrenceInput }: SentSeries,
  { recurrence }: CalendarEvent,
): boolean {
  const rule = recurrenceInput?.recurrence;
  if (!event?.from || ownTimes || toHours(event) !== toHours(base)) return false;
  if (!rule) return rule === undefined;
  return (
    Boolean(recurrence) && hasSameRule({ recurrence: rule }, { recurrence }) && isSameEnd(rule, recurrence)
  );
}

/** The hours go together with the rule. */
export function leaveOutTimes({ mutation, variables }: SentChange): SentChange {
  const { event = {} }: SentSeries = variables;
  return {
    mutation: leaveOutFields(mutation, ['turn', 'recurrence', 'own']),
    variables: { ...variables, event: omit(event, ['from', 'to', 'fullDay']) },
  };
}

/**
 * For a change of the later part of a series: the times to which others have given something of their own meanwhile keep that.
 * Where another rule would leave out one that they have planned anew, it gives way, and to end the series then fails.
 */
export function keepTimes(
  change: SentChange,
  { calendar, recurrenceID }: EventURI,
  { series, times, former, onGivenWay, onJoined }: KeptTimes,
): SentChange {
  const { mutation, variables } = change;
  const { newUID, calendarInput, event = {}, recurrenceInput, turnInput }: SentSeries = variables;
  if (!recurrenceID) return change;
  const timezone = getAccountTimezone();
  const chosen = recurrenceInput?.recurrence;
  const replanned = times.filter((time) => isTimeReplanned(time, former));
  if (chosen === null) {
    if (replanned.length > 0) throw new ReplannedError();
    return change;
  }
  const recurrence = chosen ?? turnInput?.recurrence ?? series.recurrence;
  const before = { ...series, from: recurrenceID };
  const after = { ...before, ...(event.from && { from: event.from }), recurrence };
  const isLeftOut = ({ recurrenceID: named, from }: CalendarEvent) =>
    !findMovedTime(after, named ?? from, timezone, before);
  if (chosen && replanned.some(isLeftOut)) {
    onGivenWay?.();
    return leaveOutTimes(change);
  }

  const kept = times.flatMap((time) => {
    const { from, to, fullDay } = time;
    const areHoursKept = event.from && isTimeMoved(time, former);
    const words = listTimeWords(time, former).filter((word) => event[word] !== undefined);
    const name = findMovedTime(after, time.recurrenceID ?? from, timezone, before);
    if (!name || !(areHoursKept || words.length > 0)) return [];
    if (words.length > 0) onGivenWay?.();
    else onJoined?.();
    const own = { ...(areHoursKept && { from, to, fullDay }), ...toWordsInput(time, words) };
    // By then it has moved with its series.
    const place = { uid: newUID, calendar: calendarInput?.newCalendar ?? calendar };
    return { uri: { ...place, recurrenceID: name }, own };
  });
  if (kept.length === 0) return change;
  const declarations = kept.map((_time, at) => `$uri${at}: EventURI!, $own${at}: UpdateEventInput!`);
  const fields = kept.map(
    (_time, at) => `kept${at}: updateEvent(uri: $uri${at}, recurrenceRange: ONE, event: $own${at}) { uid }`,
  );
  const addition = gql(`mutation KeepTimes(${declarations.join(', ')}) { ${fields.join(' ')} }`);
  const named = kept.flatMap(({ uri, own }, at) => [
    [`uri${at}`, uri],
    [`own${at}`, own],
  ]);
  return {
    mutation: joinOperations(mutation, addition),
    variables: { ...variables, ...Object.fromEntries(named) },
  };
}
