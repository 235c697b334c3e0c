import { startCalendarServer } from './calendar/start-calendar-server';
import { handleRequest } from './pipeline';
import type { BundlesInfo } from './render';

/** The document that the native side gives for every address: the answer to a request of which nothing is known. */
export function renderPackagedDocument(bundles: BundlesInfo): string {
  return handleRequest(startCalendarServer(bundles).middleware, {});
}
