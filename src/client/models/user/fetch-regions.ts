import { fetchRegionLookup, fetchRegionSuggest } from '@/client/rest';
import { getMember, hasKey, isArray } from '@/foundation/guards';
import { toTimezoneOptions } from '@/ui/state';

/** Nothing when the service fails: the zone works without the name of its city. */
export async function fetchCityName(regionID?: number | null): Promise<string | undefined> {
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

/** Nothing when the service fails, which is not the same as finding none. */
export async function fetchSuggestedRegions(query: string): Promise<unknown> {
  try {
    const { body } = await fetchRegionSuggest({ q: query });
    return hasKey(body, 'regions') ? body.regions : undefined;
  } catch {
    return undefined;
  }
}
