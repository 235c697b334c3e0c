import type { ColumnType } from '../table-schema';

/** The inside of a text literal. SQLite would take a NUL for the end of the statement, so that one is left out. */
export function escapeText(text: string): string {
  return text.replace(/'/g, "''").replace(/\0/g, '');
}

function toTextLiteral(text: string): string {
  return `'${escapeText(text)}'`;
}

export function toJsonLiteral(value: unknown): string {
  return toTextLiteral(JSON.stringify(value));
}

export function toLiteral(value: unknown): string {
  switch (typeof value) {
    case 'string':
      return toTextLiteral(value);
    case 'boolean':
      return String(value);
    case 'number':
      if (value === Number.POSITIVE_INFINITY) return '9e999';
      if (value === Number.NEGATIVE_INFINITY) return '-9e999';
      // What is not a number becomes null, as in JSON.
      return JSON.stringify(value);
    case 'object':
      return value === null ? 'null' : toJsonLiteral(value);
    default:
      return 'null';
  }
}

/** A column's value as its declared type keeps it. */
export function formatSQLValue(value: unknown, type: ColumnType): string {
  switch (type) {
    case 'TEXT':
    case 'INTEGER':
    case 'REAL':
    case 'NUMERIC':
      return toLiteral(value);
    case 'JSON':
      return value === undefined ? 'null' : toJsonLiteral(value);
    case 'BOOLEAN':
      return value ? '1' : '0';
    default:
      throw new Error(`[database] [sqlite] formatSQLValue: Unexpected dtype: ${JSON.stringify(type)}`);
  }
}

export function toIdentifier(name: string): string {
  return `"${name.replace(/"/g, '""')}"`;
}

/** Bare steps read as SQLite reads them; one with quotes or brackets in it would be taken for something else. */
function toJsonStep(step: string): string {
  return /^[^"\\[\]\p{Cc}]+(\[\d+\])*$/u.test(step) ? step : JSON.stringify(step);
}

/** A member's place in a JSON column. Parts of the path may come from outside, such as flag names. */
export function toJsonPathLiteral(path: string): string {
  return toTextLiteral(`$.${path.split('.').map(toJsonStep).join('.')}`);
}
