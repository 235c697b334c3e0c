import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';
import { isServicePath } from './service-paths';

/** Bundles are named after their content. Kept like this, the browser also keeps what it made of their code. */
const forever = 'public, max-age=31536000, immutable';

/** The built page: its files, and its one document for every other address, as the native app serves them. */
export function servePage(app: Hono, pageDir: string): void {
  app.use(
    '/bundles/*',
    serveStatic({
      root: pageDir,
      onFound: (path, request) => {
        if (/\.[\w-]{8}\.\w+$/.test(path)) request.header('cache-control', forever);
      },
    }),
  );
  app.get('/bundles/*', (request) => request.text('Not found', 404));
  app.get('/offline-sw.js', serveStatic({ root: pageDir }));

  app.get('*', async (request) => {
    if (isServicePath(request.req.path, new URL(request.req.url).search)) return request.notFound();
    const html = await readFile(join(pageDir, 'index.html'), 'utf8').catch(() => null);
    if (html === null) return request.text('The page is not built yet: npm run build', 503);
    return request.html(addNativeScripts(html, ['/host/bridge.js']), 200, { 'cache-control': 'no-store' });
  });
}

/** The native side is in place before the page's first script looks for it. */
export function addNativeScripts(html: string, paths: string[], nonce?: string): string {
  const tags = paths.map((path) => `<script src="${path}"${nonce ? ` nonce="${nonce}"` : ''}></script>`);
  const firstScript = html.search(/<script[\s>]/i);
  return firstScript === -1 ? html : html.slice(0, firstScript) + tags.join('') + html.slice(firstScript);
}
