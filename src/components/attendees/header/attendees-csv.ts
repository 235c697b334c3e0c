/*
 * Turns attendees into the text of a CSV file, with a header row first and one row per person
 * after it. Each cell passes through the same escaping before cells are joined into rows and rows
 * into the file.
 */
import type { FormAttendee } from '@/components/form-model';
import {
  CSV_BOM,
  CSV_ESCAPED_QUOTE,
  CSV_FORMULA_GUARD,
  CSV_LINE_END,
  CSV_QUOTE,
  CSV_QUOTE_TRIGGERS,
  CSV_SEPARATOR,
} from '@/config';
import { formatMessage } from '@/foundation/messages';
import { ATTENDEE_STATUS_LABELS } from '../chip/status-labels';
import { messages } from './messages';

export type ExportedAttendee = Pick<FormAttendee, 'name' | 'email' | 'status'>;

/**
 * Null and undefined become an empty cell, and a Date its ISO string. Text that looks like a
 * formula gets an apostrophe inside the quotes, so =1+1 is written as "'=1+1".
 */
export function escapeCsvCell(value: string | Date | null | undefined): string {
  if (value instanceof Date) return value.toISOString();
  const text = value ?? '';
  const isFormula = CSV_FORMULA_GUARD.test(text);
  const needsQuotes =
    isFormula ||
    [...CSV_QUOTE_TRIGGERS, CSV_SEPARATOR].some((trigger) => text.includes(trigger)) ||
    /^ | $/.test(text);
  if (!needsQuotes) return text;
  const escaped = text.split(CSV_QUOTE).join(CSV_ESCAPED_QUOTE);
  return `${CSV_QUOTE}${isFormula ? "'" : ''}${escaped}${CSV_QUOTE}`;
}

export function toAttendeesCsv(attendees: readonly ExportedAttendee[]): string {
  const header = [messages.nameColumn, messages.emailColumn, messages.statusColumn].map((text) =>
    formatMessage(text),
  );
  const rows = attendees.map(({ name, email, status = '' }) => [name, email, ATTENDEE_STATUS_LABELS[status]]);
  return (
    CSV_BOM +
    [header, ...rows].map((cells) => cells.map(escapeCsvCell).join(CSV_SEPARATOR)).join(CSV_LINE_END)
  );
}
