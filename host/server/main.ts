import { rmSync } from 'node:fs';
import { resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { serve } from '@hono/node-server';
import { machineTimezone } from '../calendar/world/regions';
import { createHost } from './create-host';

const port = Number(process.env.PORT || 8080);
if (!Number.isInteger(port) || port < 0 || port > 65535) {
  console.error(`PORT must be a number up to 65535, not "${process.env.PORT}"`);
  process.exit(1);
}
const dataDir = resolve(process.env.DATA_DIR || '.data');
if (process.argv.includes('--fresh')) rmSync(dataDir, { recursive: true, force: true });

const app = await createHost({
  dataDir,
  // A person sees everything, and by the clock on their own wall.
  beginning: process.argv.includes('--full') ? { profile: 'full', timezone: machineTimezone } : undefined,
  isLive: process.argv.includes('--live'),
  pageDir: resolve('dist'),
  webDir: fileURLToPath(new URL('web', import.meta.url)),
});
const server = serve({ fetch: app.fetch, port, hostname: '127.0.0.1' }, () => {
  console.log(`The phone is at http://localhost:${port}/host/`);
});

server.on('error', (error: NodeJS.ErrnoException) => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is taken. Choose another one: PORT=${port + 1} npm start`
      : `The server cannot start: ${error.message}`,
  );
  process.exit(1);
});
