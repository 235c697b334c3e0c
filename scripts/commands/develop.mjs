import { watch } from 'node:fs';
import { sourceFolders } from './build.mjs';
import { start, waitFor } from './processes.mjs';

/** Serves the phone and builds anew after each change; the page has it at its next reload. */
export async function develop() {
  process.on('SIGINT', () => process.exit());
  let server;
  let isBuilding = false;
  let isChanged = false;

  const build = async () => {
    if (isBuilding) {
      isChanged = true;
      return;
    }
    isBuilding = true;
    do {
      isChanged = false;
      const code = await waitFor(start('vite', ['build', '--logLevel', 'warn']));
      if (code === 0 && !isChanged) await restart();
    } while (isChanged);
    isBuilding = false;
  };

  const restart = async () => {
    if (server) {
      server.off('exit', stopWithServer);
      server.kill();
      await new Promise((done) => server.once('exit', done));
    }
    server = start('node', ['dist/host/main.js']);
    server.on('exit', stopWithServer);
  };

  let timer;
  for (const folder of sourceFolders) {
    watch(folder, { recursive: true }, () => {
      clearTimeout(timer);
      timer = setTimeout(() => void build(), 100);
    });
  }
  await build();
}

/** A server that ends by itself, such as for a taken port, has said why. */
function stopWithServer(code) {
  process.exit(code ?? 0);
}
