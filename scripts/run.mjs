// The project's commands. Plain Node, because it runs before anything is installed.
import { chdir, exit } from 'node:process';
import { fileURLToPath } from 'node:url';
import { readArguments } from './commands/arguments.mjs';
import { bench } from './commands/bench.mjs';
import { buildWhenStale } from './commands/build.mjs';
import { check } from './commands/check.mjs';
import { develop } from './commands/develop.mjs';
import { ensurePackages } from './commands/packages.mjs';
import { handPhone } from './commands/phone.mjs';
import { Failure, run } from './commands/processes.mjs';
import { takeShots } from './commands/shots.mjs';
import { test, testOldBrowser } from './commands/test.mjs';

const commands = {
  /** Builds what has changed and serves the phone. */
  async start(args) {
    readArguments(args, { fresh: { type: 'boolean' } });
    await buildWhenStale();
    await run('node', ['dist/host/main.js', '--full', ...args]);
  },
  dev: alone(develop),
  build: alone(() => run('vite', ['build', '--logLevel', 'warn'])),
  check: alone(check),
  test,
  'test:old': alone(testOldBrowser),
  bench,
  shots: takeShots,
  phone: handPhone,
  format: alone(() => run('biome', ['check', '--write', '.'])),
};

/** A command that takes nothing after its name. */
function alone(command) {
  return (args) => {
    readArguments(args);
    return command();
  };
}

chdir(fileURLToPath(new URL('..', import.meta.url)));
const [name = 'start', ...rest] = process.argv.slice(2);

try {
  const command = commands[name];
  if (!command)
    throw new Failure(`There is no command "${name}". There are: ${Object.keys(commands).join(', ')}`);
  await ensurePackages('.');
  await command(rest);
} catch (error) {
  // What the person can act on is one line; anything else is a fault of these scripts.
  if (!(error instanceof Failure)) console.error(error);
  else if (error.message) console.error(error.message);
  exit(1);
}
