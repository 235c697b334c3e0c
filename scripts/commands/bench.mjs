import { readdirSync, rmSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';
import { ensureBrowser } from './browser.mjs';
import { buildWhenStale } from './build.mjs';
import { ensurePackages } from './packages.mjs';
import { Failure, run } from './processes.mjs';

const suffix = '.bench.ts';
const folder = 'node_modules/.cache/bench';

/** Runs the measurements of `bench/`, or those that are named, one after the other. */
export async function bench(names) {
  const all = findFiles('bench');
  const known = all.map((file) => basename(file, suffix));
  const unknown = names.find((name) => !known.includes(name));
  if (unknown) throw new Failure(`There is no measurement "${unknown}". There are: ${known.join(', ')}`);
  const files = all.filter((file) => !names.length || names.includes(basename(file, suffix)));

  await ensurePackages('bench');
  const { output } = await bundle(files);
  const isInBrowser = output.some(({ imports }) => imports?.includes('@playwright/test'));
  const browser = isInBrowser ? await ensureBrowser() : '';
  await buildWhenStale();
  for (const file of files) {
    console.log(`\n${basename(file, suffix)}`);
    const program = resolve(folder, `${basename(file, suffix)}.mjs`);
    // A process of its own: what one leaves in memory must not slow down the next.
    await run('node', ['--expose-gc', 'scripts/commands/print-bench.mjs', program], {
      env: { NODE_ENV: 'production', CHROMIUM: browser },
    });
  }
}

function findFiles(path) {
  return readdirSync(path, { withFileTypes: true })
    .filter(({ name }) => name !== 'node_modules')
    .flatMap((entry) => (entry.isDirectory() ? findFiles(join(path, entry.name)) : [join(path, entry.name)]))
    .filter((file) => file.endsWith(suffix));
}

/** Bundled like the page: run as they stand, many packages would load in their slower form for Node. */
async function bundle(files) {
  const { build } = await import('vite');
  rmSync(folder, { recursive: true, force: true });
  return build({
    configFile: false,
    logLevel: 'warn',
    publicDir: false,
    resolve: { tsconfigPaths: true },
    define: { 'process.env.NODE_ENV': '"production"', 'globalThis.__DEV__': 'false' },
    ssr: { noExternal: true, external: ['@playwright/test', 'node-sqlite3-wasm', 'vite'] },
    build: {
      ssr: true,
      outDir: folder,
      target: 'node20',
      rolldownOptions: {
        input: Object.fromEntries(files.map((file) => [basename(file, suffix), file])),
        output: { entryFileNames: '[name].mjs' },
        checks: { moduleLevelDirective: false, bundlerTimings: false },
      },
    },
  });
}
