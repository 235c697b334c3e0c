import { IS_BUNDLE } from '@/config';
import { PageFile } from '../../pages/page-files';
import { initParvoServer } from '../pipeline';
import type { BundlesInfo } from '../render';
import { calendarProjectConfig } from './calendar-project-config';
import { buildInfoEndpoint, slotEndpoint } from './endpoints';
import { indexServerProps } from './index-server-props';
import { BundlePage, WebPage, withoutSignOnTemplate } from './server-pages';
import { sharedCalendarServerProps } from './shared-calendar-server-props';

const indexPage = {
  default: withoutSignOnTemplate(IS_BUNDLE ? BundlePage : WebPage),
  getServerSideProps: indexServerProps,
};

const pages = {
  [PageFile.INDEX]: indexPage,
  [PageFile.ANY_PATH]: indexPage,
  [PageFile.SHARED_CALENDAR]: { default: WebPage, getServerSideProps: sharedCalendarServerProps },
  [PageFile.BUILD_INFO]: { default: buildInfoEndpoint },
  [PageFile.SLOT]: { default: slotEndpoint },
};

export function startCalendarServer(bundles: BundlesInfo | undefined) {
  return initParvoServer({ pages, config: calendarProjectConfig, bundles });
}
