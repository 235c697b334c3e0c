import { spawn } from 'node:child_process';
import { delimiter, resolve } from 'node:path';

/** Something that the person who typed the command can act on. An empty text: it has been told already. */
export class Failure extends Error {}

const env = { ...process.env, PATH: `${resolve('node_modules/.bin')}${delimiter}${process.env.PATH}` };

/** Starts a program, the project's own tools included, with the terminal as its input and output. */
export function start(program, args, options = {}) {
  return spawn(program, args, { stdio: 'inherit', ...options, env: { ...env, ...options.env } });
}

/** Resolves with the exit code. A program that crashed has none, and counts as failed. */
export function waitFor(child) {
  // Ctrl+C reaches the child as well. Waiting for it keeps its last words above the next prompt.
  let isStopped = false;
  const stop = (signal) => {
    isStopped = true;
    if (signal === 'SIGTERM') child.kill(signal);
  };
  process.on('SIGINT', stop);
  process.on('SIGTERM', stop);
  return new Promise((done, fail) => {
    child.on('error', fail);
    child.on('close', (code) => {
      // Whoever stops one step does not want the next one either.
      if (isStopped) process.exit(code || 130);
      process.off('SIGINT', stop);
      process.off('SIGTERM', stop);
      done(code ?? 1);
    });
  });
}

/** Runs a program to its end, which must be a good one. */
export async function run(program, args, options) {
  const code = await waitFor(start(program, args, options));
  if (code) throw new Failure('');
}

/** Runs a program quietly: its output is only of interest when it fails. */
export async function runQuietly(program, args, options) {
  const child = start(program, args, { ...options, stdio: ['ignore', 'pipe', 'pipe'] });
  let output = '';
  child.stdout.on('data', (data) => (output += data));
  child.stderr.on('data', (data) => (output += data));
  return { code: await waitFor(child), output: output.trim() };
}
