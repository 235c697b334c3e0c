import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { run } from './processes.mjs';

/** Written last, so it stands for a build that has come to its end. */
const reportFile = 'dist/build-report.json';

export const sourceFolders = ['src', 'host', 'scripts/build'];
const sourceFiles = ['vite.config.ts', 'tsconfig.json', 'package-lock.json'];

/** Builds unless nothing has changed since the last time. */
export async function buildWhenStale() {
  if (!isStale()) return;
  await run('vite', ['build', '--logLevel', 'warn']);
}

export function readBuildReport() {
  return JSON.parse(readFileSync(reportFile, 'utf8'));
}

function isStale() {
  // Addresses from the environment are written into the document.
  if (!existsSync(reportFile) || Object.keys(process.env).some((name) => name.startsWith('CALENDAR_')))
    return true;
  const builtAt = statSync(reportFile).mtimeMs;
  const isNewer = (path) => statSync(path).mtimeMs > builtAt;
  // A folder is newer when a file in it has come or gone.
  const hasNewer = (folder) =>
    isNewer(folder) ||
    readdirSync(folder, { withFileTypes: true }).some((entry) =>
      entry.isDirectory() ? hasNewer(join(folder, entry.name)) : isNewer(join(folder, entry.name)),
    );
  return sourceFiles.some(isNewer) || sourceFolders.some(hasNewer);
}
