// The script of the native app's letter view, which builds the page around a letter and includes this.
import { find, trace } from './letter-page';
import { loadInlineImagesWithData } from './load-inline-images-with-data';
import { configureQuoteCollapsing, switchOnButtonTap, switchQuoteCollapsing } from './quote-collapsing';
import { followWidth, formatMessageBody, layout, requestLayout } from './renderer';

// Puts the imported functions on the global object, where code outside this module can call them
// by name.
Object.assign(globalThis, {
  domLoaded: false,
  mailQuoteCollapsed: false,
  formatMessageBody,
  layout,
  requestLayout,
  loadInlineImagesWithData,
  configureQuoteCollapsing,
  switchQuoteCollapsing,
});

addEventListener('DOMContentLoaded', () => {
  trace('dom loaded, formatMessageBody');
  formatMessageBody();
  MessageRenderJsBridge.onDOMContentLoaded();
});

addEventListener('load', () => {
  const { offsetWidth, offsetHeight } = find('body');
  trace(`window on load ${offsetWidth} ${offsetHeight}`);
  // Must be set before the pictures are started: with none to load, contentLoaded is called within
  // the next call.
  globalThis.domLoaded = true;
  loadInlineImagesWithData();
});

// Capturing on the window comes before the form's own handlers, so a letter that stops the event
// there cannot skip this check.
addEventListener(
  'submit',
  (event) => {
    if (SubmitHandlerJsBridge.isSubmitFormEnabled()) return;
    event.preventDefault();
    SubmitHandlerJsBridge.onFormSubmitPrevented();
  },
  { capture: true },
);

addEventListener('resize', followWidth);
addEventListener('click', switchOnButtonTap);
