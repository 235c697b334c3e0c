import { mapValues } from 'es-toolkit';
import type { EventEdit, EventFormState } from '@/components/form-model';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { getUserTimezone } from '@/config/user-time';
import { getDeviceTimezone, MS_IN_DAY, shiftFromTimezone, shiftToTimezone } from '@/foundation/dates';

/*
 * The form of a new event holds its hours as the device's clock shows them, wherever that is, but the last day of its rule as
 * a moment: by another clock it may lie on another day.
 */

/** Whose clock tells which day that moment means. Empty while the account is not known. */
export const getRuleZone = () =>
  USE_USER_TIMEZONE_FOR_EVENT_DATES ? getUserTimezone() : getDeviceTimezone();

/** With the last day that the form showed while the rule went by that zone. */
export function keepLastDay(state: EventFormState, zone?: string): EventFormState {
  const { recurrence, fullDay } = state;
  const until = Date.parse(recurrence.until ?? '');
  const current = getRuleZone();
  // A whole day's midnight names a date already.
  const isNamed = fullDay && until % MS_IN_DAY === 0;
  if (!until || isNamed || !zone || !current || zone === current) return state;
  const end = shiftFromTimezone(shiftToTimezone(new Date(until), zone), current);
  return { ...state, recurrence: { ...recurrence, until: end.toISOString() } };
}

/** What the form showed while the device and the account were in those zones, as it has to be held now. */
export function keepHours(
  state: EventFormState,
  device = getDeviceTimezone(),
  account = getUserTimezone(),
): EventFormState {
  const kept = keepLastDay(state, USE_USER_TIMEZONE_FOR_EVENT_DATES ? account : device);
  if (kept.fullDay) return kept;
  return { ...kept, from: shiftToTimezone(kept.from, device), to: shiftToTimezone(kept.to, device) };
}

/** Gives what the form shows at the call also later, when the device or the account may have got into other zones. */
export function holdHours(edit: EventEdit): () => EventEdit {
  const [device, account] = [getDeviceTimezone(), getUserTimezone()];
  const keep = (state: EventFormState) => keepHours(state, device, account);
  // By the device's clock, an event that is on its way keeps its moment.
  return () => (USE_USER_TIMEZONE_FOR_EVENT_DATES ? mapValues(edit, keep) : edit);
}
