import { html } from 'hono/html';
import type { HostService } from '../host-context';
import { renderPlainPage } from '../plain-page';

const helpPages: Record<string, string> = {
  calendar: 'Справка календаря',
  call: 'Видеовстреча',
  board: 'Доска события',
  poll: 'Спасибо за ответ',
  order: 'Заказ № 4817',
  travel: 'Что взять в поездку',
};

/** Pages of other products to which the calendar only leads, and what it asks of the account before it starts. */
export const outsidePages: HostService = {
  name: 'outside pages',
  register(app) {
    app.get('/host/help/:page', (request) => {
      const title = helpPages[request.req.param('page')];
      return title ? request.html(renderPage(title)) : request.notFound();
    });

    // The mail's own site: its composer, and a letter by its folder and number.
    app.get('/compose/', (request) => request.html(renderPage('Новое письмо')));
    app.get('/:folder{\\d+}/:letter{0:.+}', (request) => request.html(renderPage('Письмо')));
    app.get('/host/help/letter-attachment/*', (request) => request.html(renderPage('Вложение письма')));
    app.get('/host/cloud-terms/LA', (request) => request.html(renderPage('Лицензионное соглашение')));

    // A fault of the kind "body" gives another answer.
    app.get('/api/v1/twostep/info', (request) =>
      request.json({ body: { twostep_preserve: false, twostep: false } }),
    );
    app.get('/host/account/login', (request) =>
      request.html(renderPage('Вход в аккаунт', request.req.query('page'))),
    );
    app.get('/user/2-step-auth/enable', (request) =>
      request.html(renderPage('Двухэтапный вход', request.req.query('returnUrl'))),
    );
  },
};

const pageStyles = `
  :root { color-scheme: light dark; font: 17px/1.5 system-ui, sans-serif }
  body { display: grid; place-content: center; gap: 8px; min-height: 90vh; margin: 0 24px; text-align: center }
  h1 { margin: 0; font-size: 24px }
  p { margin: 0; opacity: 0.7 }
`;

function renderPage(title: string, returnUrl = '/') {
  const body = html`<h1>${title}</h1>
    <p>Эта страница принадлежит другому сервису.</p>
    <a href="${toOwnPath(returnUrl)}">Вернуться в календарь</a>`;
  return renderPlainPage(title, pageStyles, body);
}

/** The address comes from outside: only a path of the calendar's own may be led back to. */
function toOwnPath(address: string): string {
  const base = 'http://calendar.invalid';
  if (!URL.canParse(address, base)) return '/';
  const { protocol, pathname, search, hash } = new URL(address, base);
  return /^https?:$/.test(protocol) && /^\/(?!\/)/.test(pathname) ? pathname + search + hash : '/';
}
