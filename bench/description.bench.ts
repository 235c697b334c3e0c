/*
 * Measures two heavy uses of the form for a new event: typing into a long formatted description,
 * and attaching a large file. `run` switches the needed features on before it loads the form, then
 * passes the same page to `measureTyping` and `measureUpload` in turn. The first reports the
 * median from a key to its paint, the second the duration of one upload and the growth of the
 * page's memory.
 */
import { mkdtempSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, devices, type Page } from '@playwright/test';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { withStandIn } from './support/stand-in';

const KEYS = 60;
const MB = 1024 ** 2;
/** A hundred characters. */
const PARAGRAPH = `<p><b>Пункт.</b> ${'Обсудим сроки и план работ. '.repeat(3)}<a href="https://korvalo.example/a">Подробнее</a></p>`;

async function measureTyping(page: Page): Promise<BenchResult> {
  const editor = page.getByRole('textbox', { name: 'Описание' });
  await editor.click();
  // An event made in the page carries the HTML, so the system's clipboard is not involved. 500
  // paragraphs of a hundred characters give about 50,000 characters to type into.
  await editor.evaluate((element, html) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', html);
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, PARAGRAPH.repeat(500));

  const times: number[] = [];
  for (let key = 0; key < KEYS; key++) {
    // The promise is wrapped in an object on purpose. `evaluateHandle` would wait for a bare
    // promise, and the key that settles it is pressed only after this call returns.
    const painted = await page.evaluateHandle(() => ({
      // A task that is queued in a frame runs once that frame is painted.
      afterMs: new Promise<number>((resolve) => {
        // An event's `timeStamp` and `performance.now()` share one clock, so the difference
        // includes the time that the key waited for the thread.
        const hear = ({ timeStamp }: Event) =>
          requestAnimationFrame(() => setTimeout(() => resolve(performance.now() - timeStamp)));
        // `once` removes the listener after its key, so listeners don't pile up over the 60
        // rounds.
        document.addEventListener('keydown', hear, { once: true });
      }),
    }));
    // Keys 5, 11, 17 and so on are spaces, which makes words of five letters.
    await page.keyboard.press(key % 6 === 5 ? 'Space' : 'a');
    times.push(await painted.evaluate(({ afterMs }) => afterMs));
    await page.waitForTimeout(60);
  }
  const length = await editor.evaluate(({ textContent }) => textContent?.length);
  return {
    group: 'rich description',
    name: `from a key to its paint, ${length} characters`,
    medianMs: getMedian(times),
    note: 'limit 32 ms',
  };
}

async function measureUpload(page: Page): Promise<BenchResult> {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-upload-'));
  const path = join(directory, 'film.bin');
  writeFileSync(path, '');
  // Extending an empty file gives it its full size without this process having to hold 200 MB.
  truncateSync(path, 200 * MB);
  const devtools = await page.context().newCDPSession(page);
  const readMemory = async () => {
    const { usedSize, backingStorageSize } = await devtools.send('Runtime.getHeapUsage');
    // Contents of array buffers lie outside the script heap, so the heap alone would miss a file
    // read into one.
    return usedSize + backingStorageSize;
  };
  try {
    const before = await readMemory();
    let peak = before;
    const start = performance.now();
    await page.locator('input[type=file]').setInputFiles(path);
    // The button to download the file is the sign that the upload is done. Memory is sampled
    // between looks, with a pause of 20 ms, so a shorter peak can go unseen.
    while (!(await page.getByRole('button', { name: 'Скачать film.bin' }).isVisible())) {
      if (performance.now() - start > 60_000) throw new Error('The upload did not end');
      peak = Math.max(peak, await readMemory());
      await page.waitForTimeout(20);
    }
    const note = `the page's memory grew by ${((peak - before) / MB).toFixed(1)} MB`;
    return { group: 'attachments', name: 'upload of 200 MB', medianMs: performance.now() - start, note };
  } finally {
    rmSync(directory, { recursive: true });
  }
}

export function run(): Promise<BenchResult[]> {
  return withStandIn(async (url) => {
    const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
    try {
      const page = await browser.newPage({ ...devices['Pixel 7'], locale: 'ru-RU' });
      const features = {
        'formatted-event-description-enabled': true,
        'formatted-event-description-max-length': 200_000,
        attaches: true,
        enable_download_attach: true,
        'disable-cloud-la': true,
      };
      // Comes before the page is loaded, so that the form starts with these features.
      await page.request.patch(`${url}/host/control/settings`, { data: { features } });
      await page.goto(`${url}/#/create`);
      return [await measureTyping(page), await measureUpload(page)];
    } finally {
      await browser.close();
    }
  });
}
