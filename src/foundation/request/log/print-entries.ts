/*
 * Turns a flat list of entries into an indented text or into nested console groups. Both ways
 * first group the entries by parent id and then walk down from the root id 0, so each entry comes
 * before its children and siblings keep the order of the list. The grouping is built anew for each
 * call, and the entries themselves are not changed.
 */
import { getOrCreate } from '@/foundation/functions';
import { pageConsole } from '@/foundation/page';
import type { Entry, EntryId } from './entry';

const LEVEL_COLORS: Readonly<Record<string, string>> = {
  fail: '#c00',
  error: '#c00',
  warn: '#a6a616',
  warning: '#a6a616',
  info: '#00f',
  success: '#060',
  done: '#060',
};

/**
 * The word boundaries keep 'failed' from counting as 'fail', and let 'warning' match whole
 * although 'warn' is tried first.
 */
const LEVEL_WORD = new RegExp(`\\b(?:${Object.keys(LEVEL_COLORS).join('|')})\\b`, 'i');
const ROOT_ID = 0;

/** Hours, minutes, seconds and milliseconds, as in "09:05:07.042". */
export function formatEntryTime({ ts }: Entry): string {
  const date = new Date(ts);
  const clock = [date.getHours(), date.getMinutes(), date.getSeconds()].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${clock.join(':')}.${String(date.getMilliseconds()).padStart(3, '0')}`;
}

type EntryTree = ReadonlyMap<EntryId, readonly Entry[]>;

function groupByParent(entries: readonly Entry[]): EntryTree {
  const known = new Set(entries.map(({ id }) => id));
  const tree = new Map<EntryId, Entry[]>();
  for (const entry of entries) {
    // Old entries are dropped; what hung below them moves to the root.
    const parentId = known.has(entry.parentId) ? entry.parentId : ROOT_ID;
    getOrCreate(tree, parentId, () => []).push(entry);
  }
  return tree;
}

function getLine(entry: Entry): string {
  return `[${formatEntryTime(entry)}] ${entry.label}`;
}

/** One line for each entry, indented by its depth. */
export function writeEntries(entries: readonly Entry[]): string {
  const tree = groupByParent(entries);
  const lines: string[] = [];
  const write = (parentId: EntryId, indent: string) => {
    for (const entry of tree.get(parentId) ?? []) {
      // Null arguments are still written, as ': null'; just undefined leaves the details out.
      const details = entry.args === undefined ? '' : `: ${JSON.stringify(entry.args)}`;
      lines.push(indent + getLine(entry) + details);
      write(entry.id, `${indent}  `);
    }
  };
  write(ROOT_ID, '');
  return lines.join('\n');
}

/** Console arguments for the text, in the colour of the first level word of the line. */
function colour(text: string, line: string): string[] {
  // The level is looked up in the whole line and not in the text, so the '[details] ' row shares
  // its entry's colour. %c makes the console read the next argument as CSS.
  const level = LEVEL_WORD.exec(line)?.[0].toLowerCase();
  return level ? [`%c${text}`, `color: ${LEVEL_COLORS[level]}`] : [text];
}

export function printEntries(entries: readonly Entry[]): void {
  const tree = groupByParent(entries);
  const print = (parentId: EntryId) => {
    for (const entry of tree.get(parentId) ?? []) {
      const line = getLine(entry);
      const details = entry.args === undefined ? [] : [entry.args];
      if (!tree.has(entry.id)) {
        pageConsole.log(...colour(line, line), ...details);
        continue;
      }
      // Children are printed between group and groupEnd, so the arguments need a row of their own
      // inside the group.
      pageConsole.group(...colour(line, line));
      if (details.length > 0) pageConsole.log(...colour('[details] ', line), ...details);
      print(entry.id);
      pageConsole.groupEnd();
    }
  };
  print(ROOT_ID);
}
