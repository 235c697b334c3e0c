import type { DocumentParams } from '../document-params';
import { element, lines, type Markup, parvoHtmlEncode, styleElement } from '../html';
import { renderInlineScript, renderJsonElement } from '../inline-scripts';
import coreStyles from '../styles/core.css?inline';

export function renderHeadInit(): string {
  return renderInlineScript('headInit');
}

export function renderEncodingMetas(): string {
  return lines(
    element('meta', { 'http-equiv': 'X-UA-Compatible', content: 'IE=edge,chrome=1' }),
    renderContentType(),
  );
}

export function renderContentType(): string {
  return element('meta', { 'http-equiv': 'Content-Type', content: 'text/html; charset=utf-8' });
}

export function renderThemeColor({ setMetaThemeColor, documentThemeColor }: DocumentParams): Markup {
  return setMetaThemeColor && element('meta', { name: 'theme-color', content: documentThemeColor });
}

export function renderFavicon({ documentFavicon }: DocumentParams): string {
  return element('link', { rel: 'shortcut icon', type: 'image/x-icon', href: documentFavicon });
}

export function renderTitle(title: string): string {
  return element('title', {}, parvoHtmlEncode(title));
}

export function renderVexor(params: DocumentParams): string {
  const { vexorConfig, vexorQueueConfig, vexorProject, vexorSource, activeEmail = '' } = params;
  return lines(
    renderJsonElement('__vexor_config__', vexorConfig),
    vexorQueueConfig && renderJsonElement('__vexor_queue_config__', vexorQueueConfig),
    renderInlineScript(
      '__vexor__',
      { $VEXOR_PROJECT: vexorProject, $ACTIVE_EMAIL: activeEmail },
      vexorSource,
    ),
  );
}

export function renderCoreStyles({ documentBackgroundColor }: DocumentParams): string {
  const background = `html,body{background-color:${documentBackgroundColor}}`;
  return styleElement({ id: '__core_styles__', type: 'text/css' }, background + coreStyles);
}
