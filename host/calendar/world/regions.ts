/**
 * A place that a person can live in, as an entry of one flat list where cities point to their
 * countries by `parentId`. The list is built once, when the module loads, from the two tables
 * below, plus an entry for the machine's own zone if no city has it. Zones are then turned into
 * region ids by searching that list, so its order decides between cities that share a zone.
 */
export interface Region {
  id: string;
  regionName: string;
  /** Countries have neither city nor parent. */
  cityName?: string;
  parentId?: string;
  timezone?: string;
}

export const REGION_MOSCOW = 1;

export const machineTimezone = new Intl.DateTimeFormat().resolvedOptions().timeZone;

/**
 * Parent of the cities whose country has no entry of its own, the machine's added city included.
 */
const OTHERS = '9000';

/**
 * Keys that look like integers are listed in ascending order, not as written: 39 comes before 81
 * in the finished list.
 */
const countries = {
  '24': 'Россия',
  '81': 'Казахстан',
  '84': 'США',
  '39': 'Великобритания',
  '46': 'Германия',
  '97': 'Польша',
  '130': 'Турция',
  '210': 'ОАЭ',
  '134': 'Китай',
  [OTHERS]: 'Другие страны',
};

/**
 * Each row is id, name, parent id and zone. Moscow has to stay before Saint Petersburg: both have
 * Europe/Moscow, and a search by zone takes the first.
 */
const cities = [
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
  ['1600', 'Чикаго', '84', 'America/Chicago'],
  ['1601', 'Нью-Йорк', '84', 'America/New_York'],
  ['1602', 'Лос-Анджелес', '84', 'America/Los_Angeles'],
  ['1603', 'Финикс', '84', 'America/Phoenix'],
  ['1242', 'Лондон', '39', 'Europe/London'],
  ['1350', 'Берлин', '46', 'Europe/Berlin'],
  ['1943', 'Варшава', '97', 'Europe/Warsaw'],
  ['1700', 'Стамбул', '130', 'Europe/Istanbul'],
  ['1800', 'Дубай', '210', 'Asia/Dubai'],
  ['1900', 'Шанхай', '134', 'Asia/Shanghai'],
  ['2001', 'Минск', OTHERS, 'Europe/Minsk'],
  ['2002', 'Ереван', OTHERS, 'Asia/Yerevan'],
  ['2003', 'Тбилиси', OTHERS, 'Asia/Tbilisi'],
  ['2004', 'Ташкент', OTHERS, 'Asia/Tashkent'],
  ['2005', 'Афины', OTHERS, 'Europe/Athens'],
  ['2006', 'Никосия', OTHERS, 'Asia/Nicosia'],
  ['2007', 'Рим', OTHERS, 'Europe/Rome'],
  ['2008', 'Париж', OTHERS, 'Europe/Paris'],
  ['2009', 'Мадрид', OTHERS, 'Europe/Madrid'],
  ['2010', 'Лиссабон', OTHERS, 'Europe/Lisbon'],
  ['2011', 'Понта-Делгада', OTHERS, 'Atlantic/Azores'],
  ['2012', 'Иерусалим', OTHERS, 'Asia/Jerusalem'],
  ['2013', 'Каир', OTHERS, 'Africa/Cairo'],
  ['2014', 'Тунис', OTHERS, 'Africa/Tunis'],
  ['2015', 'Дели', OTHERS, 'Asia/Kolkata'],
  ['2016', 'Бангкок', OTHERS, 'Asia/Bangkok'],
  ['2017', 'Сингапур', OTHERS, 'Asia/Singapore'],
  ['2018', 'Токио', OTHERS, 'Asia/Tokyo'],
  ['2019', 'Брисбен', OTHERS, 'Australia/Brisbane'],
  ['2020', 'Сидней', OTHERS, 'Australia/Sydney'],
  ['2021', 'Окленд', OTHERS, 'Pacific/Auckland'],
  ['2022', 'Гонолулу', OTHERS, 'Pacific/Honolulu'],
  ['2023', 'Денвер', OTHERS, 'America/Denver'],
  ['2024', 'Мехико', OTHERS, 'America/Mexico_City'],
  ['2025', 'Лима', OTHERS, 'America/Lima'],
  ['2026', 'Сантьяго', OTHERS, 'America/Santiago'],
  ['2027', 'Буэнос-Айрес', OTHERS, 'America/Argentina/Buenos_Aires'],
] as const;

/**
 * Countries get no `timezone`, so a search by zone can only find cities.
 */
const knownRegions: readonly Region[] = [
  ...Object.entries(countries).map(([id, regionName]) => ({ id, regionName })),
  ...cities.map(([id, name, parentId, timezone]) => ({
    id,
    regionName: name,
    cityName: name,
    parentId,
    timezone,
  })),
];

/** The place that a zone is named after. */
export const getZoneCity = (timezone: string) => timezone.replace(/.*\//, '').replaceAll('_', ' ');

/** Whoever starts the stand-in somewhere else lives there. */
const machineCity = getZoneCity(machineTimezone);
/**
 * On a machine in Europe/Oslo this is the city "Oslo" with id 9001.
 */
const elsewhere: Region = {
  id: '9001',
  regionName: machineCity,
  cityName: machineCity,
  parentId: OTHERS,
  timezone: machineTimezone,
};

/**
 * Zones are compared by their exact names, so another name for a listed zone still adds an entry.
 */
export const regions: readonly Region[] = knownRegions.some(({ timezone }) => timezone === machineTimezone)
  ? knownRegions
  : [...knownRegions, elsewhere];

/**
 * An unlisted zone falls back to Moscow: Europe/Oslo gives 9001 on a machine set to it and 1 on
 * others.
 */
export function findRegionId(timezone: string): number {
  return Number(regions.find((region) => region.timezone === timezone)?.id ?? REGION_MOSCOW);
}
