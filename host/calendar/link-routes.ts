/*
 * Answers the links that the server hands out: a stop before an outside address, the landing page
 * of a calendar's sharing link, a help page with sample addresses for the import, and public
 * calendars as .ics files. Only the sharing page opens the world of the session; the others need
 * no more than the request and fixed samples. An expired link gets 410, an unknown token or file
 * 404.
 */
import type { Hono } from 'hono';
import { html } from 'hono/html';
import type { HostContext } from '../server/host-context';
import { renderPlainPage } from '../server/plain-page';
import { findOwnedCalendar } from './api/public-resolvers';
import { publicCalendars } from './calendars/public-calendars';
import { SAMPLES_ORIGIN, sampleFiles } from './calendars/sample-files';
import { toIcs } from './calendars/to-ics';
import type { Worlds } from './worlds';

const pageStyles = `
  :root { color-scheme: light dark; font: 17px/1.5 system-ui, sans-serif; overflow-wrap: anywhere }
  body { max-width: 520px; margin: 32px auto; padding: 0 16px }
`;

function renderPage(title: string, content: unknown) {
  const body = html`<h1>${title}</h1>
    ${content}`;
  return renderPlainPage(title, pageStyles, body);
}

/** What the server's links lead to. */
export function serveLinks(app: Hono, context: HostContext, worlds: Worlds): void {
  /** Names the address that somebody's text leads to, before one goes there. */
  app.get('/host/clicker', (request) => {
    const { url = '', e: expires } = request.req.query();
    // The link carries seconds and the clock gives milliseconds; without the factor even a fresh
    // link would look long expired.
    const isExpired = Number(expires) * 1000 < Date.now();
    // Nothing but http and https becomes an `href`, so a `javascript:` address ends here as well.
    if (isExpired || !/^https?:\/\//i.test(url)) return request.text('Ссылка устарела', 410);
    return request.html(html`<!doctype html>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>Переход по ссылке</title>
      <p>Вы покидаете календарь: <a href="${url}" rel="noreferrer">${url}</a></p>`);
  });

  /** Stands in for the service that adds a calendar to those of whoever has its link. */
  app.get('/host/share/', async (request) => {
    const token = request.req.query('calendar');
    const world = await worlds.of(context.sessionOf(request));
    // Without a token the search must not start: `undefined` would equal the missing token of a
    // calendar that is not shared.
    const shared =
      token && (await findOwnedCalendar(world, ({ sharingToken }) => sharingToken?.token === token));
    if (!shared) return request.html(renderPage('Ссылка недействительна', ''), 404);
    const { title, owner } = shared.calendar;
    return request.html(
      renderPage(title, html`<p>Этим календарём делится ${owner.name ?? owner.email}.</p>`),
    );
  });

  /** The help page of the import. */
  app.get('/host/calendars', (request) => {
    const samples = [...sampleFiles].map(
      ([file, { about }]) => html`<p>${about}<br /><code>${SAMPLES_ORIGIN}/${file}</code></p>`,
    );
    return request.html(renderPage('Ссылки для проверки импорта', samples));
  });

  /** Public calendars as files, to try the import with. */
  app.get('/host/calendars/:file', (request) => {
    // The parameter holds the extension too, so whole names are compared and a bare uid is not
    // found.
    const calendar = publicCalendars.find(({ uid }) => `${uid}.ics` === request.req.param('file'));
    if (!calendar) return request.notFound();
    return request.body(toIcs(calendar), 200, { 'content-type': 'text/calendar; charset=utf-8' });
  });
}
