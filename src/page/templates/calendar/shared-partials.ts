import { ssrFeatureAccessor } from '@/config';
import type { DocumentParams } from '../document-params';
import { renderEncodingMetas } from '../framework/head-partials';
import { element, lines, parvoHtmlEncode } from '../html';

const viewport =
  'width=device-width, height=device-height, initial-scale=1, user-scalable=no, viewport-fit=cover';

export function renderMeta(): string {
  return lines(
    // Left as it is: the place where a page server's front writes its time.
    element('meta', { name: 'SSR_TIME', content: '[[[SSR_TIME]]]' }),
    renderEncodingMetas(),
    element('meta', { name: 'viewport', content: viewport }),
    element('meta', { name: 'mobile-web-app-capable', content: 'yes' }),
    element('meta', {
      name: 'description',
      property: 'og:title',
      content: ssrFeatureAccessor('PROJECT_TITLE_SSR'),
    }),
  );
}

export function renderBuildComment({ appConfigRaw }: DocumentParams): string {
  return `<!--${parvoHtmlEncode(appConfigRaw.buildVersion ?? '')}-->`;
}
