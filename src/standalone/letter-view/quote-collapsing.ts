import { createElement, findAll, getBox } from './letter-page';
import { layout } from './renderer';

declare global {
  /** In spite of its name: true while the quoted parts are shown. */
  var mailQuoteCollapsed: boolean;
}

const BUTTON_ID = 'mail-quote-collapse-button';
/** The picture is lower than a fingertip. */
const TAP_MARGIN_PX = 20;

/** Not by its id: a letter that quotes such a page may have another one. */
let button: HTMLElement | undefined;

/** Answers the first quoted part, if the letter has any. */
function showQuotes(areShown: boolean): HTMLElement | undefined {
  const quotes = findAll('.mail-quote-collapse');
  // "inherit" would lay a quote out like what it stands in: its lines side by side, or its cells without their row.
  for (const { style } of quotes) style.display = areShown ? 'revert' : 'none';
  return quotes[0];
}

export function configureQuoteCollapsing(): void {
  const firstQuote = showQuotes(mailQuoteCollapsed);
  if (!firstQuote || button?.isConnected) return;
  button = createElement('div');
  button.id = BUTTON_ID;
  button.innerHTML =
    '<img src="squash_quotes_stub" alt="" vspace="20" height="24" width="40" style="vertical-align: middle">';
  firstQuote.before(button);
}

export function switchQuoteCollapsing(): void {
  if (!showQuotes(!mailQuoteCollapsed)) return;
  layout();
  mailQuoteCollapsed = !mailQuoteCollapsed;
  MessageRenderJsBridge.onQuotesStateChanged(mailQuoteCollapsed);
}

export function switchOnButtonTap({ clientX: x, clientY: y }: MouseEvent): void {
  if (!button) return;
  const { left, right, top, bottom } = getBox(button);
  if (left < x && x < right && top - TAP_MARGIN_PX < y && y < bottom + TAP_MARGIN_PX) switchQuoteCollapsing();
}
