/*
 * Builds the plain page for production into the folder of served bundles, runs the given
 * measurement, and then removes the folder whether or not the measurement succeeded.
 */
import { rmSync, writeFileSync } from 'node:fs';
import { build, type Rolldown } from 'vite';

/** Among the calendar's bundles, so that the same server sends both, under the same rules of caching. */
const FOLDER = '/bundles/plain-page';

export const PLAIN_PAGE = `${FOLDER}/index.html`;

export async function withPlainPage<T>(measure: () => Promise<T>): Promise<T> {
  const outDir = `dist${FOLDER}`;
  const { output } = (await build({
    configFile: false,
    logLevel: 'silent',
    publicDir: false,
    define: { 'process.env.NODE_ENV': '"production"' },
    build: {
      outDir,
      rolldownOptions: {
        input: 'bench/cold-start/plain-page.tsx',
        output: { entryFileNames: '[name].[hash].js' },
      },
    },
  })) as Rolldown.RolldownOutput;
  // Written after the build because the script's name contains a hash known only then. The name is
  // relative, so it resolves to the folder that holds this document.
  writeFileSync(
    `dist${PLAIN_PAGE}`,
    `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<script type="module" src="${output[0].fileName}"></script><body style="margin: 0">`,
  );
  try {
    return await measure();
  } finally {
    rmSync(outDir, { recursive: true });
  }
}
