import type { Hono } from 'hono';
import { html } from 'hono/html';
import { publicCalendars } from './calendars/public-calendars';
import { toIcs } from './calendars/to-ics';

/** What the server's links lead to. */
export function serveLinks(app: Hono): void {
  /** Names the address that somebody's text leads to, before one goes there. */
  app.get('/host/clicker', (request) => {
    const { url = '', e: expires } = request.req.query();
    const isExpired = Number(expires) * 1000 < Date.now();
    if (isExpired || !/^https?:\/\//i.test(url)) return request.text('Ссылка устарела', 410);
    return request.html(html`<!doctype html>
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width" />
      <title>Переход по ссылке</title>
      <p>Вы покидаете календарь: <a href="${url}" rel="noreferrer">${url}</a></p>`);
  });

  /** Public calendars as files, to try the import with. */
  app.get('/host/calendars/:file', (request) => {
    const calendar = publicCalendars.find(({ uid }) => `${uid}.ics` === request.req.param('file'));
    if (!calendar) return request.notFound();
    return request.body(toIcs(calendar), 200, { 'content-type': 'text/calendar; charset=utf-8' });
  });
}
