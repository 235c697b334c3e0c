import { createElement, type ReactElement } from 'react';
import { createRoot, hydrateRoot } from 'react-dom/client';
import { initClientFeatureFlags } from '@/config';
import { toError } from '@/foundation/errors';
import { isPlainObject } from '@/foundation/guards';
import { getCoreKeeper, getSsrData, pageConsole } from '@/foundation/page';
import type { Parvo } from './init-parvo';
import { loadBundle } from './load-bundle';

const dataId = '__SSR_DATA__';
const rootId = '__ROOT__';

/** Takes the page over in the browser: finds it for the address and brings its markup to life. */
export function hydrateSsrApp({ findRoute }: Pick<Parvo, 'findRoute'>): void {
  Object.assign(globalThis, { loadBundle });
  initClientFeatureFlags();
  const { data, error: readingError } = getSsrData(dataId);
  const root = document.getElementById(rootId);
  const result = { date: new Date().toISOString(), ssr: data, root, error: readingError };
  try {
    const address = typeof data.url === 'string' && data.url ? data.url : location.href;
    const match = findRoute(address);
    if (!root) throw new Error(`#${rootId} element not found`);
    if (!match) throw new Error(`SSR Route not found: '${data.url}' (${location.href})`);
    if (!match.route.ctrl.default) throw new Error(`The page of ${match.route.pattern} has no component`);
    data.props ??= { error: new Error('SSR Data.props is undefined') };
    render(root, createElement(match.route.ctrl.default, isPlainObject(data.props) ? data.props : {}));
  } catch (error) {
    result.error = toError(error);
  }
  report(result);
}

/** A packaged document has an empty root: there is nothing to take over, and React would report a mismatch. */
function render(root: HTMLElement, page: ReactElement): void {
  if (root.firstElementChild) hydrateRoot(root, page, { onCaughtError });
  else createRoot(root, { onCaughtError }).render(page);
}

/** React would print all of what a boundary has caught, and the error of a request holds the server's answer. */
function onCaughtError(error: unknown): void {
  const { stack, message } = toError(error);
  pageConsole.error(stack ?? message);
}

function report(result: { error: Error | null }): void {
  const { error } = result;
  const color = `color: ${error ? 'red' : 'green'}; font-weight: bold;`;
  pageConsole.log('%s %cStartup result: %o', error ? '🆘' : '🚀', color, result);
  if (!error) return;
  pageConsole.error(error);
  getCoreKeeper()?.appReady(error);
}
