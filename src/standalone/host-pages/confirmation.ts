// Has the user confirm one action in the widget, and tells the native side how that ended.
import { toFailureText } from './to-failure-text';

export interface WidgetOptions {
  container: HTMLElement;
  onResize: (size: { width: string }) => void;
  onError: (failure: unknown) => void;
  wendrelUrl?: string;
}

declare global {
  var tovenka: {
    Tovenka: new (options: WidgetOptions) => { confirmAction(token: string): Promise<unknown> };
  };
  var TovenkaMediator: Record<'getWendrelUrl' | 'getWendrelToken', () => string> &
    Record<'onResize' | 'onWendrelSuccess' | 'onWendrelClosed' | 'onWendrelCanceled', () => void> & {
      onWendrelError(text: string): void;
    };
}

const container = document.getElementById('container') ?? document.body;

function onResize(size: { width: string }): void {
  // biome-ignore lint/suspicious/noConsole: the native side reads the web view's console
  console.log(size);
  container.style.width = size.width;
  TovenkaMediator.onResize();
}

/** Later, so that the native side does not close the page in the middle of the widget's call. */
function onError(failure: unknown): void {
  setTimeout(() => TovenkaMediator.onWendrelError(toFailureText(failure)));
}

const wendrelUrl = TovenkaMediator.getWendrelUrl();
const widget = new tovenka.Tovenka({ container, onResize, onError, ...(wendrelUrl ? { wendrelUrl } : {}) });

widget.confirmAction(TovenkaMediator.getWendrelToken()).then(
  () => TovenkaMediator.onWendrelSuccess(),
  (failure: unknown) => {
    if (failure === 'wendrel:close') TovenkaMediator.onWendrelClosed();
    else if (failure === 'wendrel:cancel') TovenkaMediator.onWendrelCanceled();
    else onError(failure);
  },
);
