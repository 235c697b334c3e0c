import { differenceInCalendarDays } from 'date-fns';
import { once } from 'es-toolkit';
import type { EventInput } from '@/client/graphql/documents';
import { type CalendarEvent, type EventClient, fetchSeries } from '@/client/models';
import type { EventUpdateInput } from '@/components/event-form';
import { type EventFormState, getLocalStart, getUsualStart, moveByDays } from '@/components/form-model';
import { getDaysAhead } from '@/components/recurrence';
import { RecurrenceRange } from '@/config';
import { getAccountTimezone } from '@/config/user-time';
import {
  getClockReading,
  getTurn,
  hasSameDays,
  isSameEnd,
  MS_IN_DAY,
  turnNights,
  turnRule,
} from '@/foundation/dates';
import { toUserZoneIfEnabled } from '@/ui/view-state';

type Rule = NonNullable<EventInput['recurrence']>;
type Times = Pick<EventFormState, 'from' | 'to' | 'fullDay'>;

export interface SeriesEdit {
  base: EventFormState;
  edited: EventFormState;
  /** The person chose another rule, or none. */
  isRuleChosen: boolean;
}

/** A form asks for it as it opens: by the time of the save, a release may have removed its files. */
export const loadSeriesCode = () =>
  Promise.all([
    import('@/offline/backend/editing'),
    import('@/offline/backend/recurrence'),
    import('@/offline/moved-events'),
    import('./keep-later-times'),
  ]);

export const toInstant = (date: Date, fullDay: boolean) =>
  (fullDay ? date : toUserZoneIfEnabled(date)).toISOString();

const isOnOtherDay = (base: Times, edited: Times) =>
  differenceInCalendarDays(getLocalStart(edited), getLocalStart(base)) !== 0;

/** By how many days the account counts the event otherwise once it is edited, apart from the days that the form shows. */
const countTurnedDays = (usual: Parameters<typeof getDaysAhead>[0], edited: Times) =>
  getDaysAhead({ start: getLocalStart(edited), fullDay: edited.fullDay }) - getDaysAhead(usual);

/** The clocks of the device may show another day than those of the account, by which the series repeats. */
function isOnUsualDay(usual: Parameters<typeof getDaysAhead>[0], times: Times): boolean {
  return differenceInCalendarDays(getLocalStart(times), usual.start) + countTurnedDays(usual, times) === 0;
}

const turn = (time: string, days: number) => new Date(Date.parse(time) + days * MS_IN_DAY).toISOString();

/**
 * Tuesday and Friday, 18:00, in New York are Wednesday and Saturday in Moscow, but at noon they are not. Gives the series
 * as it has to be before it gets another time of day, so that the shown days stay.
 */
function turnSeries(series: CalendarEvent, start: string, edited: Times) {
  const { recurrence } = series;
  const days = countTurnedDays({ start: getUsualStart(start, series), fullDay: series.fullDay }, edited);
  const turned = days && recurrence ? turnRule(recurrence, days) : undefined;
  // The server takes a rule of one day along by itself.
  if (!recurrence || !turned || getTurn(recurrence, turned) === 0) return { series, start };
  const { until, exdates: _exdates, ...named } = turned;
  const rule: Rule = { ...named, freq: recurrence.freq, until: until && turn(until, days) };
  const [from, to] = [turn(series.from, days), turn(series.to, days)];
  return {
    series: { ...series, from, to, recurrence: { ...turned, ...rule } },
    start: turn(start, days),
    rule,
  };
}

/**
 * The rule that the series needs beside its new times. It comes from the series as it is now: the form may never have
 * got it, and since then somebody may have ended it.
 */
async function getSentRule(
  getSeries: () => Promise<CalendarEvent | null>,
  { uri, recurrence: rule, recurrenceRange }: EventUpdateInput,
  { base, edited, isRuleChosen }: SeriesEdit,
): Promise<Pick<EventUpdateInput, 'recurrence' | 'turnedRule'>> {
  const [series, [{ moveSeries }, { getRemainingCount }, { noteFormer }]] = await Promise.all([
    getSeries(),
    loadSeriesCode(),
  ]);
  // The server refuses what it does not know.
  if (!series?.recurrence) return { recurrence: rule };
  noteFormer(series);
  const timezone = getAccountTimezone();
  const start = uri.recurrenceID ?? series.from;
  const isSplit = recurrenceRange === RecurrenceRange.FOLLOWING;
  const count = isSplit ? getRemainingCount(series, Date.parse(start), timezone) : series.recurrence.count;

  const changed = {
    ...series,
    from: isSplit ? start : series.from,
    recurrence: { ...series.recurrence, count },
  };
  const [from = 0, to = 0] = [getUsualStart(start, series), getLocalStart(edited)].map(getClockReading);
  // Over midnight, as the form shows it, all nights go along, and so do the account's days.
  const isNight = !edited.fullDay && !series.fullDay && turnNights(base.recurrence, from, to);
  const turned = isNight ? { series: changed, start } : turnSeries(changed, start, edited);
  const turnedRule = turned.rule;
  if (isRuleChosen) {
    const isEndKept = isSameEnd(base.recurrence, edited.recurrence);
    const isEndedSince = !isSameEnd(base.recurrence, series.recurrence);
    const end = isEndKept && isEndedSince ? { until: series.recurrence.until, count } : {};
    return { turnedRule, recurrence: rule && { ...rule, ...end } };
  }
  // On its day, only the clocks of the account may show another one, and the server knows those.
  if (!isOnOtherDay(base, edited)) return { turnedRule };
  const { fullDay } = edited;
  const times = { from: toInstant(edited.from, fullDay), to: toInstant(edited.to, fullDay), fullDay };
  const { recurrence } = moveSeries(turned.series, Date.parse(turned.start), times, timezone, {
    isFirst: isSplit,
  }).series;
  if (!recurrence || (!rule && hasSameDays(recurrence, turned.series.recurrence ?? {})))
    return { turnedRule };
  const { freq, interval, weekdays, monthdays, months } = recurrence;
  // Working days that became the weekend are more than one day that moved.
  const shown: Partial<Rule> = (base.recurrence.freq !== 'never' && rule) || {};
  const isOfOtherDays = shown.weekdays?.length !== weekdays?.length;
  const days = { freq, interval, weekdays, monthdays, months, ...(isOfOtherDays && shown) };
  return { turnedRule, recurrence: { ...days, until: recurrence.until, count: recurrence.count } };
}

/** An exception that stays on a day of its own, while only the time of day changes for all. */
function splitTimes(usualStart: Date, base: Times, edited: Times): { series: Times; own?: Times } {
  const { from, to, fullDay } = edited;
  const distance = differenceInCalendarDays(usualStart, getLocalStart(base));
  if (distance === 0 || isOnOtherDay(base, edited)) return { series: edited };
  return { series: moveByDays(edited, distance), own: { from, to, fullDay } };
}

/** What a change of a series, or of its later part, asks of the server beyond that of a single event. */
export async function changeSeries(
  client: EventClient,
  input: EventUpdateInput,
  edit: SeriesEdit,
): Promise<EventUpdateInput> {
  const { base, edited, isRuleChosen } = edit;
  if (!input.event.from || input.recurrence === null) return input;

  const { recurrence: _rule, ...withoutRule } = input;
  const { recurrenceID } = input.uri;
  const getSeries = once(() => fetchSeries(client, input.uri));
  // The open time may be a whole day by itself, or by itself be none. Midnight in Greenwich is the date of a whole day, but
  // an evening in New York, too.
  const fullDay = recurrenceID
    ? Date.parse(recurrenceID) % MS_IN_DAY === 0 && Boolean((await getSeries())?.fullDay)
    : base.fullDay;
  const usualStart = recurrenceID ? getUsualStart(recurrenceID, { fullDay }) : getLocalStart(base);
  const usual = { start: usualStart, fullDay };
  const isMoved = isOnOtherDay(base, edited);
  const isTurned = countTurnedDays(usual, edited) !== 0;
  // Then it is no exception with a day of its own either, even if the device shows one. Whole days are those that it shows.
  const isDayKept =
    !isMoved && !(edited.fullDay && isTurned) && [base, edited].every((times) => isOnUsualDay(usual, times));
  const isRuleAffected = input.recurrence !== undefined || isMoved || (!isDayKept && isTurned);
  const rules = isRuleAffected ? await getSentRule(getSeries, input, edit) : {};
  const isException = Boolean(recurrenceID) && !isRuleChosen && !isDayKept;
  const { series, own } = isException ? splitTimes(usualStart, base, edited) : { series: edited };
  return {
    ...withoutRule,
    event: { ...input.event, from: series.from, to: series.to, fullDay: series.fullDay },
    ...rules,
    ...(own && { ownTimes: own }),
    // A series that was opened as a whole moves with its first time.
    ...(!recurrenceID && {
      uri: { ...input.uri, recurrenceID: toInstant(base.from, base.fullDay) },
      recurrenceRange: RecurrenceRange.ALL,
    }),
  };
}
