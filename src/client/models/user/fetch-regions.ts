import { fetchRegionLookup, fetchRegionSuggest } from '@/client/rest';
import { noop } from '@/foundation/functions';
import { getMember, hasKey, isArray } from '@/foundation/guards';
import { getKeyValueStorage } from '@/storage/key-value';
import { toTimezoneOptions } from '@/ui/state';

async function askForCityName(regionID?: number | null): Promise<string | undefined> {
  try {
    const { body } = await fetchRegionLookup(regionID ? [String(regionID)] : []);
    const data = getMember(body, 'data');
    const regions = hasKey(data, 'regions') && isArray(data.regions) ? data.regions : [];
    // The first element is a record of regions, or a region itself.
    const [city] = toTimezoneOptions(hasKey(regions[0], 'cityName') ? regions : regions[0]);
    return city?.regionName;
  } catch {
    return undefined;
  }
}

/**
 * When the service fails, as without a network, the name that it gave before. Nothing if there is none: the zone works
 * without the name of its city.
 */
export async function fetchCityName(regionID?: number | null): Promise<string | undefined> {
  const name = await askForCityName(regionID);
  // Without an id the service names the city in which it sees the device, which may be another one tomorrow.
  if (!regionID) return name;
  const key = `city-name-${regionID}`;
  const storage = await getKeyValueStorage();
  if (!name) return (await storage.getItem(key).catch(noop)) ?? undefined;
  storage.setItem(key, name).catch(noop);
  return name;
}

/** Nothing when the service fails, which is not the same as finding none. */
export async function fetchSuggestedRegions(query: string): Promise<unknown> {
  try {
    const { body } = await fetchRegionSuggest({ q: query });
    return hasKey(body, 'regions') ? body.regions : undefined;
  } catch {
    return undefined;
  }
}
