import { fetchRegionLookup } from '@/client/rest';
import { getSsrProps } from '@/config';
import { getTimezoneOffset, SECONDS_IN_MINUTE } from '@/foundation/dates';
import { CoreError } from '@/foundation/errors';
import { hasKey, isArray, isString } from '@/foundation/guards';
import { getVexor } from '@/telemetry/radar';
import { type OfferedZone, TIMEZONE_BY_OFFSET } from './timezone-by-offset';

/** A zone whose clocks show what the device's do: the region in which the server sees the user, else a known city. */
export async function findOfferedZone(deviceOffsetMinutes: number): Promise<OfferedZone | undefined> {
  const { regionId, timezoneOffsetInSeconds } = getSsrProps()?.currentUserRegion ?? {};
  const serverRegionId = Number(regionId) || undefined;
  if (
    serverRegionId &&
    timezoneOffsetInSeconds &&
    timezoneOffsetInSeconds / SECONDS_IN_MINUTE === deviceOffsetMinutes
  ) {
    const zone = await lookUpZone(serverRegionId);
    getVexor().send('tzm-g-rb-tz', { dwh: { applyTimezoneId: zone.regionID } });
    return zone;
  }

  const city = TIMEZONE_BY_OFFSET[deviceOffsetMinutes];
  // In summer many of the cities are an hour ahead: whoever agreed to one of them would be asked again.
  const zone =
    city && getTimezoneOffset(city.timezone, new Date()) === deviceOffsetMinutes ? city : undefined;
  getVexor().send('tzm-g-rb-tz', { dwh: { applyTimezoneId: zone?.regionID, rbTimezoneId: serverRegionId } });
  return zone;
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
