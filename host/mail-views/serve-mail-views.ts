/*
 * Registers the routes for the mail web views and for the scripts, styles and pictures they load.
 * Each of the four pages gets the output of getNativeScripts: the settings of the session as an
 * inline script, then the program that builds the native objects from them. That pair has to stand
 * before the page's own program, which expects the objects to exist. Built pages are read from
 * disk on each request, so a new build shows without a restart.
 */
import { randomUUID } from 'node:crypto';
import { readFile } from 'node:fs/promises';
import { createRequire } from 'node:module';
import { dirname, join } from 'node:path';
import { serveStatic } from '@hono/node-server/serve-static';
import type { Context, Hono } from 'hono';
import type { HostContext } from '../server/host-context';
import { renderLetterPage } from './letters/letter-page';
import { drawLandscape, quoteButton } from './letters/letter-pictures';
import { ampLetter, sampleLetters } from './letters/sample-letters';
import { renderMapPage } from './map/map-page';
import { getMapStyle } from './map/map-styles';
import type { MailViewSettings } from './web/native-calls';

const svgType = { 'content-type': 'image/svg+xml' };
const scriptType = { 'content-type': 'text/javascript; charset=utf-8' };

/**
 * The app's other web views, around the built programs: letters, the AMP page, the confirmation page and the map.
 *
 * Faults of its own: "forms-refused" (a letter's form is not sent), "amp-error" (the viewer fails) and "map-unheard"
 * (nothing native listens to the map).
 */
export function serveMailViews(
  app: Hono,
  context: HostContext,
  folders: { pageDir: string; webDir: string },
): void {
  // An ES module has no require of its own. This one finds the installed packages from here,
  // wherever the package manager has put them.
  const { resolve } = createRequire(import.meta.url);
  const readProgram = (file: string) => readFile(join(folders.pageDir, 'standalone', file), 'utf8');

  function getNativeScripts(request: Context): string {
    const { settings, faults } = context.sessionOf(request);
    // Faults are asked for by the path of the page and one kind at a time, so a fault can be meant
    // for a single page.
    const isOn = (kind: string) => faults.take({ request: [request.req.path] }, [kind]) !== null;
    const view: MailViewSettings = {
      isDark: settings.theme === 'dark',
      areFormsAllowed: !isOn('forms-refused'),
      ampBody: isOn('amp-error') ? '' : ampLetter,
      isMapHeard: !isOn('map-unheard'),
    };
    // A closing script tag inside the letter would end the inline script early. The escape keeps
    // the text free of that character, and JavaScript reads it back as the same one.
    const text = JSON.stringify(view).replaceAll('<', '\\u003c');
    return `<script>window.mailViewSettings = ${text}</script><script src="/host/mail/native-objects.js"></script>`;
  }

  // Hono tries routes in the order of registration. After the route with :id this path would be
  // taken for a letter's id and answered with "not found".
  app.get('/host/mail/letters/squash_quotes_stub', (request) => request.body(quoteButton, 200, svgType));
  app.get('/host/mail/letters/:id', (request) => {
    // A Map knows just the listed letters. Indexing the object directly would also find inherited
    // members, for an id such as "constructor".
    const letter = new Map(Object.entries(sampleLetters)).get(request.req.param('id'));
    const scripts = `${getNativeScripts(request)}<script src="/host/mail/programs/letter-view.js"></script>`;
    return letter ? request.html(renderLetterPage(letter, scripts)) : request.notFound();
  });
  app.get('/cgi-bin/letterpart', (request) => {
    const picture = drawLandscape(request.req.query('name') ?? '');
    return picture ? request.body(picture, 200, svgType) : request.notFound();
  });

  app.get('/host/mail/amp', async (request) => {
    const page = await readProgram('amp-letter.html');
    // The replacement is a function because a string would have its dollar patterns expanded, and
    // the letter inside the settings may contain some.
    return request.html(page.replace(/<script src="file:.*?<\/script>/, () => getNativeScripts(request)));
  });
  app.get('/host/mail/confirmation', async (request) => {
    const page = (await readProgram('confirmation.html'))
      .replaceAll('{{request_id}}', randomUUID())
      .replace('{{static_img_url}}', '/bundles/calendar-superapp/');
    // Puts the native scripts before the first script of the page and gives the matched text back,
    // so that the page's own tag stays whole.
    return request.html(page.replace('<script', (tag) => getNativeScripts(request) + tag));
  });
  // The widget comes with the native objects.
  app.get('/tovenka.min.js', (request) => request.body('', 200, scriptType));

  app.get('/host/mail/map', (request) => {
    const isDark = context.sessionOf(request).settings.theme === 'dark';
    return request.html(renderMapPage(getNativeScripts(request), isDark ? 'dark' : 'main'));
  });
  app.get('/host/mail/styles/:file', (request) => {
    const style = getMapStyle(request.req.param('file').replace('_style.json', ''));
    return style ? request.json(style) : request.notFound();
  });

  // The root is the folder itself, so the route's prefix has to go: "/host/mail/engine/a.js" is
  // looked up as "/a.js".
  const serveFolder = (path: string, root: string) =>
    app.use(`${path}/*`, serveStatic({ root, rewriteRequestPath: (asked) => asked.slice(path.length) }));
  // The path is worked out on each request, not at registration, so a package or a build that is
  // missing fails that request alone.
  const serveScript = (path: string, getFile: () => string) =>
    app.get(path, async (request) => request.body(await readFile(getFile(), 'utf8'), 200, scriptType));
  // The pattern admits one name of word characters and hyphens that ends in ".js", so a slash does
  // not match and the file is looked for directly in the "standalone" folder.
  app.get('/host/mail/programs/:file{[\\w-]+\\.js}', async (request) =>
    request.body(await readProgram(request.req.param('file')), 200, scriptType),
  );
  serveFolder('/host/mail/engine', join(dirname(resolve('maplibre-gl/package.json')), 'dist'));
  serveScript('/host/mail/geometry.js', () =>
    join(dirname(resolve('@turf/turf/package.json')), 'turf.min.js'),
  );
  serveScript('/host/mail/native-objects.js', () => join(folders.webDir, 'mail_views.js'));
}
