import { REGION_MOSCOW } from '../calendar/world/create-person';
import type { HostService } from '../server/host-context';

interface Region {
  id: string;
  regionName: string;
  /** Countries have neither city nor parent. */
  cityName?: string;
  parentId?: string;
  timezone?: string;
}

const countries = { '24': 'Россия', '81': 'Казахстан' };

const cities = [
  // Where the stand-in's users live.
  [String(REGION_MOSCOW), 'Москва', '24', 'Europe/Moscow'],
  ['226', 'Санкт-Петербург', '24', 'Europe/Moscow'],
  ['53', 'Калининград', '24', 'Europe/Kaliningrad'],
  ['1094', 'Самара', '24', 'Europe/Samara'],
  ['1120', 'Екатеринбург', '24', 'Asia/Yekaterinburg'],
  ['1084', 'Омск', '24', 'Asia/Omsk'],
  ['1083', 'Новосибирск', '24', 'Asia/Novosibirsk'],
  ['1077', 'Красноярск', '24', 'Asia/Krasnoyarsk'],
  ['1058', 'Иркутск', '24', 'Asia/Irkutsk'],
  ['1133', 'Владивосток', '24', 'Asia/Vladivostok'],
  ['1081', 'Магадан', '24', 'Asia/Magadan'],
  ['1068', 'Петропавловск-Камчатский', '24', 'Asia/Kamchatka'],
  ['1500', 'Алма-Ата', '81', 'Asia/Almaty'],
] as const;

const regions: readonly Region[] = [
  ...Object.entries(countries).map(([id, regionName]) => ({ id, regionName })),
  ...cities.map(([id, name, parentId, timezone]) => ({
    id,
    regionName: name,
    cityName: name,
    parentId,
    timezone,
  })),
];

/** Cities with their time zones, as the portal knows them. */
export const regionService: HostService = {
  name: 'regions',
  register(app) {
    app.get('/host/portal/RegionLookup', (request) => {
      const ids = (request.req.query('ids') ?? '').split(/[^\w-]+/);
      return request.json({
        data: { regions: [getWithParents(regions.filter(({ id }) => ids.includes(id)))] },
      });
    });
    app.get('/host/portal/RegionSuggest', (request) => {
      const search = (request.req.query('q') ?? '').trim().toLowerCase();
      const found = regions.filter(({ cityName }) => cityName?.toLowerCase().startsWith(search));
      return request.json({ regions: getWithParents(found) });
    });
  },
};

/** By id. A city is shown with the name of its country. */
function getWithParents(found: readonly Region[]): Record<string, Region> {
  const parents = regions.filter(({ id }) => found.some(({ parentId }) => parentId === id));
  return Object.fromEntries([...found, ...parents].map((region) => [region.id, region]));
}
