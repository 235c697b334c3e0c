/*
 * Measures the kit in two ways: the gzipped size of two entries, and the time in which Chromium
 * mounts a long list of plain buttons against one of tappables. Both go through the same in-memory
 * Vite build. For sizes, React and the icon set stay external; for mounting, everything is bundled
 * so that the script can run in a blank page. Sizes are finished before the browser starts, so the
 * builds do not disturb the timings.
 */
import { gzipSync } from 'node:zlib';
import { chromium } from '@playwright/test';
import { build, type Rolldown } from 'vite';
import { oldestBrowser, shortOutput } from '../scripts/build/targets';
import type { BenchResult } from './bench-result';
import { getMedian } from './median';

const ROUNDS = 31;
const WARM_UP_ROUNDS = 5;
const lists = ['buttons', 'tappables'] as const;

interface Bundle {
  script: string;
  styles: string;
}

/** Builds one entry for itself, as the page would take it in. */
async function bundle(entry: string, external: (id: string) => boolean = () => false): Promise<Bundle> {
  // Because nothing is written to disk, the result itself carries the code and styles.
  const result = await build({
    configFile: false,
    logLevel: 'silent',
    publicDir: false,
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      write: false,
      target: oldestBrowser,
      rolldownOptions: {
        input: entry,
        external,
        // Nothing of the kit's front door may be left out for want of a user.
        preserveEntrySignatures: 'strict',
        transform: shortOutput,
        output: { codeSplitting: false },
      },
    },
  });
  // Vite gives an array when there are several outputs, and only the first is read here.
  const { output } = (Array.isArray(result) ? result[0] : result) as Rolldown.RolldownOutput;
  const texts = { script: '', styles: '' };
  for (const file of output) {
    if (file.type === 'chunk') texts.script += file.code;
    else if (file.fileName.endsWith('.css')) texts.styles += file.source;
  }
  return texts;
}

/**
 * Takes in react, react-dom/client and react/jsx-runtime, but not a package such as react-router,
 * since the name must end or go on with a slash.
 */
const isReact = (id: string) => /^react(-dom)?($|\/)/.test(id);
const isIconSet = (id: string) => id.endsWith('icons.generated');

/** Between the page's own files an export has a name of one letter. */
const dropExportNames = (script: string) => script.replace(/export\s*\{[^}]*\};?\s*$/, '');

/** Kilobytes of scripts and styles after gzip, without React and the drawings of the icons. */
async function measureSize(entry: string): Promise<number> {
  const { script, styles } = await bundle(entry, (id) => isReact(id) || isIconSet(id));
  // Each text is compressed by itself, as two separate files would be.
  return (
    [dropExportNames(script), styles].reduce((sum, text) => sum + gzipSync(text, { level: 9 }).length, 0) /
    1024
  );
}

async function measureSizes(): Promise<BenchResult[]> {
  const sizes = [
    { name: 'the whole kit', entry: 'src/kit/index.ts', limit: 45 },
    { name: 'a screen of buttons and text', entry: 'bench/kit/plain-screen.tsx', limit: 10 },
  ];
  // The builds may run side by side, since no time is taken. The figure stands in the note, and
  // NaN fills the place of a duration.
  return Promise.all(
    sizes.map(async ({ name, entry, limit }) => ({
      group: 'scripts and styles, gzip',
      name,
      medianMs: Number.NaN,
      note: `${(await measureSize(entry)).toFixed(1)} KB, limit ${limit} KB`,
    })),
  );
}

async function measureMounting(): Promise<BenchResult[]> {
  const { script, styles } = await bundle('bench/kit/rows.tsx');
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM || undefined });
  try {
    const page = await browser.newPage({ viewport: { width: 412, height: 915 } });
    await page.addStyleTag({ content: styles });
    await page.addScriptTag({ content: script, type: 'module' });
    // A module script runs asynchronously, so mountRows may not be there yet when the tag has been
    // added.
    await page.waitForFunction(() => 'mountRows' in window);
    const durations = { buttons: [] as number[], tappables: [] as number[] };
    // Of 36 rounds the first 5 are thrown away, which leaves 31 durations for each list. Round 0
    // begins with the tappables, round 1 with the buttons.
    for (let round = 0; round < ROUNDS + WARM_UP_ROUNDS; round += 1) {
      // In turns, and each time another first.
      for (const name of round % 2 ? lists : [...lists].reverse()) {
        const duration = await page.evaluate((list) => window.mountRows(list), name);
        if (round >= WARM_UP_ROUNDS) durations[name].push(duration);
      }
    }
    const [buttons, tappables] = [getMedian(durations.buttons), getMedian(durations.tappables)];
    const group = 'a list of 1,000 rows comes up';
    return [
      { group, name: 'plain buttons', medianMs: buttons },
      { group, name: 'tappables', medianMs: tappables, ratio: tappables / buttons, note: 'limit 2 ×' },
    ];
  } finally {
    // Runs after a failure too, so that no browser process is left behind.
    await browser.close();
  }
}

export async function run(): Promise<BenchResult[]> {
  return [...(await measureSizes()), ...(await measureMounting())];
}
