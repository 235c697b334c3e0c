import { differenceInCalendarDays } from 'date-fns';
import { mapValues } from 'es-toolkit';
import { type EventEdit, type EventFormState, followStart } from '@/components/form-model';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getAccountTimezone, getUserTimezone } from '@/config/user-time';
import {
  getDeviceTimezone,
  type Interval,
  MS_IN_DAY,
  shiftFromTimezone,
  shiftToTimezone,
  turnRule,
} from '@/foundation/dates';

/*
 * The form of a new event holds its hours as the device's clock shows them, wherever that is, but the last day of its rule as
 * a moment: by another clock it may lie on another day.
 */

/** The zone whose clock the form shows. Whatever books rooms for it must show the same hours. */
export function getFormTimezone(): string {
  return USE_USER_TIMEZONE_FOR_EVENT_DATES ? getAccountTimezone() : getDeviceTimezone();
}

/** With the last day that the form showed while the rule went by that zone. */
export function keepLastDay(state: EventFormState, zone?: string): EventFormState {
  const { recurrence, fullDay } = state;
  const until = Date.parse(recurrence.until ?? '');
  const current = getFormTimezone();
  // A whole day's midnight names a date already.
  const isNamed = fullDay && until % MS_IN_DAY === 0;
  if (!until || isNamed || !zone || zone === current) return state;
  const end = shiftFromTimezone(shiftToTimezone(new Date(until), zone), current);
  return { ...state, recurrence: { ...recurrence, until: end.toISOString() } };
}

/** What the form showed while the device and the account were in those zones, as it has to be held now. */
export function keepHours(
  state: EventFormState,
  device = getDeviceTimezone(),
  account = getUserTimezone(),
): EventFormState {
  // Before the account was known, the device's clock told the day.
  const kept = keepLastDay(state, (USE_USER_TIMEZONE_FOR_EVENT_DATES && account) || device);
  if (kept.fullDay) return kept;
  return { ...kept, from: shiftToTimezone(kept.from, device), to: shiftToTimezone(kept.to, device) };
}

/** At the same moment by another clock. It may lie on another day there, and so do all others of its rule. */
export function moveToClock(
  state: EventFormState,
  { from, to }: Interval,
  formerStart = state.from,
): EventFormState {
  const recurrence =
    turnRule(state.recurrence, differenceInCalendarDays(from, formerStart)) ??
    followStart(state.recurrence, formerStart, from);
  return { ...state, from, to, recurrence };
}

/** What is to take place at the same moment, though the device was in that zone. New dates have their rows drawn anew. */
export function keepMoment(state: EventFormState, device: string): EventFormState {
  const { from, to, fullDay } = state;
  if (fullDay || device === getDeviceTimezone()) return state;
  return moveToClock(state, { from: new Date(from), to: new Date(to) }, shiftToTimezone(from, device));
}

/** Gives what the form shows at the call also later, when the device or the account may have got into other zones. */
export function holdHours(edit: EventEdit): () => EventEdit {
  const [device, account] = [getDeviceTimezone(), getUserTimezone()];
  // By the device's clock, an event that is on its way keeps its moment.
  const keep = (state: EventFormState) =>
    USE_USER_TIMEZONE_FOR_EVENT_DATES ? keepHours(state, device, account) : keepMoment(state, device);
  return () => mapValues(edit, keep);
}
