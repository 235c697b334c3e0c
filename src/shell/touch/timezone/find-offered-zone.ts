import { fetchSuggestedRegions } from '@/client/models';
import { fetchRegionLookup } from '@/client/rest';
import { getSsrProps } from '@/config';
import {
  DAYS_IN_WEEK,
  getDeviceTimezone,
  getTimezoneOffset,
  MS_IN_DAY,
  SECONDS_IN_MINUTE,
} from '@/foundation/dates';
import { CoreError } from '@/foundation/errors';
import { hasKey, isArray, isString } from '@/foundation/guards';
import { getVexor } from '@/telemetry/radar';
import { toTimezoneOptions } from '@/ui/state';
import { getDeviceOffset } from './device-offer';
import { type OfferedZone, TIMEZONE_BY_OFFSET } from './timezone-by-offset';

const WEEKS_IN_YEAR = 52;

/** Its clocks show what the device's do, and are changed when they are: whoever agrees has the right hours all year. */
function hasDeviceHours({ timezone }: OfferedZone): boolean {
  const now = Date.now();
  return Array.from(
    { length: WEEKS_IN_YEAR },
    (_, week) => new Date(now + week * DAYS_IN_WEEK * MS_IN_DAY),
  ).every((date) => getTimezoneOffset(timezone, date) === getDeviceOffset(date));
}

/**
 * The device's own zone where somebody knows it, or one with the same hours: the server, by the region in which it sees
 * the user, the region service, or the table. One that only agrees with the device today is the last resort.
 */
export async function findOfferedZone(deviceOffsetMinutes: number): Promise<OfferedZone | undefined> {
  const { regionId, timezoneOffsetInSeconds } = getSsrProps()?.currentUserRegion ?? {};
  const serverRegionId = Number(regionId) || undefined;
  const isSeenHere =
    timezoneOffsetInSeconds && timezoneOffsetInSeconds / SECONDS_IN_MINUTE === deviceOffsetMinutes;
  const seen = serverRegionId && isSeenHere ? [await lookUpZone(serverRegionId)] : [];
  const deviceTimezone = getDeviceTimezone();
  const suggested = await suggestCities(deviceTimezone);
  const cities = [...seen, ...(suggested ?? []), ...Object.values(TIMEZONE_BY_OFFSET)];
  const zone =
    cities.find(({ timezone }) => timezone === deviceTimezone) ??
    cities.find(hasDeviceHours) ??
    // The service may know a better one as soon as it answers.
    (suggested &&
      cities.find(({ timezone }) => getTimezoneOffset(timezone, new Date()) === deviceOffsetMinutes));
  const applyTimezoneId = zone?.regionID;
  const rbTimezoneId = applyTimezoneId === serverRegionId ? undefined : serverRegionId;
  getVexor().send('tzm-g-rb-tz', { dwh: { applyTimezoneId, rbTimezoneId } });
  return zone;
}

/**
 * The city that the zone is named after, as in "America/New_York", and those that the service names unasked. Nothing when it
 * does not answer.
 */
async function suggestCities(deviceTimezone: string): Promise<OfferedZone[] | undefined> {
  const city = deviceTimezone.replace(/.*\//, '').replaceAll('_', ' ');
  const found = await Promise.all([city, ''].map(fetchSuggestedRegions));
  if (found.every((regions) => regions === undefined)) return undefined;
  return found
    .flatMap(toTimezoneOptions)
    .map(({ value, timezone, regionName }) => ({ regionID: value, timezone, regionName }));
}

async function lookUpZone(regionID: number): Promise<OfferedZone> {
  const { body } = await fetchRegionLookup([String(regionID)]);
  const data = hasKey(body, 'data') ? body.data : body;
  const [first] = hasKey(data, 'regions') && isArray(data.regions) ? data.regions : [];
  // The service sends the region itself, or a record of regions by their ids.
  const id = String(regionID);
  const region = hasKey(first, id) ? first[id] : first;
  if (
    hasKey(region, 'timezone') &&
    isString(region.timezone) &&
    hasKey(region, 'cityName') &&
    isString(region.cityName)
  ) {
    return { regionID, timezone: region.timezone, regionName: region.cityName };
  }
  throw new CoreError('[checkDeviceTimezone] the answer does not hold the region', { detail: { regionID } });
}
