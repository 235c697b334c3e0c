import { setUserTimezone } from '@/config/user-time';
import { isValidTimezone } from '@/foundation/dates';
import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import type { TimezoneOption } from './timezone-options';

interface TimezoneSettingsState {
  isLoading: boolean;
  options: readonly TimezoneOption[];
  /** There are no options because nobody could be asked for any. */
  hasSearchFailed: boolean;
  regionID: number | undefined;
  regionName: string | undefined;
  searchBy: string | undefined;
  timezone: string | undefined;
  timezoneOffsetInSeconds: number | undefined;
}

export const timezoneSettingsState = createGlobalState<TimezoneSettingsState>('calendar/timezone-settings', {
  isLoading: false,
  options: [],
  hasSearchFailed: false,
  regionID: undefined,
  regionName: undefined,
  searchBy: undefined,
  timezone: undefined,
  timezoneOffsetInSeconds: undefined,
});

// The first subscriber: screens that hear of a new zone must find "now" shifted already.
timezoneSettingsState.subscribe(({ timezone }) => setUserTimezone(timezone));

const createSelector = <K extends keyof TimezoneSettingsState>(field: K) =>
  createGlobalStateSelector(timezoneSettingsState, (state) => state[field]);

export const selectTimezoneIsLoading = createSelector('isLoading');
export const selectTimezoneOptions = createSelector('options');
export const selectTimezoneRegionId = createSelector('regionID');
export const selectTimezoneRegionName = createSelector('regionName');
/** None that this web view does not know: old ones lack the newer names. */
export const selectUserTimezone = createGlobalStateSelector(timezoneSettingsState, ({ timezone }) =>
  timezone && isValidTimezone(timezone) ? timezone : undefined,
);
