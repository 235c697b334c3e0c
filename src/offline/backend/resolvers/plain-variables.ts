/*
 * Turns variables into plain JSON data; the two functions call each other for nested objects, so
 * type names are dropped at every depth.
 */
import { isArray, isPlainObject } from '@/foundation/guards';
import { omitTypename } from '@/foundation/plain-data';
import { toIsoDateTime } from '../dates/zoned-dates';

function toPlain(value: unknown, timezone: string): unknown {
  if (value instanceof Date) return toIsoDateTime(value, timezone);
  // JSON has no undefined: in a list it becomes null to keep the positions, in an object the
  // member is left out.
  if (isArray(value)) return value.map((item) => toPlain(item, timezone) ?? null);
  if (!isPlainObject(value)) return value;
  return toPlainVariables(value, timezone);
}

/** Variables as a server would get them: as JSON, with dates as texts. */
export function toPlainVariables(variables: object, timezone: string): Record<string, unknown> {
  const members = Object.entries(omitTypename(variables))
    .map(([name, value]) => [name, toPlain(value, timezone)] as const)
    .filter(([, value]) => value !== undefined);
  return Object.fromEntries(members);
}
