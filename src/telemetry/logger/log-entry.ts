import { hasKeys, isArray, isNumber } from '@/foundation/guards';

/** What an entry is: a line, or a group that holds other entries. */
export const EntryType = { ENTRY: 1, SCOPE: 2 } as const;
export type EntryType = (typeof EntryType)[keyof typeof EntryType];

export interface SourcePosition {
  file: unknown;
  line: number;
  col: number;
}

export interface LogEntry {
  /** Counts the entries of this page, worker or engine. */
  cid: number;
  /** 0 until the entry is added. */
  ts: number;
  type: EntryType;
  level: string;
  /** Printed before the label. */
  badge: string | null;
  label: string | null;
  args: unknown[] | null;
  meta: SourcePosition | null;
  entries: LogEntry[];
  /** Set by outputs. */
  printed?: boolean;
  /** The scope that holds the entry. Not enumerable: it would take the whole log along into every copy. */
  parent?: LogEntry | null;
}

/** Label of the entry that holds a logger's top-level entries. */
export const ROOT_LABEL = '#root';

let lastCid = 0;

export function setParent(entry: LogEntry, parent: LogEntry | null): void {
  if ('parent' in entry) entry.parent = parent;
  else Object.defineProperty(entry, 'parent', { value: parent, writable: true, configurable: true });
}

const entryCreator =
  (type: EntryType) =>
  (
    level: string,
    badge: string | null = null,
    label: string | null = null,
    args: unknown[] | null = null,
  ): LogEntry => {
    lastCid += 1;
    const entry: LogEntry = { cid: lastCid, ts: 0, type, level, badge, label, args, meta: null, entries: [] };
    setParent(entry, null);
    return entry;
  };

export const createLogEntry = entryCreator(EntryType.ENTRY);
export const createScopeEntry = entryCreator(EntryType.SCOPE);

export function isLogEntry(value: unknown): value is LogEntry {
  return hasKeys(value, 'type', 'level') && Boolean(value.type) && Boolean(value.level);
}

/** A file, a line and a column, as build tools put them before the arguments of a call. */
export function toSourcePosition(value: unknown): SourcePosition | null {
  if (!isArray(value) || value.length !== 3) return null;
  const [file, line, col] = value;
  return file && isNumber(line) && isNumber(col) && line > 0 && col > 0 ? { file, line, col } : null;
}
