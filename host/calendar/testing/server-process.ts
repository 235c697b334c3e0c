/*
 * Builds the calendar server and runs it as a child process, to be ended by its caller.
 */
import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { getFreePort } from '../../../tests/support/free-port';
import { buildServer } from '../../build.mjs';

export interface ServerProcess {
  url: string;
  child: ChildProcess;
}

/** Inside the project, since the server looks for its packages from there. */
const outDir = 'node_modules/.cache/calendar-server';

/** Starts the built server as a program of its own. */
export async function startServer(
  main: string,
  dataDir: string,
  { args = [], env }: { args?: string[]; env?: NodeJS.ProcessEnv } = {},
): Promise<ServerProcess> {
  const port = await getFreePort();
  // PORT and DATA_DIR come last, so they win over the same names in env.
  const child = spawn(process.execPath, [main, ...args], {
    env: { ...process.env, ...env, PORT: String(port), DATA_DIR: dataDir },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  // The first output is taken as the sign that the server is ready.
  await once(child.stdout, 'data');
  return { url: `http://127.0.0.1:${port}`, child };
}

export async function endServer({ child }: ServerProcess, signal: NodeJS.Signals = 'SIGTERM'): Promise<void> {
  // An ended child emits no further exit event, so waiting for one would hang.
  if (child.exitCode !== null || child.signalCode !== null) return;
  child.kill(signal);
  await once(child, 'exit');
}

export function buildTestServer(): Promise<string> {
  return buildServer(outDir);
}
