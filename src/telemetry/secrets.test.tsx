/*
 * Makes requests fail with a token in them, logs the failures in many shapes and then searches
 * every collected output for that token. The outputs are the lines for the mail bridge and the
 * persisted writer, the crash reports with the logs inside them, and the exported log file.
 * Loggers and tracer are set up first, since they write through the stubs given here.
 */
import axios, { type AxiosInstance } from 'axios';
import { afterEach, expect, it, vi } from 'vitest';
import { CoreError, toError } from '@/foundation/errors';
import {
  AppLogger,
  addHttpClientLoggerInterceptor,
  cleanLogEntry,
  plexoLogger,
  saveLogAsBlob,
} from './logger';
import { initTracer } from './tracer';

const token = 'sEcReT-0123.abc_DEF';

function readText(body: Blob): Promise<string> {
  return new Promise((resolve) => {
    const reader = new FileReader();
    reader.onload = () => resolve(String(reader.result));
    reader.readAsText(body);
  });
}

let line = 0;

function throwUncaught(error: Error): void {
  // The crash uploader skips a stack it saw in the last ten seconds. A new line number, x.js:1:1
  // and then x.js:2:1, makes each crash count as news.
  line += 1;
  error.stack = `${error}\n    at https://a.ru/x.js:${line}:1`;
  window.dispatchEvent(new ErrorEvent('error', { error }));
}

/** Requests as the calendar sends them; each fails and carries its token along. */
const failingRequests: [string, (client: AxiosInstance) => Promise<unknown>][] = [
  ['a header', (client) => client.get('/a', { headers: { Authorization: `Bearer ${token}` } })],
  [
    'a header of the messenger',
    (client) => client.get('/b', { headers: { authorization: `ZuntalToken ${token}` } }),
  ],
  ['the address', (client) => client.get(`/c?x=1&access_token=${token}`)],
  ['parameters', (client) => client.get('/d', { params: { access_token: token } })],
  ['a form', (client) => client.post('/e', `x=1&access_token=${token}`)],
  ['JSON within JSON', (client) => client.post('/f', JSON.stringify({ list: JSON.stringify({ token }) }))],
];

afterEach(() => {
  vi.unstubAllGlobals();
});

it('lets no token out, however requests fail and errors are logged', async () => {
  const written: string[] = [];
  const bodies: Blob[] = [];
  vi.stubGlobal(
    'XMLHttpRequest',
    class {
      response = null;
      onload?: () => void;
      open = () => undefined;
      setRequestHeader = () => undefined;
      send(body: Blob) {
        // Kept as sent and read later, because reading a Blob takes time.
        bodies.push(body);
        setTimeout(() => this.onload?.());
      }
    },
  );
  initTracer({ user: 'anon', token: 'T', build: 'b', pipelineId: 1, environment: 'test' }, null);
  AppLogger.setup({
    mailBridge: {
      sendLog: (line) => written.push(line),
      logLevel: ['info', 'warn', 'error'],
      maxLength: 100_000,
      buildVersion: 'b',
    },
    persisted: {
      getProvider: () => ({
        writer: {
          logEntry: (entry) => written.push(JSON.stringify(entry)),
          getEntries: async () => [],
          destroy: () => undefined,
        },
      }),
    },
  });

  // Rejects without a network, but with the config the client itself prepared, so the token sits
  // where a real failure would have it.
  const client = axios.create({
    adapter: (config) =>
      Promise.reject(
        new axios.AxiosError('Unauthorized', 'ERR_BAD_REQUEST', config, undefined, {
          config,
          status: 401,
          statusText: '',
          headers: {},
          data: { refused: token, access_token: token },
        }),
      ),
  });
  addHttpClientLoggerInterceptor(client);
  const logger = AppLogger.get();
  // Six requests with six entries each give 36. Bridge and writer can both take them, which makes
  // 72 lines, enough for the more than 60 awaited below.
  for (const [name, send] of failingRequests) {
    const error = await send(client).catch((failure: unknown) => failure);
    // A request that succeeded would carry no error to log, and the test would prove nothing.
    if (!axios.isAxiosError(error)) throw new Error(`The request with ${name} did not fail`);
    const { config, response } = error;
    // The answer's own words are nobody's secret but for those under telling names.
    if (response) delete response.data.refused;
    logger.error(`[secrets] ${name}`, error);
    logger.error(`[secrets] ${name}`, { error, config, response });
    logger.error(`[secrets] ${name}`, { error: { config, response } });
    logger.error(
      `[secrets] ${name}`,
      new CoreError('failed', { cause: toError({ headers: { ...config?.headers } }) }),
    );
    logger.warn(`[secrets] ${JSON.stringify(config?.headers)}`, config);
    logger.info(`[secrets] ${name}`, {
      text: JSON.stringify({ config }),
      url: new URL(`https://a.ru/?token=${token}`),
    });
    throwUncaught(toError({ config }));
  }

  // Batches go out when the page is idle.
  await expect.poll(() => written.filter((line) => line.includes('[secrets]')).length).toBeGreaterThan(60);
  // A crash takes along what was logged before it.
  throwUncaught(new Error('the last one'));
  let reports = '';
  // Read anew on each poll, as further reports may have come in. The bodies are searched as plain
  // text, so compressed ones would not match.
  const readReports = async () => {
    reports = (await Promise.all(bodies.map(readText))).join('\n');
    return reports;
  };
  await expect.poll(readReports).toContain('the last one');
  // The log travels as base64, in which a token would go unnoticed. It has to be decoded before
  // the search.
  const logs = [...reports.matchAll(/"logsFile":"([^"]*)"/g)].map(([, log = '']) => atob(log)).join('\n');
  const exported = await saveLogAsBlob({ detail: null, logger: plexoLogger, cleaner: cleanLogEntry });
  const everything = { written: written.join('\n'), reports, logs, exported: await readText(exported) };
  for (const [place, text] of Object.entries(everything)) {
    // An empty output would pass the search for free, so each must have some length first.
    expect(text.length, place).toBeGreaterThan(1000);
    const index = text.indexOf(token);
    // On a failure this shows the 200 characters before the token, which tell where it came from.
    expect(index === -1 ? '' : text.slice(Math.max(0, index - 200), index + 30), place).toBe('');
  }
}, 20_000);
