// Bundles the stand-in: its server, the script of the native bridge and the phone.
// `node host/build.mjs` builds once; scripts may import `buildHost`.

import { realpathSync } from 'node:fs';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';

const root = resolve(fileURLToPath(import.meta.url), '../..');

const shared = {
  oxc: { jsx: { development: false } },
  configFile: false,
  root,
  logLevel: 'warn',
  resolve: { tsconfigPaths: true },
};
// On a slow machine the bundler would tell at length which of its plugins took the time.
const checks = { bundlerTimings: false };
// "use client" at the head of a library means something only to servers that draw.
const onLog = (level, log, handle) => log.code !== 'MODULE_LEVEL_DIRECTIVE' && handle(level, log);
const input = (file) => resolve(root, 'host', file);

/** The server alone, as tests of its services need it. */
export async function buildServer(outDir) {
  await build({
    ...shared,
    publicDir: false,
    // GraphQL checks every value of an answer twice otherwise.
    define: { 'process.env.NODE_ENV': '"production"' },
    // The database brings its engine as a file beside it.
    ssr: { noExternal: true, external: ['node-sqlite3-wasm'] },
    build: {
      ssr: input('server/main.ts'),
      target: 'node20',
      outDir,
      emptyOutDir: false,
      minify: false,
      rolldownOptions: { checks, onLog, output: { entryFileNames: 'main.js' } },
    },
  });
  return resolve(outDir, 'main.js');
}

export async function buildHost({ outDir = resolve(root, 'dist/host') } = {}) {
  await Promise.all([
    buildServer(outDir),
    ...[
      ['bridge', 'bridge/bridge-script.ts'],
      ['mail_views', 'mail-views/web/native-objects.ts'],
      ['phone', 'phone/phone.tsx'],
    ].map(([name, file]) =>
      build({
        ...shared,
        publicDir: false,
        define: { 'process.env.NODE_ENV': '"production"' },
        build: {
          target: 'chrome87',
          outDir: resolve(outDir, 'web'),
          emptyOutDir: false,
          minify: true,
          rolldownOptions: { checks, onLog },
          lib: {
            entry: input(file),
            formats: ['iife'],
            name: `host_${name}`,
            fileName: () => `${name}.js`,
            cssFileName: name,
          },
        },
      }),
    ),
  ]);
  return resolve(outDir, 'main.js');
}

if (process.argv[1] && realpathSync(process.argv[1]) === fileURLToPath(import.meta.url)) {
  await buildHost();
}
