import { setTimeout as sleep } from 'node:timers/promises';
import { getLastChange } from './build.mjs';
import { start, waitFor } from './processes.mjs';

const lookAgainMs = 500;

/** Serves the phone with a development build, made anew after each change; open pages then load again. */
export async function develop() {
  let server;
  process.on('SIGINT', () => process.exit());
  process.on('SIGTERM', () => process.exit());
  process.on('exit', () => server?.kill());
  let builtChange = 0;

  const restart = async () => {
    if (server) {
      server.off('exit', stopWithServer);
      server.kill();
      await new Promise((done) => server.once('exit', done));
    }
    server = start('node', ['dist/host/main.js', '--full', '--live']);
    server.on('exit', stopWithServer);
  };

  // Node 20's own watching loses sight of a file once an editor has saved it by putting a new one in its place.
  for (;;) {
    const lastChange = getLastChange();
    if (lastChange > builtChange) {
      builtChange = lastChange;
      const code = await waitFor(
        start('vite', ['build', '--logLevel', 'warn'], { env: { NODE_ENV: 'development' } }),
      );
      if (code === 0) await restart();
    }
    await sleep(lookAgainMs);
  }
}

/** A server that ends by itself, such as for a taken port, has said why. */
function stopWithServer(code) {
  process.exit(code ?? 0);
}
