/*
 * Opens the same packaged page for the root and for the paths below it.
 */
import type { PageMap } from '../framework/routes';
import { BundleIndexPage } from '../index-page/bundle-index-page';
import { PageFile } from './page-files';

export const bundlePages: PageMap = {
  [PageFile.INDEX]: { default: BundleIndexPage },
  [PageFile.ANY_PATH]: { default: BundleIndexPage },
};
