/*
 * Compiles the entries under src/standalone and writes each result to dist/standalone, after its
 * wrap function has left the script bare or rendered a document from it.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { renderAmpLetter, renderConfirmation } from '../../src/standalone/host-pages/documents.ts';
import { compileInlineScript } from './inline-scripts.ts';

const folder = 'dist/standalone';
const asItIs = (script: string) => script;

const programs = [
  { file: 'map.js', entry: 'map/main.ts', wrap: asItIs },
  { file: 'letter-view.js', entry: 'letter-view/main.ts', wrap: asItIs },
  { file: 'amp-letter.html', entry: 'host-pages/amp-letter.ts', wrap: renderAmpLetter },
  { file: 'confirmation.html', entry: 'host-pages/confirmation.ts', wrap: renderConfirmation },
];

/** The small programs for the app's other web views, each one classic script. */
export async function buildStandalone(): Promise<void> {
  mkdirSync(folder, { recursive: true });
  // They compile side by side; one failure rejects the whole call, though files of the others may
  // still be written.
  await Promise.all(
    programs.map(async ({ file, entry, wrap }) => {
      const { code } = await compileInlineScript(`src/standalone/${entry}`);
      writeFileSync(`${folder}/${file}`, wrap(code));
    }),
  );
}
