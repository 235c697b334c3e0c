import type { DocumentParams } from '../document-params';
import { element, htmlDocument, lines } from '../html';
import { renderInlineScript, renderJsonElement } from '../inline-scripts';
import { renderBoot, renderStyleLinks } from './body-partials';
import {
  renderCoreStyles,
  renderEncodingMetas,
  renderFavicon,
  renderHeadInit,
  renderThemeColor,
  renderTitle,
  renderVexor,
} from './head-partials';

/** The document of a project that names no template of its own: the page inside the portal's frame. */
export function defaultPageTemplate(params: DocumentParams): string {
  const { documentHeadline, documentFooter, debugInfo } = params;
  const head = lines(
    renderHeadInit(),
    renderEncodingMetas(),
    element('meta', { name: 'viewport', content: params.documentMetaViewport }),
    renderThemeColor(params),
    renderFavicon(params),
    params.documentHead,
    renderTitle(params.documentTitle),
    renderVexor(params),
    params.documentFont,
    renderCoreStyles(params),
  );
  const headlineAttributes = { class: 'page-headline', hidden: params.documentHeadlineDisplay === 'none' };
  const body = lines(
    // It needs a body to put its frame in.
    !params.documentLockGetOwnPropertyDescriptorDisabled &&
      renderInlineScript('__lock-descriptor__', {}, params.lockGetOwnPropertyDescriptorSource),
    renderStyleLinks(params),
    documentHeadline && element('div', headlineAttributes, documentHeadline),
    params.documentPortalHeader && renderPortalHeader(params),
    element('div', { id: '__ROOT__' }, params.documentBody),
    documentFooter && element('div', { class: 'page-footer' }, documentFooter),
    debugInfo && renderJsonElement('__debug_info__', debugInfo),
    renderBoot(params),
  );
  return htmlDocument({
    attributes: { lang: params.documentLang, class: params.documentHtmlClassList },
    head,
    bodyAttributes: { class: params.documentBodyClassList },
    body,
  });
}

function renderPortalHeader({ documentLogoUrl, documentLogoSrc, documentLogoAlt }: DocumentParams): string {
  const logo = element('img', {
    class: 'page-portal-header-image',
    src: documentLogoSrc,
    alt: documentLogoAlt,
  });
  return element('div', { class: 'page-portal-header' }, element('a', { href: documentLogoUrl }, logo));
}
