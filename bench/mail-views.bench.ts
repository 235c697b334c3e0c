/*
 * Times two pages of the mail host in Chromium at the size of a phone: fitting a letter to the
 * screen, and redrawing the markers of a clustered map. Each is done with a small and a tenfold
 * load, and the ratio of the medians shows how the cost grows. Both use the same tab one after the
 * other, and each begins by going to its own page, whose globals the evaluated functions call.
 */
import { chromium, type Page } from '@playwright/test';
import { encodeCafes } from '../host/mail-views/map/map-operations';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';
import { withStandIn } from './support/stand-in';

const ROUNDS = 15;

/** Ten elements, three of them too wide. */
const PASSAGE = `<div style="width: 600px"><p>Текст <b>письма</b></p><img width="700" height="20"></div>
  <table width="800"><tbody><tr><td>Раз</td><td>Два</td></tr></tbody></table><hr>`;

/** From the letter as it came to the letter fitted and laid out. */
async function fitLetter(page: Page, elements: number): Promise<number> {
  // The passage holds ten elements, so 1,000 elements are 100 copies. A count that is no multiple
  // of ten is rounded down to whole passages.
  return page.evaluate(
    (letter) => {
      const wrapper = document.getElementById('mail-scale-wrapper') as HTMLElement;
      wrapper.innerHTML = letter;
      // Reading the height makes the browser lay out the raw letter now, so that this first layout
      // is not charged to the fitting.
      void wrapper.offsetHeight;
      const start = performance.now();
      layout();
      return performance.now() - start;
    },
    PASSAGE.repeat(elements / 10),
  );
}

async function measureLetters(page: Page, url: string): Promise<BenchResult[]> {
  await page.goto(`${url}/host/mail/letters/table`);
  // With a driver listening, the console costs more than the layout.
  await page.evaluate('console.log = () => {}');
  const [small, large] = [[] as number[], [] as number[]];
  // Small and large alternate, so a slow spell of the machine touches both.
  for (let round = 0; round < ROUNDS; round++) {
    small.push(await fitLetter(page, 1000));
    large.push(await fitLetter(page, 10_000));
  }
  const group = 'a letter is fitted to the screen';
  const ratio = getMedian(large) / getMedian(small);
  return [
    { group, name: '1,000 elements', medianMs: getMedian(small) },
    { group, name: '10,000 elements', medianMs: getMedian(large), ratio, note: 'limit 12 ×' },
  ];
}

/** The points lie equally close, so about as many are in sight. */
async function redrawMarkers(page: Page, points: number) {
  // Ten times the points get about 3.16 times the spread, 4,743 against 15,000, which makes the
  // area ten times as large.
  await page.evaluate(
    (cafes) => controller.addCluster(cafes, 'cafes'),
    encodeCafes(points, 150 * Math.sqrt(points)),
  );
  // The map must have come to rest before the clock starts. Ending in undefined keeps the map's
  // event from being sent back out of the page.
  await page.evaluate(() => map.once('idle').then(() => undefined));
  return page.evaluate((rounds) => {
    const durations = Array.from({ length: rounds }, () => {
      const start = performance.now();
      // One redraw may be too short for the clock, so each duration is the mean of fifty.
      for (let redraw = 0; redraw < 50; redraw++) controller.updateClusterMarkers();
      return (performance.now() - start) / 50;
    });
    // Counted before the set is removed, or its markers would be missing from the note.
    const markers = document.querySelectorAll('.marker, .cluster').length;
    controller.removeCluster('cafes');
    return { durations, markers };
  }, ROUNDS);
}

async function measureMap(page: Page, url: string): Promise<BenchResult[]> {
  await page.goto(`${url}/host/mail/map`);
  await page.waitForFunction(() => globalThis.controller && map.loaded());
  const few = await redrawMarkers(page, 1000);
  const many = await redrawMarkers(page, 10_000);
  const group = 'the markers of a clustered set are redrawn';
  const [fewMs, manyMs] = [getMedian(few.durations), getMedian(many.durations)];
  return [
    { group, name: '1,000 points', medianMs: fewMs, note: `${few.markers} markers` },
    {
      group,
      name: '10,000 points',
      medianMs: manyMs,
      ratio: manyMs / fewMs,
      note: `${many.markers} markers`,
    },
  ];
}

export function run(): Promise<BenchResult[]> {
  return withStandIn(async (url) => {
    const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
    try {
      const page = await browser.newPage({ viewport: { width: 360, height: 640 } });
      return [...(await measureLetters(page, url)), ...(await measureMap(page, url))];
    } finally {
      await browser.close();
    }
  });
}
