import { spawn } from 'node:child_process';
import { EventEmitter, once } from 'node:events';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { Duplex } from 'node:stream';
import { type CDPSession, chromium, devices } from '@playwright/test';

/** Commands of the browser's debugging protocol. */
type Send = CDPSession['send'];

export interface Tab {
  send: Send;
  on<Params>(event: string, listener: (params: Params) => void): void;
  /** The function goes as its text: it sees nothing but its argument and the page. */
  evaluate<Result, Arg>(run: (arg: Arg) => Result, arg?: Arg): Promise<Awaited<Result>>;
  close(): Promise<void>;
}

export interface BareBrowser {
  /** A new tab has a new process, as a web view that has just been opened. A fresh one has an empty profile, too. */
  openTab(options: { isFresh: boolean }): Promise<Tab>;
}

const { viewport, deviceScaleFactor, userAgent } = devices['Pixel 7'];
const FLAGS = ['--headless', '--no-sandbox', '--disable-dev-shm-usage', '--remote-debugging-pipe'];

/**
 * A phone's browser that nobody listens to. The test driver has the page's own thread report every line of the
 * console and copy and decode every answer once more, which for a large one takes longer than all that the page does.
 */
export async function withBareBrowser<T>(measure: (browser: BareBrowser) => Promise<T>): Promise<T> {
  const profile = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  const child = spawn(
    process.env.CHROMIUM || chromium.executablePath(),
    [...FLAGS, `--user-data-dir=${profile}`],
    {
      stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
      // The zone of the sample data.
      env: { ...process.env, TZ: 'Europe/Moscow' },
    },
  );
  const ended = once(child, 'exit');
  const [, , , commands, answers] = child.stdio;
  if (!(commands instanceof Duplex && answers instanceof Duplex)) throw new Error('The browser has no pipes');
  const connection = connect(commands, answers);
  try {
    return await measure({ openTab: ({ isFresh }) => openTab(connection, isFresh) });
  } finally {
    // It ends when its pipes do. A signal might reach only the script that has started it.
    for (const pipe of [commands, answers]) pipe.destroy();
    await ended;
    rmSync(profile, { recursive: true, maxRetries: 5 });
  }
}

/** Messages are JSON texts, each ended by a zero. */
function connect(commands: Duplex, answers: Duplex) {
  const messages = new EventEmitter();
  let unread = '';
  let lastId = 0;
  answers.setEncoding('utf8').on('data', (piece: string) => {
    const texts = (unread + piece).split('\0');
    unread = texts.pop() ?? '';
    for (const message of texts.map((text) => JSON.parse(text)))
      messages.emit(message.id ? String(message.id) : `${message.sessionId} ${message.method}`, message);
  });
  const sendTo =
    (sessionId?: string): Send =>
    async (method, params) => {
      const id = ++lastId;
      commands.write(`${JSON.stringify({ id, sessionId, method, params })}\0`);
      const [{ result, error }] = await once(messages, String(id));
      if (error) throw new Error(`${method}: ${error.message}`);
      return result;
    };
  return { messages, sendTo };
}

async function openTab({ messages, sendTo }: ReturnType<typeof connect>, isFresh: boolean): Promise<Tab> {
  const tellBrowser = sendTo();
  const context = isFresh ? await tellBrowser('Target.createBrowserContext') : undefined;
  const { targetId } = await tellBrowser('Target.createTarget', { url: 'about:blank', ...context });
  const { sessionId } = await tellBrowser('Target.attachToTarget', { targetId, flatten: true });
  const send = sendTo(sessionId);
  await send('Emulation.setDeviceMetricsOverride', { ...viewport, deviceScaleFactor, mobile: true });
  await send('Emulation.setUserAgentOverride', { userAgent, acceptLanguage: 'ru-RU' });
  await send('Emulation.setTouchEmulationEnabled', { enabled: true });
  return {
    send,
    on: (event, listener) => void messages.on(`${sessionId} ${event}`, ({ params }) => listener(params)),
    async evaluate(run, arg) {
      const call = { expression: toCall(run, arg), awaitPromise: true, returnByValue: true };
      const { result, exceptionDetails } = await send('Runtime.evaluate', call);
      if (exceptionDetails) throw new Error(result.description);
      return result.value;
    },
    async close() {
      await tellBrowser('Target.closeTarget', { targetId });
      if (context) await tellBrowser('Target.disposeBrowserContext', context);
    },
  };
}

export function toCall<Arg>(run: (arg: Arg) => unknown, arg?: Arg): string {
  return `(${run})(${JSON.stringify(arg)})`;
}
