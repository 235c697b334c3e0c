/*
 * Opens the same server page for the root, for a shared calendar and for other paths.
 */
import type { PageMap } from '../framework/routes';
import { WebIndexPage } from '../index-page/web-index-page';
import { PageFile } from './page-files';

export const webPages: PageMap = {
  [PageFile.INDEX]: { default: WebIndexPage },
  [PageFile.ANY_PATH]: { default: WebIndexPage },
  [PageFile.SHARED_CALENDAR]: { default: WebIndexPage },
};
