import type { Page } from '@playwright/test';
import type { JournalEntry } from '../../host/server/journal';

/** Messages that write a log, the stored one on the native database included. */
const logMessages = /^(SendLog|onAnalyticEventSent|onGraphqlRequestSend|onErrorOccurred|DB::)/;

/** Searches everything that the page logs or reports for the access tokens of a session. */
export class TokenWatch {
  readonly leaks = new Set<string>();
  /** The logs in which there was something to search. */
  readonly searched = new Set<string>();
  /** The pattern has matched a real token. */
  knowsTokens = false;
  private readonly token: RegExp;

  constructor(
    private readonly page: Page,
    session: string,
  ) {
    this.token = new RegExp(`${session}\\.[0-9a-f]{24}`);
  }

  async watchConsole(): Promise<void> {
    const context = this.page.context();
    await context.addInitScript(spellOutConsole);
    // A worker that has ended already writes nothing more.
    this.page.on('worker', (worker) => void worker.evaluate(spellOutConsole).catch(() => undefined));
    context.on('console', (message) => this.search('console', message.text()));
  }

  /** The server forgets the oldest entries, so a long walk asks on its way. */
  async searchJournal(): Promise<void> {
    for (const kind of ['message', 'crash', 'statistic']) {
      const response = await this.page.request.get(`/host/control/journal/${kind}`);
      const entries: JournalEntry[] = await response.json();
      for (const entry of entries) {
        if (entry.kind !== 'message') this.search(kind, JSON.stringify(entry));
        else if (entry.name === 'SetOauthToken') this.knowsTokens ||= this.token.test(String(entry.args[0]));
        else if (logMessages.test(entry.name))
          this.search(entry.name.startsWith('DB::') ? 'stored log' : 'native log', JSON.stringify(entry));
      }
    }
  }

  async searchStoredLog(): Promise<void> {
    for (const line of await this.page.evaluate(readStoredLog)) this.search('stored log', line);
  }

  private search(log: string, text: string): void {
    this.searched.add(log);
    const at = text.search(this.token);
    if (at >= 0)
      this.leaks.add(`${log}: ${text.slice(0, 100)} … ${text.slice(Math.max(0, at - 150), at + 20)}`);
  }
}

/** The browser tells only the top of an object that is logged; a token may lie deeper. */
function spellOutConsole(): void {
  const spell = (values: unknown[]) => {
    const seen = new Set<unknown>();
    return JSON.stringify(values, (_key, value) => {
      if (typeof value !== 'object' || value === null) return typeof value === 'bigint' ? `${value}` : value;
      if (seen.has(value) || value === globalThis || 'nodeType' in value) return undefined;
      seen.add(value);
      if (value instanceof Error) return { ...value, stack: value.stack, cause: value.cause };
      return value instanceof Map || value instanceof Headers ? [...value] : value;
    });
  };
  const write = console.log;
  const lines: string[] = [];
  for (const level of ['debug', 'log', 'info', 'warn', 'error', 'trace', 'groupCollapsed'] as const) {
    console[level] = (...values: unknown[]) => {
      // Lines of one turn travel together: each trip to the test costs more than the step that wrote it.
      if (lines.push(spell(values)) === 1) queueMicrotask(() => write(lines.splice(0).join('\n')));
    };
  }
}

async function readStoredLog(): Promise<string[]> {
  const settle = <T>(request: IDBRequest<T>) =>
    new Promise<T>((resolve, reject) => {
      request.onsuccess = () => resolve(request.result);
      request.onerror = () => reject(request.error);
    });
  const lines: string[] = [];
  for (const { name = '' } of await indexedDB.databases()) {
    if (!name.includes('logger')) continue;
    const db = await settle(indexedDB.open(name));
    for (const store of db.objectStoreNames) {
      const records = await settle(db.transaction(store).objectStore(store).getAll());
      for (const record of records) lines.push(JSON.stringify(record));
    }
    db.close();
  }
  return lines;
}
