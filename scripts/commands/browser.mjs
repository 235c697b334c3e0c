import { accessSync, constants, statSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { Failure, runQuietly } from './processes.mjs';

/** The shell without windows first: a test costs half as much in it. */
const names = [
  'chromium-headless-shell',
  'chromium',
  'chromium-browser',
  'google-chrome',
  'google-chrome-stable',
];

/** The path of a Chromium; on a machine that is ours to change, it is installed when there is none. */
export async function ensureBrowser() {
  const chosen = process.env.CHROMIUM;
  if (chosen && !isProgram(chosen)) throw new Failure(`CHROMIUM names no program: ${chosen}`);
  const found = chosen || findBrowser();
  if (found) return found;

  if (process.getuid?.() === 0 && findProgram('apt-get')) {
    console.log('Installing Chromium …');
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    await runQuietly('apt-get', ['update', '-q'], { env });
    const { output } = await runQuietly('apt-get', ['install', '-y', '-q', 'chromium-headless-shell'], {
      env,
    });
    const installed = findBrowser();
    if (installed) return installed;
    console.error(output);
  }
  throw new Failure(
    'This needs Chromium. Install it (Debian, Ubuntu: sudo apt-get install chromium) or name one before the command: CHROMIUM=/path/to/chromium npm …',
  );
}

export function findBrowser() {
  for (const name of names) {
    const path = findProgram(name);
    if (path) return path;
  }
  return undefined;
}

function findProgram(name) {
  const paths = (process.env.PATH ?? '').split(delimiter).map((folder) => join(folder, name));
  return paths.find(isProgram);
}

function isProgram(path) {
  try {
    accessSync(path, constants.X_OK);
    return statSync(path).isFile();
  } catch {
    return false;
  }
}
