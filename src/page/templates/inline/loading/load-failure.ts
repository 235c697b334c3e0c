import { isFunction } from '@/foundation/guards';
import { canReload, pageConsole } from '@/foundation/page';
import { boot } from '../boot-globals';

/** Stands in for the calendar when its code could not be had. */
boot.showLoadFailure = () => {
  const root = document.getElementById('__ROOT__');
  if (!root) return;
  root.innerHTML =
    '<div class="load-failure" role="alert">' +
    '<h1>Не удалось загрузить календарь</h1><button type="button">Повторить</button></div>';
  const button = root.querySelector('button');
  button?.addEventListener('click', () => void retry(root, button));
  uncoverPage();
};

async function retry(root: HTMLElement, button: HTMLElement): Promise<void> {
  button.setAttribute('aria-busy', 'true');
  if (await canReload()) return location.reload();
  button.removeAttribute('aria-busy');
  const heading = root.querySelector('h1');
  if (heading) heading.textContent = 'Что-то с интернетом. Подождите или зайдите позже.';
}

// The entry is the last of the first bundles, and fails with any that it needs. A retry of the CDN hides the failure.
document.addEventListener(
  'error',
  ({ target }) => {
    const bundles = document.querySelectorAll('script[data-initial-script]');
    if (target === bundles[bundles.length - 1]) boot.showLoadFailure?.();
  },
  true,
);

/** The native side covers the page with a spinner until it hears otherwise. The code of the bridge is missing, too. */
function uncoverPage(): void {
  const { CalendarJsBridge: app, CalendarHostBridge: host } = globalThis;
  for (const name of ['onAppLoaded', 'HideSpinner']) {
    const method = app?.[name];
    if (isFunction(method)) Reflect.apply(method, app, []);
    else if (!app) host?.send(name).catch((error: unknown) => pageConsole.error(error));
  }
}
