import { createServer, type IncomingMessage } from 'node:http';
import type { AddressInfo } from 'node:net';
import { resolve } from 'node:path';
import { build } from 'vite';
import type { SqlHandler } from '../../host/sql';

async function bundle(entry: string): Promise<string> {
  const result = await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': resolve('src') } },
    build: {
      write: false,
      target: 'chrome87',
      rolldownOptions: { input: entry, output: { format: 'iife' } },
    },
  });
  const [bundle] = [result].flat();
  const chunk = bundle && 'output' in bundle ? bundle.output[0] : undefined;
  if (!chunk) throw new Error(`${entry} was not bundled`);
  return chunk.code;
}

async function readText(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  return Buffer.concat(chunks).toString();
}

/** An empty page with one script, and behind it the native database. */
export async function serveScript(entry: string, getHandler: () => SqlHandler) {
  const script = await bundle(entry);
  const server = createServer((request, response) => {
    if (request.url === '/script.js') {
      response.setHeader('Content-Type', 'text/javascript').end(script);
    } else if (request.url === '/sql') {
      readText(request)
        .then((text) => {
          const { type, payload } = JSON.parse(text);
          return getHandler().handle(type, payload);
        })
        .then((answer) => response.end(JSON.stringify(answer)))
        .catch((error: Error) => response.destroy(error));
    } else {
      response
        .setHeader('Content-Type', 'text/html')
        .end('<!doctype html><script src="/script.js"></script>');
    }
  });
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const { port } = server.address() as AddressInfo;
  return { url: `http://localhost:${port}/`, close: () => server.close() };
}
