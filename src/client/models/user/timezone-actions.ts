import { isValidTimezone } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { coreLoggerDispatchAPIError } from '@/foundation/page';
import { createGlobalAction } from '@/foundation/state';
import { getVexor } from '@/telemetry/radar';
import { timezoneSettingsState as state, toTimezoneOptions } from '@/ui/state';
import { fetchCityName, fetchSuggestedRegions } from './fetch-regions';

/** As the user's account has it. */
export interface AccountTimezone {
  name: string;
  regionID?: number | null;
  /** In seconds. */
  offset?: number | null;
}

export const setSearchBy = createGlobalAction(`${state.name}/setSearchBy`, async (searchBy: string) => ({
  regions: await fetchSuggestedRegions(searchBy),
  searchBy,
}));

let latestSearchUid: string | undefined;

state.on(setSearchBy.pending, ({ meta }) => {
  latestSearchUid = meta.uid;
  state.set(() => ({ isLoading: true }));
});
state.on(setSearchBy.fulfilled, ({ meta, payload: { regions, searchBy } }) => {
  // The user has typed on, and this answer was overtaken.
  if (meta.uid !== latestSearchUid) return;
  const hasSearchFailed = regions === undefined;
  state.set(() => ({ isLoading: false, options: toTimezoneOptions(regions), hasSearchFailed, searchBy }));
});
state.on(setSearchBy.rejected, ({ meta, error }) => {
  coreLoggerDispatchAPIError('rgn-sgt', error);
  if (meta.uid === latestSearchUid) state.set(() => ({ isLoading: false }));
});

export const initTimezone = createGlobalAction(
  `${state.name}/initTimezone`,
  async ({ name, regionID, offset }: AccountTimezone) => {
    if (!isValidTimezone(name)) getVexor().send('tzm-inv-tz', { dwh: { timezone: name } });
    return {
      regionID: regionID ?? undefined,
      regionName: await fetchCityName(regionID),
      timezone: name,
      timezoneOffsetInSeconds: offset ?? undefined,
    };
  },
);

let regionBefore: number | undefined;

state.on(initTimezone.pending, ({ meta }) => {
  regionBefore = state.get().regionID;
  // The zone does not wait for the name of its city, or the first screen would be drawn in the device's time.
  state.set(() => ({ isLoading: true, timezone: meta.arg.name }));
});
state.on(initTimezone.fulfilled, ({ payload }) => {
  const { regionID, regionName: knownName, timezone } = state.get();
  const isSameCity = regionID === payload.regionID;
  // The name took so long that the account has another zone by now, or the user has chosen another city.
  if (timezone !== payload.timezone || (regionID !== regionBefore && !isSameCity)) return;
  if (payload.regionName) setSearchBy(payload.regionName).catch(noop);
  // The service may fail to name again the city that is chosen already.
  const regionName = payload.regionName ?? (isSameCity ? knownName : undefined);
  state.set(() => ({ isLoading: false, ...payload, regionName }));
});
state.on(initTimezone.rejected, ({ error }) => {
  coreLoggerDispatchAPIError('rgn-lkp', error);
  state.set(() => ({ isLoading: false }));
});

const toKey = (zone?: string, regionID?: number | null) => `${zone} ${regionID ?? ''}`;

let latestRun: ReturnType<typeof initTimezone> | undefined;
let latestKey = '';

/**
 * Once for each zone that the account has: at the start a copy may tell the former one. Nobody needs to wait for it: a
 * failure is reported here.
 */
export function initTimezoneOnce(account: AccountTimezone): ReturnType<typeof initTimezone> {
  const key = toKey(account.name, account.regionID);
  const { timezone, regionID } = state.get();
  const isKnown = key === latestKey || key === toKey(timezone, regionID);
  latestKey = key;
  if (!latestRun || !isKnown) {
    latestRun = initTimezone(account);
    latestRun.catch(noop);
  }
  return latestRun;
}
