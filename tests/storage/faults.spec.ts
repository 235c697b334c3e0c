import { mkdtempSync, rmSync, statSync, truncateSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { test as base, expect, type Page } from '@playwright/test';
import type { DatabaseEngine } from '@/storage/db';
import { createSqlHandler, type SqlHandler } from '../../host/sql';
import { serveScript } from './script-page';

interface NativeSide {
  handler: SqlHandler;
  directory: string;
  url: string;
}

const test = base.extend<{ native: NativeSide }>({
  native: async ({ page }, use) => {
    const directory = mkdtempSync(join(tmpdir(), 'calendar-sql-'));
    const native = { handler: createSqlHandler({ directory }), directory, url: '' };
    const server = await serveScript('tests/storage/library-entry.ts', () => native.handler);
    native.url = server.url;
    await page.goto(native.url);
    await use(native);
    server.close();
    native.handler.close();
    rmSync(directory, { recursive: true });
  },
});

/** Runs in the page: stores events of some 100 kB each until one is refused, and tells how many were taken. */
async function fillUp(page: Page): Promise<{ stored: number; message: string }> {
  return page.evaluate(async () => {
    window.events ??= window.openEvents('idb');
    // What repeats would be packed.
    const createTitle = () => crypto.getRandomValues(new Uint8Array(60_000)).join('');
    for (let stored = 0; stored < 1000; stored += 1) {
      try {
        await window.events.put([{ uid: `event-${stored}`, fromTs: stored, title: createTitle() }]);
      } catch (error) {
        return { stored, message: String(error) };
      }
    }
    return { stored: 1000, message: '' };
  });
}

test('a full disk fails the write that did not fit, and no other', async ({ page, native }) => {
  const origin = new URL(native.url).origin;
  const client = await page.context().newCDPSession(page);
  await client.send('Storage.overrideQuotaForOrigin', { origin, quotaSize: 5_000_000 });
  const { stored, message } = await fillUp(page);
  expect(message).toContain('QuotaExceededError');
  expect(stored).toBeGreaterThan(0);
  expect(await page.evaluate(() => window.events.count())).toBe(stored);

  await client.send('Storage.overrideQuotaForOrigin', { origin });
  await page.evaluate(() => window.events.put([{ uid: 'later', fromTs: 1, title: 'fits again' }]));
  await page.reload();
  expect(await page.evaluate(() => window.openEvents('idb').count())).toBe(stored + 1);
});

test('writing goes on after the site data were cleared in the middle of it', async ({ page, native }) => {
  const writing = page.evaluate(async () => {
    const events = window.openEvents('idb');
    const title = 'x'.repeat(300_000);
    let hasFailed = false;
    for (let index = 0; index < 2000; index += 1) {
      const isStored = await events.put([{ uid: `event-${index}`, fromTs: index, title }]).then(
        () => true,
        () => false,
      );
      if (isStored && hasFailed) return 'stored again';
      if (!isStored) hasFailed = true;
      if (index === 3) document.title = 'writing';
    }
    return hasFailed ? 'never stored again' : 'nothing failed';
  });
  await expect(page).toHaveTitle('writing');
  const client = await page.context().newCDPSession(page);
  const origin = new URL(native.url).origin;
  await client.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' });
  expect(await writing).toBe('stored again');
});

for (const engine of ['idb', 'sql-bridge'] as const) {
  test(`two tabs and a worker fill a new database together, ${engine}`, async ({ page, native }) => {
    const second = await page.context().newPage();
    await second.goto(native.url);
    const fill = async ([name, kind]: [string, DatabaseEngine]) => {
      const events = window.openEvents(kind);
      for (let index = 0; index < 20; index += 1) {
        await events.put([{ uid: `${name}-${index}`, fromTs: index, title: name }]);
      }
    };
    const script = `importScripts('${native.url}script.js'); globalThis.window = globalThis;
      (${fill})(['worker', '${engine}']).then(() => postMessage('done'), (error) => postMessage(String(error)));`;
    const fillInWorker = (text: string) =>
      new Promise<string>((resolve) => {
        const worker = new Worker(URL.createObjectURL(new Blob([text])));
        worker.onmessage = ({ data }) => resolve(data);
      });
    const [answer] = await Promise.all([
      page.evaluate(fillInWorker, script),
      page.evaluate(fill, ['first', engine] as [string, DatabaseEngine]),
      second.evaluate(fill, ['second', engine] as [string, DatabaseEngine]),
    ]);
    expect(answer).toBe('done');
    expect(await page.evaluate((kind) => window.openEvents(kind).count(), engine)).toBe(60);
  });
}

test('a tab with the old version gives way to the new one and goes on', async ({ page, native }) => {
  await page.evaluate(async () => {
    window.events = window.openEvents('idb', 1);
    await window.events.put([{ uid: 'old', fromTs: 1, title: 'old' }]);
  });
  const second = await page.context().newPage();
  await second.goto(native.url);
  const put = (uid: string) => window.events.put([{ uid, fromTs: 1, title: uid }]);
  await second.evaluate(() => {
    window.events = window.openEvents('idb', 2);
  });
  await second.evaluate(put, 'new');
  await page.evaluate(put, 'both');
  expect(await second.evaluate(async () => (await window.events.find()).map(({ uid }) => uid))).toEqual([
    'both',
    'new',
  ]);
});

test('a tab that holds on to the old version fails the others until it is gone', async ({ page, native }) => {
  await page.evaluate(
    () =>
      new Promise((resolve) => {
        indexedDB.open('offline-calendar', 1).onsuccess = resolve;
      }),
  );
  const second = await page.context().newPage();
  await second.goto(native.url);
  const count = () => {
    window.events ??= window.openEvents('idb', 2);
    return window.events.count().catch(String);
  };
  expect(await second.evaluate(count)).toContain('blocked version (1 -> 2)');
  expect(await second.evaluate(count)).toContain('blocked version (1 -> 2)');
  await page.close();
  expect(await second.evaluate(count)).toBe(0);
});

test('a database file cut in half is told as damaged', async ({ page, native }) => {
  await page.evaluate(async () => {
    window.events = window.openEvents('sql-bridge');
    const events = Array.from({ length: 2000 }, (_, index) => ({
      uid: `event-${index}`,
      fromTs: index,
      title: 'Встреча'.repeat(20),
    }));
    await window.events.put(events);
  });
  native.handler.close();
  const file = join(native.directory, 'native.sqlite');
  truncateSync(file, Math.floor(statSync(file).size / 2));
  native.handler = createSqlHandler({ directory: native.directory });
  const code = await page.evaluate(() =>
    window.events.find().then(
      (found) => found.length,
      (error) => error.code,
    ),
  );
  expect(code).toBe('SQLITE_CORRUPT');
});
