import { DEFAULT_VIEWPORT, type DocumentParams } from '../document-params';
import { element, htmlDocument, lines } from '../html';
import redirectHit from '../inline/redirects/redirect-hit.ts?inline-script';
import redirectNow from '../inline/redirects/redirect-now.ts?inline-script';
import { fillScript } from '../inline-scripts';
import { renderEncodingMetas, renderFavicon, renderThemeColor, renderTitle } from './head-partials';

/** The engine takes nothing but text from the framework, so a redirect is a document, too. */
export function redirectPageTemplate(params: DocumentParams): string {
  const { redirectTo, redirectPermanent } = params;
  const hit = {
    baseUrl: params.vexorBaseUrl,
    project: params.redirectVexorProject,
    metric: params.redirectMetaMetric,
    email: params.activeEmail,
  };
  const head = lines(
    // An apostrophe would end the address.
    element('meta', { 'http-equiv': 'refresh', content: `0;URL='${redirectTo.replaceAll("'", '%27')}'` }),
    renderEncodingMetas(),
    element('meta', { name: 'viewport', content: DEFAULT_VIEWPORT }),
    renderThemeColor(params),
    element('script', {}, fillScript(redirectHit, { $HIT: hit })),
    element(
      'script',
      {},
      fillScript(redirectNow, { $DESTINATION: redirectTo, $IS_PERMANENT: redirectPermanent }),
    ),
    renderTitle(params.documentTitle),
    renderFavicon(params),
  );
  return htmlDocument({ head });
}
