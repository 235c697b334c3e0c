/*
 * Serves the desk browser's phone: one fixed document, its script and style, and the gallery. The
 * document is a constant in memory, while script and style are read from `webDir` at each request
 * and sent with no-store, so a rebuilt file shows after a reload without a new start of the
 * server.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Hono } from 'hono';

/** The phone around the page, for a browser on a desk. */
export function servePhone(app: Hono, webDir: string): void {
  // The gallery of the page's controls lies beside it, and finds its files beside its own address.
  app.get('/host/gallery', (request) => request.redirect(`/host/gallery/${new URL(request.req.url).search}`));
  // The root is the parent of `webDir`, and only the first "/host" is cut: "/host/gallery/a.js" is
  // looked up as "gallery/a.js" there.
  app.use(
    '/host/gallery/*',
    serveStatic({ root: join(webDir, '..'), rewriteRequestPath: (path) => path.replace('/host', '') }),
  );
  app.get('/host', (request) => request.redirect('/host/'));
  app.get('/host/', (request) => request.html(document, 200, { 'cache-control': 'no-store' }));
  for (const [file, type] of [
    ['phone.js', 'text/javascript'],
    ['phone.css', 'text/css'],
  ] as const) {
    // A missing file throws here, at the request, and not while the routes are set up.
    app.get(`/host/${file}`, (request) =>
      request.body(readFileSync(join(webDir, file), 'utf8'), 200, {
        'content-type': `${type}; charset=utf-8`,
        'cache-control': 'no-store',
      }),
    );
  }
}

/**
 * The script stands after the empty element, so that the element exists when the script runs.
 */
const document = `<!doctype html>
<html lang="en">
<head>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Phone with the calendar</title>
<link rel="icon" href="/bundles/calendar-superapp/favicon.ico">
<link rel="stylesheet" href="/host/phone.css">
<style>
@font-face { font-family: "Phone Text"; font-weight: 400; src: url("/host/fonts/Regular.woff2") }
@font-face { font-family: "Phone Text"; font-weight: 600; src: url("/host/fonts/SemiBold.woff2") }
@font-face { font-family: "Phone Emoji"; src: url("/host/fonts/emoji.woff2"); unicode-range: U+FE0F, U+1F000-1FAFF }
</style>
</head>
<body>
<div id="phone"></div>
<script src="/host/phone.js"></script>
</body>
</html>
`;
