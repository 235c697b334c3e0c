import { noop } from '@/foundation/functions';
import { isFunction } from '@/foundation/guards';
import { pageConsole } from '@/foundation/page';
import { browserFormat, type LogFormat, nodeFormat, plainTextFormat } from './format';
import { EntryType, type LogEntry, ROOT_LABEL } from './log-entry';

/** Prints an entry; null closes every open group. */
export type LogOutput = (entry: LogEntry | null, name?: string, isReplay?: boolean) => void;

/** What an output writes to. A level with an operation of its own is written by that one. */
export interface ConsoleSink {
  group(...values: unknown[]): void;
  groupEnd(): void;
  log(...values: unknown[]): void;
  info?(...values: unknown[]): void;
  warn?(...values: unknown[]): void;
  error?(...values: unknown[]): void;
  debug?(...values: unknown[]): void;
}

export interface OutputOptions {
  out?: ConsoleSink;
  format?: LogFormat;
}

/** Some script engines have no timers. */
function runLater(task: () => void): void {
  if (typeof setTimeout === 'function') setTimeout(task, 0);
  else void Promise.resolve().then(task);
}

/** Shows scopes as groups, which stay open as long as entries of that scope keep coming. */
function createOutput({ out, format }: Required<OutputOptions>): LogOutput {
  const openGroups: LogEntry[] = [];
  const replays = new Set<number>();

  function openGroup(scope: LogEntry, name?: string): void {
    // One that is printed again takes its lines again, too.
    scope.printed = false;
    openGroups.push(scope);
    out.group(...format(scope, name));
  }

  /** Closes the groups inside that one; without one, all. */
  function closeGroups(outer?: LogEntry | null): void {
    while (openGroups.length > 0 && openGroups[openGroups.length - 1] !== outer) {
      const closed = openGroups.pop();
      if (closed) closed.printed = true;
      out.groupEnd();
    }
  }

  function printLine(entry: LogEntry, name?: string): void {
    entry.printed = true;
    const print: unknown = Reflect.get(out, entry.level);
    if (isFunction(print)) print.call(out, ...format(entry, name));
    else out.log(...format(entry, name));
  }

  /** The console cannot open a group again: what came too late is shown below the headings of its scope once more. */
  function replay(scope: LogEntry, name?: string): void {
    replays.delete(scope.cid);
    closeGroups();
    const chain: LogEntry[] = [];
    for (let entry = scope; entry.parent; entry = entry.parent) chain.unshift(entry);
    for (const entry of chain) openGroup(entry, name);
    for (const entry of scope.entries) output(entry, name, true);
    closeGroups();
  }

  const output: LogOutput = (entry, name, isReplay = false) => {
    if (!entry) {
      closeGroups();
      return;
    }
    if (isReplay && entry.printed) return;
    const { parent } = entry;
    closeGroups(parent);
    if (entry.type === EntryType.SCOPE) {
      openGroup(entry, name);
    } else if (parent?.printed && parent.label !== ROOT_LABEL && !isReplay) {
      if (replays.has(parent.cid)) return;
      replays.add(parent.cid);
      runLater(() => replay(parent, name));
    } else {
      printLine(entry, name);
    }
  };
  return output;
}

function nodeOutput({ out = pageConsole, format = nodeFormat }: OutputOptions = {}): LogOutput {
  return createOutput({ out, format });
}

function browserOutput({ out = pageConsole, format = browserFormat }: OutputOptions = {}): LogOutput {
  return createOutput({ out, format });
}

/** For wherever it runs: pages and workers have a console with styles, other engines a terminal. */
export function universalOutput(options?: OutputOptions): LogOutput {
  if (!options?.out && !pageConsole) return noop;
  return 'self' in globalThis ? browserOutput(options) : nodeOutput(options);
}

const GROUP_INDENT = '  | ';

/** Writes lines of text into the list. */
export function arrayOutput({
  out,
  format = plainTextFormat,
}: {
  out: string[];
  format?: LogFormat;
}): LogOutput {
  let indent = '';
  const log = (...values: unknown[]) => void out.push(indent + values.join(' '));
  return createOutput({
    format,
    out: {
      log,
      group(...values) {
        log(...values);
        indent = indent ? `   ${indent}` : GROUP_INDENT;
      },
      groupEnd() {
        indent = indent === GROUP_INDENT ? '' : indent.slice(3);
      },
    },
  });
}
