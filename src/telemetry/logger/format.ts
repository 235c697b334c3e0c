/*
 * Turns a log entry into the arguments of one console call, in three looks: escape codes for
 * terminals, %c directives for browsers, and bare text. The two styled formats come from one
 * factory, which looks up the styles for the entry's level and passes them to a builder; the plain
 * one stands alone. Parts that an entry lacks are left out, and the source position follows the
 * arguments.
 */
import { isString } from '@/foundation/guards';
import { safeJsonStringify } from '@/foundation/plain-data';
import { timeFormat } from './clock';
import type { LogEntry, SourcePosition } from './log-entry';

/** Turns an entry into the values of one console call. */
export type LogFormat = (entry: LogEntry, name?: string) => unknown[];

interface FormatStyles {
  level: Record<string, string>;
  label: Record<string, string>;
}

type FormatBuilder = (entry: LogEntry, style: { base: string; label: string }, name?: string) => unknown[];

/**
 * The styles are looked up per entry; a level missing from a table gets an empty style, so
 * builders can join strings without checking.
 */
function createFormat(styles: FormatStyles, build: FormatBuilder): LogFormat {
  return (entry, name) =>
    build(entry, { base: styles.level[entry.level] ?? '', label: styles.label[entry.level] ?? '' }, name);
}

function forEachLevel(style: string): Record<string, string> {
  return { log: style, info: style, done: style, warn: style, error: style, verbose: style, debug: style };
}

function formatPosition({ file, line, col }: SourcePosition): string {
  return `${file}:${line}:${col}`;
}

/**
 * Closes each styled piece, as a terminal would otherwise carry its colour on into the text after
 * it.
 */
const RESET = '\x1b[0m';
const GREY = '\x1b[90m';

/** For terminals. */
export const nodeFormat = createFormat(
  {
    level: {
      log: RESET,
      info: '\x1b[34m',
      done: '\x1b[34m',
      warn: '\x1b[33m',
      error: '\x1b[31m',
      verbose: '\x1b[35m',
      debug: '\x1b[35m',
    },
    label: forEachLevel('\x1b[4m'),
  },
  ({ badge, label, args, meta }, style, name) => [
    ...(name ? [GREY + name + RESET] : []),
    ...(badge ? [badge] : []),
    ...(label ? [style.base + style.label + label + RESET] : []),
    ...(args ?? []),
    ...(meta ? [formatPosition(meta)] : []),
    RESET,
  ],
);

const TIME_STYLE = 'color: #ccc;';

/** Takes the properties of a style back. */
function resetFormatStyle(style: string): string {
  // Keeps the property names and swaps the values: 'font-weight: bold;' becomes 'font-weight:
  // inherit;'.
  return style.replace(/:[^;]*/g, ': inherit');
}

/** For the console of a browser: one text with directives, and the values that they take. */
export const browserFormat = createFormat(
  {
    level: {
      log: 'color: #333;',
      info: 'color: dodgerblue;',
      done: 'color: #1aaa55;',
      warn: 'color: orange;',
      error: 'color: red;',
      verbose: 'color: magenta;',
      debug: 'color: magenta;',
    },
    label: forEachLevel('text-decoration: underline; font-weight: bold;'),
  },
  ({ ts, badge, label, args, meta }, style, name) => {
    let directives = '';
    const values: unknown[] = [];
    // Text and values must grow together: the console pairs them by position, so one value too few
    // would shift all later ones.
    const add = (piece: string, ...pieceValues: unknown[]) => {
      directives += piece;
      values.push(...pieceValues);
    };
    if (name) add('%c%s ', style.base, name);
    // An entry whose ts is 0 shows no time.
    if (ts > 0) add('%c[%s] ', TIME_STYLE, timeFormat(ts));
    if (badge) add('%s', badge);
    if (label) add('%c%s%c ', style.label + style.base, label, resetFormatStyle(style.label));
    // Each %c replaces the style before it, so the level's colour is set again ahead of the
    // arguments.
    if (args?.length) add('%c', style.base);
    // Arguments travel as values, not as part of the text, so a percent sign in one is not read as
    // a directive.
    for (const arg of args ?? []) add(isString(arg) ? '%s ' : '%o ', arg);
    if (meta) add('%s', formatPosition(meta));
    return [directives, ...values];
  },
);

/**
 * Objects become JSON text, or stay as they are when that yields nothing; wrapper objects such as
 * new String('a') pass unchanged.
 */
function toPlainValue(value: unknown): unknown {
  if (value === null || value === undefined) return String(value);
  const primitive = value instanceof String || value instanceof Number || value instanceof Boolean;
  if (primitive || typeof value !== 'object') return value;
  return safeJsonStringify(value, undefined) ?? value;
}

/** Without any styling. */
export const plainTextFormat: LogFormat = ({ ts, badge, label, args, meta }, name) => [
  ...(name ? [name] : []),
  ...(ts > 0 ? [`[${timeFormat(ts)}]`] : []),
  ...(badge ? [badge] : []),
  ...(label ? [`(${label})`] : []),
  ...(args ?? []).map(toPlainValue),
  ...(meta ? [formatPosition(meta)] : []),
];
