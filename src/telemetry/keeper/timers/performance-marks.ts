import { userKeeper } from '@/foundation/page';
import type { TimerMeta } from './timer-tree';

/*
 * The waits of a person that the app measures. Each is started and ended by the functions here alone, so that both
 * mean the same timer. Ending one that nobody has started does nothing.
 */

/** Bounds in milliseconds for a form that opens. */
const FORM_OPEN_SCORE = [300, 1500, 3000] as const;

const formOptions: TimerMeta = { score: FORM_OPEN_SCORE, dwh: true };

function end(name: string, options: TimerMeta): void {
  userKeeper.timeEnd(name, { ...options });
}

export const startQueryTime = (): void => userKeeper.time('query-time');
export const endQueryTime = (): void =>
  end('query-time', { appendix: 'fetch-events', score: 'fetch', dwh: true });

export const startOpenFormEdit = (): void => userKeeper.time('open-form-edit');
export const endOpenFormEdit = (): void => end('open-form-edit', formOptions);

export const startOpenFormCreate = (): void => userKeeper.time('open-form-create');
export const endOpenFormCreate = (): void => end('open-form-create', formOptions);

export const endUrlOpenFormCreate = (): void => end('url-open-form-create', formOptions);
export const endUrlOpenFormEdit = (): void => end('url-open-form-edit', formOptions);

export const endViewRoute = (view: string): void =>
  end('view-route', { score: 'app:render', appendix: view });

/** The document's head starts this one. */
export const endViewReady = (view: string): void => end('view-ready', { score: 'app:ready', appendix: view });

export const startEventsReady = (): void => userKeeper.time('events-ready');

export const startGoToDrafts = (): void => userKeeper.time('go-to-drafts');
export const endGoToDrafts = (): void => end('go-to-drafts', { score: 'fetch:fast' });
