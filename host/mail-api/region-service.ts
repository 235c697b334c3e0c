/*
 * Answers two portal lookups from the calendar's own table of regions, one by ids and one by the
 * beginning of a name. Both add the parents of what they found.
 */
import { getZoneCity, type Region, regions } from '../calendar/world/regions';
import type { HostService } from '../server/host-context';

/** Cities with their time zones, as the portal knows them. */
export const regionService: HostService = {
  name: 'regions',
  register(app) {
    app.get('/host/portal/RegionLookup', (request) => {
      // Splits at anything that cannot be part of an id, so `[1,2]` gives `1` and `2` between two
      // empty strings.
      const ids = (request.req.query('ids') ?? '').split(/[^\w-]+/);
      return request.json({
        data: { regions: [getWithParents(regions.filter(({ id }) => ids.includes(id)))] },
      });
    });
    app.get('/host/portal/RegionSuggest', (request) => {
      // An empty search is a prefix of any name, so it returns all regions that have a city name.
      // The city of the time zone matches as well.
      const search = (request.req.query('q') ?? '').trim().toLowerCase();
      const found = regions.filter(
        ({ cityName, timezone = '' }) =>
          cityName && [cityName, getZoneCity(timezone)].some((name) => name.toLowerCase().startsWith(search)),
      );
      return request.json({ regions: getWithParents(found) });
    });
  },
};

/** By id. A city is shown with the name of its country. */
function getWithParents(found: readonly Region[]): Record<string, Region> {
  // Goes up one level. A parent that was also found appears once, since the records are keyed by
  // id.
  const parents = regions.filter(({ id }) => found.some(({ parentId }) => parentId === id));
  return Object.fromEntries([...found, ...parents].map((region) => [region.id, region]));
}
