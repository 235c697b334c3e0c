import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { Failure, run } from './processes.mjs';

/** Installs the packages of a folder when they are not there in the versions that its lock file names. */
export async function ensurePackages(folder) {
  const [major = 0, minor = 0] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    throw new Failure(`Node 20.19 or newer is needed; this is ${process.versions.node}`);
  }
  if (areInstalled(folder)) return;
  console.log(folder === '.' ? 'Installing packages …' : `Installing packages of ${folder}/ …`);
  await run('npm', ['install', '--no-audit', '--no-fund', '--loglevel', 'error'], { cwd: folder });
}

function areInstalled(folder) {
  const wanted = readPackages(join(folder, 'package-lock.json'));
  // npm writes down here what it has really put in place.
  const installed = readPackages(join(folder, 'node_modules/.package-lock.json'));
  return Object.entries(wanted).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  );
}

function readPackages(file) {
  return existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {};
}
