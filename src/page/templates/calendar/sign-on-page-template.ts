import { renderSsrData } from '../framework/body-partials';
import { renderVexor } from '../framework/head-partials';
import { htmlDocument, lines } from '../html';
import type { CalendarTemplateParams } from './calendar-template-params';
import { renderBuildComment, renderMeta } from './shared-partials';

/** Shows nothing: its script has the messenger sign the user in, and comes back to the calendar. */
export function signOnPageTemplate(params: CalendarTemplateParams): string {
  return htmlDocument({
    attributes: { lang: params.documentLang },
    head: lines(
      renderMeta(),
      renderSsrData(params),
      renderVexor(params),
      params.zuntalBridgeInlineInit,
      params.zuntalAuthInlineInit,
    ),
    body: renderBuildComment(params),
  });
}
