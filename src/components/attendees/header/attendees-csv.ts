import type { FormAttendee } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { ATTENDEE_STATUS_LABELS } from '../chip/status-labels';
import { messages } from './messages';

/** Without it, spreadsheets take the file for a national code page. */
const CSV_BOM = '\uFEFF';
const CSV_SEPARATOR = ';';
const CSV_LINE_END = '\r\n';
const CSV_QUOTE = '"';
const CSV_ESCAPED_QUOTE = '""';
const CSV_QUOTE_TRIGGERS = ['\r', '\n', CSV_QUOTE, CSV_BOM, CSV_SEPARATOR];
/** Names are written by other people, and a spreadsheet runs a cell that begins like this. */
const CSV_FORMULA_GUARD = /^[=+\-@\t\r]/;

export type ExportedAttendee = Pick<FormAttendee, 'name' | 'email' | 'status'>;

export function escapeCsvCell(value: string | Date | null | undefined): string {
  if (value instanceof Date) return value.toISOString();
  const text = value ?? '';
  const isFormula = CSV_FORMULA_GUARD.test(text);
  const needsQuotes =
    isFormula || CSV_QUOTE_TRIGGERS.some((trigger) => text.includes(trigger)) || /^ | $/.test(text);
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
