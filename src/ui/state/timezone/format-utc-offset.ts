import { getTimezoneOffset, MINUTES_IN_HOUR } from '@/foundation/dates';

const pad = (value: number) => String(value).padStart(2, '0');

/** "+03:00", as the zone has it now; empty for an unknown zone. */
export function formatUtcOffset(timezone = 'UTC'): string {
  const offset = getTimezoneOffset(timezone, new Date());
  if (Number.isNaN(offset)) return '';
  const minutes = Math.abs(offset);
  return `${offset < 0 ? '-' : '+'}${pad(Math.floor(minutes / MINUTES_IN_HOUR))}:${pad(minutes % MINUTES_IN_HOUR)}`;
}
