import { formatISO, parseISO } from 'date-fns';

/** A date, or its ISO 8601 text as the API and the databases hold it. */
export type DateValue = Date | string;

// The platform reads such a text ten times faster than a parser in script, and lists hold thousands of them.
// It takes 30 February for 1 March, though, so only days that every month has go this way.
const COMPLETE_ISO_TEXT = /^\d{4}-\d\d-(?:[01]\d|2[0-8])T\d\d:\d\d:\d\d(?:\.\d+)?(?:Z|[+-]\d\d:\d\d)$/;

function parseIsoText(text: string): Date {
  return COMPLETE_ISO_TEXT.test(text) ? new Date(text) : parseISO(text);
}

/** A text that is no date gives an invalid date, never an error. */
export function ensureDate(value: DateValue): Date {
  return typeof value === 'string' ? parseIsoText(value) : value;
}

/** Always a new date, which the caller may change. */
export function parseDate(value: DateValue): Date {
  return new Date(ensureDate(value));
}

export function toTimestamp(value: DateValue): number {
  return ensureDate(value).getTime();
}

export function toIsoString(text: string): string {
  return ensureDate(text).toISOString();
}

/** The local calendar date, "2024-03-05". */
export function toIsoDate(date: Date): string {
  return formatISO(date, { representation: 'date' });
}

/** Local time with its offset, "2024-03-05T12:00:00+03:00". */
export function toIsoDateTime(value: DateValue): string {
  return formatISO(ensureDate(value));
}

/** "2024-03-05T09:00:00Z" */
export function toIsoUtcSeconds(value: DateValue): string {
  return `${ensureDate(value).toISOString().slice(0, -5)}Z`;
}
