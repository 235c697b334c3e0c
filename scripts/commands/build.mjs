import { existsSync, readdirSync, readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { run } from './processes.mjs';

/** Written last, so it stands for a build that has come to its end. */
const reportFile = 'dist/build-report.json';

const sourceFolders = ['src', 'host', 'scripts/build'];
const sourceFiles = ['vite.config.ts', 'tsconfig.json', 'package-lock.json'];

/** Builds unless nothing has changed since the last time. */
export async function buildWhenStale() {
  if (!isStale()) return;
  await run('vite', ['build', '--logLevel', 'warn']);
}

export function readBuildReport() {
  return JSON.parse(readFileSync(reportFile, 'utf8'));
}

/** Whether the environment names addresses of a deployment, which the build writes into the document. */
export function hasDeploymentSettings() {
  return Object.keys(process.env).some((name) => name.startsWith('CALENDAR_'));
}

function isStale() {
  // A document made for a deployment is no good for the stand-in, nor the other way round; nor is a development build.
  if (!existsSync(reportFile) || hasDeploymentSettings() || !readBuildReport().isUsual) return true;
  return getLastChange() > statSync(reportFile).mtimeMs;
}

/** When the latest change was made to anything that the build reads, in milliseconds. */
export function getLastChange() {
  // A folder changes when a file in it comes or goes; one may go while this looks.
  const getTime = (path) => statSync(path, { throwIfNoEntry: false })?.mtimeMs ?? 0;
  const getLatest = (folder) =>
    readdirSync(folder, { withFileTypes: true }).reduce((latest, entry) => {
      const path = join(folder, entry.name);
      return Math.max(latest, entry.isDirectory() ? getLatest(path) : getTime(path));
    }, getTime(folder));
  return Math.max(...sourceFiles.map(getTime), ...sourceFolders.map(getLatest));
}
