/*
 * Lists the log's entries that carry a revision, one console line each, coloured by how the
 * revision compares with those above it. The returned function remembers between calls where it
 * stopped, so a call without arguments prints only what came since, and `true` starts again from
 * the oldest entry still held.
 */
import { pageConsole } from '@/foundation/page';
import { safeJsonParse } from '@/foundation/plain-data';
import type { Entry } from '../../request/log/entry';
import { formatEntryTime } from '../../request/log/print-entries';

/** The log whose entries are looked through. */
interface EntryLog {
  readonly entries: readonly Entry[];
}

interface RevisedArguments {
  url: string;
  rev: number;
  data?: unknown;
}

const LINE = '%c[%s] rev: %c%d%c, %c%s%c <- %c%s %o';

/** Makes the function that prints which answer brought which revision, for whoever looks for lost changes. */
export function createRevisionPrinter(log: EntryLog): (isAll?: boolean) => void {
  let lastSeen: Entry | undefined;
  let highestPrinted = Number.NEGATIVE_INFINITY;

  return function printRevisions(isAll = false) {
    // By the entry, not by its place: the log drops its oldest entries.
    const start = isAll || !lastSeen ? 0 : log.entries.indexOf(lastSeen) + 1;
    // If the remembered entry was dropped, `indexOf` gives -1 and the start becomes 0, so all that
    // is left is printed.
    const entries = log.entries.slice(start);
    lastSeen = log.entries[log.entries.length - 1];

    // Begins anew with each printing: colours compare lines of one group only.
    let highest = 0;
    let lines = 0;
    pageConsole.group('Revisions');
    for (const entry of entries) {
      const { args, label } = entry;
      if (!isRevised(args)) continue;
      const { url, rev, data } = args;
      pageConsole.log(
        LINE,
        'color: #333',
        formatEntryTime(entry),
        getRevisionStyle(rev, highest),
        rev,
        'color: #333;  font-weight: normal;',
        'color: #cc782a;',
        label,
        'color: #666',
        'color: #005BD1;',
        url,
        summarize(label, data),
      );
      // Raised after the line is printed, so that a revision is compared with earlier ones and not
      // with itself.
      highest = Math.max(highest, rev);
      lines += 1;
    }
    // A printing without lines leaves `highest` at 0, which cannot lower an earlier 5.
    highestPrinted = Math.max(highestPrinted, highest);
    if (lines === 0) {
      pageConsole.log('Last printed rev:', highestPrinted, ' (or use logger.printRevisions(true)');
    }
    pageConsole.groupEnd();
  };
}

function isRevised(args: unknown): args is RevisedArguments {
  const { url, rev } = (args ?? {}) as Partial<RevisedArguments>;
  return typeof url === 'string' && url !== '' && typeof rev === 'number';
}

/**
 * Revisions 5, 3, 5 in one group come out bold, red and pale: a new highest, one that arrived
 * late, and a repeat.
 */
function getRevisionStyle(rev: number, highest: number): string {
  if (rev > highest) return 'color: #b46af7; font-weight: bold;';
  return `color: ${rev < 1 || rev < highest ? '#FF1100' : '#CA9CF4'}`;
}

/** What tells one request of a kind from the next. */
function summarize(label: string, data: unknown): unknown {
  // Data that is no object counts as an empty record, so the reads below give undefined instead of
  // throwing.
  const fields = (typeof data === 'object' && data !== null ? data : {}) as Record<string, unknown>;
  if (label.includes('/marks')) {
    const marks = parseMarks(fields.marks);
    return Array.isArray(marks) && marks.length === 1 ? marks[0] : marks;
  }
  if (label.includes('findOne')) return fields.id;
  return label.includes('/status') ? { offset: fields.offset, limit: fields.limit } : '';
}

function parseMarks(marks: unknown): unknown {
  return typeof marks === 'string' ? safeJsonParse(marks, marks) : marks;
}
