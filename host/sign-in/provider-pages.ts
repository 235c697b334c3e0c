/*
 * Renders the provider's three pages: an answer without anything to see, the login form and the
 * sign-in button. Each puts its values as JSON into an attribute of `main`, where the shared
 * script reads them and then exchanges messages with the page that asked. The login page may run
 * in a frame or in a window opened by the button, and its script behaves differently in each.
 */
import { html } from 'hono/html';
import { renderPage } from '../neighbours/render-page';

/** Whom a page of the provider answers. */
export interface Asker {
  /**
   * Messages are sent to this origin only, and those from another are ignored.
   */
  origin: string;
  /**
   * Sent back with each message, so that the page can tell which of its requests is meant.
   */
  cid: number;
  state?: string;
}

const TITLE = 'Вход в Korvalo';

/**
 * Comes first in each page's script. `page` is the parent of a frame; in a window opened by the
 * button it is the button's own parent, and otherwise the opener. Reading the origin of a window
 * from another site throws, which `isOurs` takes for "not ours". `hear` accepts messages from
 * `page` alone, and types without a handler are dropped.
 */
const talk = `
  const { origin, cid, state, ...settings } = JSON.parse(document.querySelector('main').dataset.settings);
  const isOurs = (other) => { try { return other.location.origin === location.origin; } catch { return false; } };
  const page = parent !== window ? parent : opener && isOurs(opener) ? opener.parent : opener;
  const send = (type, detail = {}) => page?.postMessage(JSON.stringify({ cid, type, detail }), origin);
  const hear = (handlers) => addEventListener('message', (event) => {
    if (event.source !== page || event.origin !== origin) return;
    const { type, detail } = JSON.parse(event.data);
    handlers[type]?.(detail);
  });
  const answer = (token) =>
    send('auth', { status: token ? 'connected' : 'not_authorized', access_token: token, state });
  const find = (id) => document.getElementById(id);
`;

/**
 * The script answers as soon as it runs: a token gives "connected", null gives "not_authorized".
 */
export function renderHiddenAnswer(asker: Asker, token: string | null) {
  const body = html`<main data-settings="${JSON.stringify({ ...asker, token })}"></main>`;
  return renderPage({ title: TITLE, body, script: `${talk} answer(settings.token);` });
}

/**
 * In a frame the script sends "connect" and waits for "connected"; it then measures the height
 * only after the fonts have loaded, as they change it, and says "ready" last. Cancelling sends a
 * message from a frame but closes a separate window, and Escape does the same as the button.
 */
const loginScript = `${talk}
  const isEmbedded = parent !== window;
  find('other').hidden = !isEmbedded;
  find('other').onclick = () => send('open:login', { email: settings.email });
  find('cancel').onclick = () => (isEmbedded ? send('cancel') : close());
  addEventListener('keydown', ({ key }) => key === 'Escape' && find('cancel').click());
  find('enter').onclick = async () => {
    answer((await (await fetch('/session', { method: 'POST' })).json()).token);
    // A message of a window that has closed may come without a sender.
    if (!isEmbedded) setTimeout(close, 300);
  };
  hear({
    async connected() {
      await document.fonts.ready;
      send('repaint', { rect: { height: document.body.offsetHeight } });
      send('ready', { hidden: false });
    },
    'login:close': () => close(),
  });
  if (isEmbedded) send('connect');
`;

/**
 * The email goes into the settings as well as the text, because the script sends it along when a
 * separate window is asked for.
 */
export function renderLoginPage(asker: Asker, email: string, isDark: boolean) {
  const body = html`<main class="sheet" data-settings="${JSON.stringify({ ...asker, email })}">
    <h1>${TITLE}</h1>
    <p class="quiet">Календарь получит доступ к вашим событиям и контактам.</p>
    <p style="display: flex; align-items: center; gap: 12px; margin: 4px 0; overflow-wrap: anywhere">
      <img src="/host/avatars/pic?email=${encodeURIComponent(email)}" alt="" width="44" height="44"
        style="border-radius: 50%" />${email}
    </p>
    <button class="main" id="enter">Продолжить</button>
    <button id="other" hidden>Войти в отдельном окне</button>
    <button id="cancel">Отмена</button>
  </main>`;
  return renderPage({ title: TITLE, body, script: loginScript, isDark });
}

/**
 * The button stays disabled until "login:cfg" arrives, since a click reads `login`. With a user
 * shown, a click is only reported; otherwise it asks for the embedded form or opens a window. That
 * window is checked every 100 ms, and one that the browser blocked counts as closed at the first
 * check.
 */
const buttonScript = `${talk}
  const button = find('button');
  let login, popup;
  const showUser = (user) => { button.textContent = user ? 'Выйти из Korvalo' : 'Войти через Korvalo'; settings.user = user; };
  hear({
    'login:cfg': (detail) => { login = detail; button.disabled = false; },
    'login:close': () => popup?.close(),
    'login:proxy': (text) => JSON.parse(text).type === 'login:close' && popup?.close(),
    auth: (status) => status !== 'connected' && showUser(null),
    'auth:user': showUser,
  });
  button.onclick = () => {
    send('beforeclick');
    if (!settings.user && login.embedded) return send('open:embedded');
    send('click');
    if (settings.user) return;
    popup = open(login.url, login.name, login.params);
    const watch = setInterval(() => {
      if (popup && !popup.closed) return;
      clearInterval(watch);
      send('login:closed');
    }, 100);
  };
  showUser(null);
  send('load', { status: settings.status });
`;

/**
 * The status only goes out with "load". The button itself starts as signed out until the page
 * sends "auth:user".
 */
export function renderButtonPage(asker: Asker, isSignedIn: boolean) {
  const status = isSignedIn ? 'connected' : 'not_authorized';
  const body = html`<main data-settings="${JSON.stringify({ ...asker, status })}">
    <button class="main" id="button" style="height: 100vh; border-radius: 0" disabled></button>
  </main>`;
  return renderPage({ title: TITLE, body, script: buttonScript });
}
