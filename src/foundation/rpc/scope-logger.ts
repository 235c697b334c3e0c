import { getOrCreate } from '@/foundation/functions';
import { pageConsole } from '@/foundation/page';
import { filterArguments } from '../request/log/filter-arguments';

export interface RpcLogEntry {
  id: number;
  /** 1 for a line, 2 for a scope. */
  type: 1 | 2;
  /** What was logged; of a scope, its name and its details. */
  args: unknown[];
  parent: RpcLogEntry | null;
}

export interface RpcScopeLoggerOptions {
  /** Only `false` prints. */
  silent?: boolean;
  /** Hangs entries under the logger's own scope alone, whatever else is open. */
  isolate?: boolean;
  /** Makes the ids of the entries. */
  cid?: () => number;
}

const KEPT_ENTRIES = 200;
let entryCount = 0;

function countEntry(): number {
  entryCount += 1;
  return entryCount;
}

interface SharedState {
  entries: RpcLogEntry[];
  openScopes: RpcLogEntry[];
}

function describeScopes(entry: RpcLogEntry): string {
  const names: string[] = [];
  for (let { parent } = entry; parent; parent = parent.parent)
    names.unshift(`\u001b[36m[${parent.args[0]}]\u001b[0m`);
  return names.join(' → ');
}

/** A log of calls in memory: lines and scopes, which hold other lines. */
export class RpcScopeLogger {
  private isSilent: boolean | undefined;
  private readonly options: RpcScopeLoggerOptions;
  private readonly shared: SharedState;
  private readonly scopeEntry: RpcLogEntry | null;

  constructor(
    options: RpcScopeLoggerOptions = {},
    shared: SharedState = { entries: [], openScopes: [] },
    scopeEntry: RpcLogEntry | null = null,
  ) {
    this.options = options;
    this.isSilent = options.silent;
    this.shared = shared;
    this.scopeEntry = scopeEntry;
  }

  get silent(): boolean {
    return Boolean(this.isSilent);
  }

  set silent(isSilent: boolean) {
    this.isSilent = isSilent;
  }

  add(...args: unknown[]): void {
    this.addEntry(1, args);
  }

  scope(name: string, detail?: unknown, options?: RpcScopeLoggerOptions): RpcScopeLogger {
    const entry = this.addEntry(2, [name, detail]);
    return new RpcScopeLogger({ ...this.options, ...options, isolate: true }, this.shared, entry);
  }

  /** Until `close`, entries of loggers that are not isolated hang under this scope. */
  open(): this {
    if (this.scopeEntry) this.shared.openScopes.push(this.scopeEntry);
    return this;
  }

  close(): void {
    this.shared.openScopes = this.shared.openScopes.filter((entry) => entry !== this.scopeEntry);
  }

  /** The newest entries, without what must not leave the page. */
  getEntries(): RpcLogEntry[] {
    const cleaned = new Map<RpcLogEntry, RpcLogEntry>();
    // Scopes are cleaned too: every entry leads to those above it.
    function clean(entry: RpcLogEntry): RpcLogEntry {
      return getOrCreate(cleaned, entry, () => ({
        ...entry,
        args: entry.args.map(filterArguments),
        parent: entry.parent && clean(entry.parent),
      }));
    }
    return this.shared.entries.map(clean);
  }

  private addEntry(type: 1 | 2, args: unknown[]): RpcLogEntry {
    const { openScopes, entries } = this.shared;
    const innermost = this.options.isolate ? undefined : openScopes[openScopes.length - 1];
    const entry: RpcLogEntry = {
      id: (this.options.cid ?? countEntry)(),
      type,
      args,
      parent: innermost ?? this.scopeEntry,
    };
    entries.push(entry);
    if (entries.length > KEPT_ENTRIES) entries.shift();
    if (this.isSilent === false) this.print(entry);
    return entry;
  }

  private print(entry: RpcLogEntry): void {
    const values = entry.args.map(filterArguments);
    if (entry.parent) pageConsole.log(describeScopes(entry), '→', ...values);
    else pageConsole.log(...values);
  }
}

export function createRpcScopeLogger(options?: RpcScopeLoggerOptions): RpcScopeLogger {
  return new RpcScopeLogger(options);
}

export const rpcScopeLogger = createRpcScopeLogger();
