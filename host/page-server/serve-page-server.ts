import { randomUUID } from 'node:crypto';
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Context, Hono } from 'hono';
import type { HostContext } from '../server/host-context';
import { addNativeScripts } from '../server/page-routes';
import { getSessionKeys } from '../server/remote-keys';
import { isServicePath } from '../server/service-paths';
import { getRequestVariables, isInPhone } from './request-variables';
import { loadTemplateEngine, type TemplateEngine } from './template-engine';

/** No native app carries these, so the page server answers them whatever the panel says. */
const serverOnlyPaths = /^\/(shared-calendar|themes)\//;
const staticPaths = /^\/(bundles\/|offline-sw\.js$)/;

/** The front server before the template engine, and the services that only its documents ask for. */
export function servePageServer(app: Hono, context: HostContext, pageDir: string): void {
  let engine: TemplateEngine | undefined;

  // The way round a CDN that fails.
  app.get(
    '/brevant/*',
    serveStatic({
      root: pageDir,
      rewriteRequestPath: (path) => path.replace('/brevant', '/bundles'),
    }),
  );
  app.get('/host/rating/js/code.js', (request) =>
    request.body('', 200, { 'content-type': 'text/javascript' }),
  );
  // No cookie signs anybody in here: only what is public gets an answer.
  app.post('/graphql', async (request) =>
    app.request(new URL('/host/api/calendar/graphql', request.req.url), {
      method: 'POST',
      headers: request.req.raw.headers,
      body: await request.req.text(),
    }),
  );
  app.get('/api/v1/utils/ostrel', (request) => {
    const config = getSessionKeys(context.sessionOf(request).settings, new URL(request.req.url).origin);
    return request.json({ config, segments: {}, short_segments: 'local', version: '1' });
  });

  app.get('*', async (request, next) => {
    const session = context.sessionOf(request);
    const { path } = request.req;
    const isPage = !staticPaths.test(path) && !isServicePath(path);
    if (!serverOnlyPaths.test(path) && !(isPage && session.settings.document !== 'package')) return next();
    try {
      engine ??= loadTemplateEngine(join(pageDir, 'server/page-server.js'));
      return answer(request, engine(getRequestVariables(request, session)));
    } catch (error) {
      console.error(`The page server failed at ${path}:`, error);
      return request.text('Internal Server Error', 500);
    }
  });
}

function answer(request: Context, text: string): Response {
  const headers = { 'cache-control': 'no-store', 'x-content-type-options': 'nosniff' };
  if (!text.startsWith('<'))
    return request.body(text, 200, { ...headers, 'content-type': 'application/json' });
  const nonce = randomUUID().replaceAll('-', '');
  const html = text
    .replaceAll("<!--# echo var='request_id' -->", nonce)
    // There is no portal whose header could be included.
    .replace(/<!--# include .*?-->/g, '');
  const policy = [
    `script-src 'nonce-${nonce}' 'strict-dynamic'`,
    // Style sheets of screens that load later come without a nonce, from wherever the bundles lie.
    `style-src 'nonce-${nonce}' 'self' http://*.korvalo.example:*`,
    "style-src-attr 'unsafe-inline'",
    "worker-src 'self'",
    "object-src 'none'",
    "base-uri 'none'",
  ];
  // The packaged document asks for the app's configuration itself. Without it a served one would be light in a dark phone.
  const nativeScripts = ['/host/bridge.js', ...(isInPhone(request) ? ['/app-config.js'] : [])];
  return request.html(addNativeScripts(html, nativeScripts, nonce), 200, {
    ...headers,
    'content-security-policy': policy.join('; '),
  });
}
