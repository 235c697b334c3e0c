/*
 * Extends a change of the later part of a series so that times planned anew by others survive it.
 * Each such time is looked up under the changed start and rule, and gets an update of its own in
 * the same mutation. If a newly chosen rule has no place for one of them, the change loses its
 * rule and hours instead.
 */
import { gql } from '@apollo/client/core';
import { omit } from 'es-toolkit';
import type { UpdateEventInput } from '@/client/graphql/documents';
import { type CalendarEvent, ReplannedError } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import type { EventRecord } from '@/offline/backend';
import { findMovedTime } from '@/offline/backend/recurrence';
import { isTimeMoved, isTimeRenamed } from '@/offline/moved-events';
import { joinOperations } from '../link/join-operations';
import { getEventUri } from './change-subject';
import type { GivingWay, SentChange, SentRule } from './give-way';
import { leaveOutFields } from './leave-out-fields';

interface SentSeries {
  newUID?: string;
  event?: Partial<UpdateEventInput>;
  recurrenceInput?: SentRule;
  turnInput?: SentRule;
}

interface KeptTimes extends Pick<GivingWay, 'onGivenWay' | 'onJoined'> {
  /** The series as it is until then. */
  series: CalendarEvent;
  times: readonly CalendarEvent[];
  /** What the device's copy had of it. */
  former: readonly EventRecord[];
}

/**
 * For new hours, another name or another rule of the later part of a series: the times that others have planned anew keep what
 * they have been given there. Where the rule would leave one of them out, it gives way, and to end the series then fails.
 */
export function keepTimes(
  change: SentChange,
  { series, times, former, onGivenWay, onJoined }: KeptTimes,
): SentChange {
  const { mutation, variables } = change;
  const { newUID, event = {}, recurrenceInput, turnInput }: SentSeries = variables;
  const { calendar, recurrenceID } = getEventUri(variables);
  if (!recurrenceID) return change;
  const timezone = getAccountTimezone();
  const chosen = recurrenceInput?.recurrence;
  // Null means that the series is to end, unlike undefined, which leaves the rule to the turned or
  // the present one.
  if (chosen === null) throw new ReplannedError();
  const recurrence = chosen ?? turnInput?.recurrence ?? series.recurrence;
  // Both series start at the split: `before` at the old time, `after` at the new one if the change
  // brings any.
  const before = { ...series, from: recurrenceID };
  const after = { ...before, ...(event.from && { from: event.from }), recurrence };
  const isLeftOut = ({ recurrenceID: named, from }: CalendarEvent) =>
    !findMovedTime(after, named ?? from, timezone, before);
  // Checked only for a chosen rule. Otherwise a time without a place is merely skipped below.
  if (chosen && times.some(isLeftOut)) {
    onGivenWay?.();
    return {
      mutation: leaveOutFields(mutation, ['turn', 'recurrence', 'own']),
      variables: { ...variables, event: omit(event, ['from', 'to', 'fullDay']) },
    };
  }

  const kept = times.flatMap((time) => {
    const { from, to, fullDay, title } = time;
    // Only what the change would overwrite needs keeping: without a new start the hours stay
    // anyway, and without a new title so does the name.
    const areHoursKept = event.from && isTimeMoved(time, former);
    const isTitleKept = event.title && isTimeRenamed(time, former);
    const name = findMovedTime(after, time.recurrenceID ?? from, timezone, before);
    if (!name || !(areHoursKept || isTitleKept)) return [];
    // One notice for each time: a kept title counts as giving way, even if the hours are kept as
    // well.
    if (isTitleKept) onGivenWay?.();
    else onJoined?.();
    const own = { ...(areHoursKept && { from, to, fullDay }), ...(isTitleKept && { title }) };
    // The update has to address the time by its name in the new series, not by the one it had
    // before.
    return { uri: { uid: newUID, calendar, recurrenceID: name }, own };
  });
  if (kept.length === 0) return change;
  // The index ties declarations, fields and variables together: two kept times give `$uri0`,
  // `$own0`, `$uri1` and `$own1`, filled under the same names below.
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
