import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { endServer, startServer } from '../../host/calendar/testing/server-process';

/** Runs a measurement against the built page and its stand-in, with data of their own. */
export async function withStandIn<T>(measure: (url: string) => Promise<T>): Promise<T> {
  const directory = mkdtempSync(join(tmpdir(), 'calendar-bench-'));
  const server = await startServer('dist/host/main.js', directory);
  try {
    return await measure(server.url);
  } finally {
    await endServer(server);
    rmSync(directory, { recursive: true });
  }
}
