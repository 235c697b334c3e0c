import { getMember, isNumber, isObject, isString } from '@/foundation/guards';
import { formatUtcOffset } from './format-utc-offset';

export interface TimezoneOption {
  /** The region's id. */
  value: number;
  label: string;
  regionName: string;
  timezone: string;
  /** The country, or whatever else the city belongs to. */
  description?: string;
}

/** "(UTC+03:00) Москва", with the offset that the zone has now. */
export function getTimezoneLabel(timezone: string, regionName: string): string {
  return `(UTC${formatUtcOffset(timezone)}) ${regionName}`;
}

function readText(region: unknown, field: string): string {
  const value = getMember(region, field);
  return isString(value) || isNumber(value) ? String(value) : '';
}

/** The cities of an answer of the region service, which sends its regions by id or as a list. */
export function toTimezoneOptions(regions: unknown): TimezoneOption[] {
  const entries: [string, unknown][] = isObject(regions) ? Object.entries(regions) : [];
  const byId = new Map(entries.map(([key, region]) => [readText(region, 'id') || key, region]));

  return [...byId].flatMap(([id, region]) => {
    const regionName = readText(region, 'cityName');
    const parentId = readText(region, 'parentId');
    if (!regionName || !parentId) return [];
    const timezone = readText(region, 'timezone');
    return {
      value: Number(id),
      label: getTimezoneLabel(timezone, regionName),
      regionName,
      timezone,
      description: readText(byId.get(parentId), 'regionName') || undefined,
    };
  });
}
