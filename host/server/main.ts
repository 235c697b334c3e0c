/*
 * Starts the host from the command line: it checks the options, opens the port, claims the data
 * folder and only then builds the app. The server therefore listens before there is an app, and
 * early requests wait on the `host` promise. A refusal prints one line and ends the process with
 * code 1.
 */
import { once } from 'node:events';
import { rmSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';
import { parseArgs } from 'node:util';
import { serve } from '@hono/node-server';
import type { Hono } from 'hono';
import { isError } from '@/foundation/guards';
import { machineTimezone } from '../calendar/world/regions';
import { createHost } from './create-host';
import { findOwnerPort, takeDataFolder } from './data-folder';
import { mainId } from './sessions';

const flag = { type: 'boolean' } as const;
const { values: options } = parseArgs({ options: { full: flag, live: flag, fresh: flag } });

/**
 * An unset or empty PORT gives 8080. The text "0" counts as set and lets the system pick a free
 * port, which `openPort` then reads back. "abc" becomes NaN and is refused below.
 */
const wantedPort = Number(process.env.PORT || 8080);
if (!Number.isInteger(wantedPort) || wantedPort < 0 || wantedPort > 65535) {
  refuse(`PORT must be a number up to 65535, not "${process.env.PORT}"`);
}
const namedDir = process.env.DATA_DIR || '.data';
const dataDir = resolve(namedDir);

const server = serve({
  // `host` is declared further down, which works because this runs only when a request comes in.
  fetch: async (request, env) => (await host).fetch(request, env),
  port: wantedPort,
  hostname: '127.0.0.1',
  // Whoever asks again over a connection that is just being closed for its idleness gets no answer.
  serverOptions: { keepAliveTimeout: 10 * 60_000 },
});
const host: Promise<Hono> = start();
await host;

/** Nothing of the data is touched before both the port and the folder are this server's own. */
async function start(): Promise<Hono> {
  const port = await openPort();
  const isOurs = await takeDataFolder(dataDir, port).catch((error) =>
    refuse(
      `No data can be kept in ${namedDir} (${error.code}). Choose another folder: DATA_DIR=/path npm start`,
    ),
  );
  if (!isOurs) await refuseSecond();
  // Reached only when the folder is ours, since `refuseSecond` ends the process. Just the main
  // session's folder goes, and a missing one is no error.
  if (options.fresh) rmSync(join(dataDir, mainId), { recursive: true, force: true });

  const app = await createHost({
    dataDir,
    // A person sees everything, and by the clock on their own wall.
    beginning: options.full ? { profile: 'full', timezone: machineTimezone } : undefined,
    isLive: options.live,
    pageDir: resolve('dist'),
    webDir: fileURLToPath(new URL('web', import.meta.url)),
  });
  console.log(`The phone is at http://localhost:${port}/host/`);
  return app;
}

async function openPort(): Promise<number> {
  try {
    // `once` rejects when the server emits "error" first, which is how a taken port gets to the
    // catch.
    await once(server, 'listening');
  } catch (error) {
    const isTaken = isError(error) && 'code' in error && error.code === 'EADDRINUSE';
    if (!isTaken) refuse(`The server cannot start: ${isError(error) ? error.message : error}`);
    // If the folder's owner holds this very port, the same calendar is already running, and
    // another port alone would not help.
    if ((await findOwnerPort(dataDir)) === wantedPort) await refuseSecond();
    refuse(`Port ${wantedPort} is taken. Choose another one: PORT=${wantedPort + 1} npm start`);
  }
  const address = server.address();
  return typeof address === 'object' && address ? address.port : wantedPort;
}

/**
 * With the owner on 8080 and the folder ".data", it suggests PORT=8081 and DATA_DIR=.data-2.
 */
async function refuseSecond(): Promise<never> {
  const port = (await findOwnerPort(dataDir)) ?? wantedPort;
  refuse(
    `The data in ${namedDir} is in use by the calendar at http://localhost:${port}/host/. For a second one: PORT=${port + 1} DATA_DIR=${namedDir}-2 npm start`,
  );
}

function refuse(reason: string): never {
  console.error(reason);
  process.exit(1);
}
