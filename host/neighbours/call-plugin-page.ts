/*
 * Serves a page that plays the video service inside the calendar's frame. The markup is the same
 * for each request; its script asks the embedding window for the theme and the event, fills in the
 * fields and only then enables the button. A press hands over a made-up link and asks the window
 * to close the frame.
 */
import { html } from 'hono/html';
import type { HostService } from '../server/host-context';
import { renderPage } from './render-page';

const body = html`<main>
  <dl>
    <dt>Тема</dt><dd id="title"></dd>
    <dt>Время</dt><dd id="time"></dd>
    <dt>Участники</dt><dd id="people"></dd>
  </dl>
  <button class="main" id="create" disabled>Создать конференцию</button>
</main>`;

/**
 * Each question takes the size of the map as its id, and entries are not removed, so ids do not
 * repeat: the first seven questions get 0 to 6, the link 7 and the exit 8. Answers may come in any
 * order. The exit waits until the link has been answered. Reading frameElement works only while
 * the page shares its origin with the window around it.
 */
const script = `
  const waiting = new Map();
  const ask = (method, payload) => new Promise((resolve) => {
    const id = waiting.size;
    waiting.set(id, resolve);
    parent.postMessage({ id, method, payload }, location.origin);
  });
  addEventListener('message', ({ source, data }) => source === parent && waiting.get(data.id)?.(data.value));
  const show = (id, text) => { document.getElementById(id).textContent = text; };

  Promise.all(['getTheme', 'getEventTitle', 'getEventFromDateTime', 'getEventToDateTime', 'getEventRequiredAttendees',
    'getEventOptionalAttendees', 'getEventCallLink'].map((method) => ask(method)),
  ).then(([theme, title, from, to, required, optional, link]) => {
    document.documentElement.className = theme;
    document.body.style.background = getComputedStyle(frameElement).getPropertyValue('--kesto--color_background_modal');
    const format = new Intl.DateTimeFormat('ru', { day: 'numeric', month: 'long', hour: '2-digit', minute: '2-digit' });
    show('title', title);
    show('time', format.formatRange(new Date(from), new Date(to)));
    show('people', [...required, ...optional].join(', ') || 'Только вы');
    if (link) show('create', 'Обновить конференцию');
    const create = document.getElementById('create');
    create.disabled = false;
    create.onclick = async () => {
      await ask('setEventCallLink', { value: 'https://meet.korvalo.example/c/' + Math.random().toString().slice(2, 12) });
      ask('exit');
    };
  });
`;

/** The page of the outside video service that the form shows in a frame. */
export const callPluginPage: HostService = {
  name: 'call plug-in',
  register(app) {
    app.get('/host/call-plugin', (request) =>
      request.html(renderPage({ title: 'Конференция', body, script })),
    );
  },
};
