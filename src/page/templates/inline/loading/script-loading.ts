import { pageConsole } from '@/foundation/page';
import { boot } from '../boot-globals';

const failedMark = 'data-load-failed';

/** Tells the console and, where there is one, the log of the native app. */
export function reportLoading(message: string, isFailure = false): void {
  if (isFailure) pageConsole.error(message);
  else pageConsole.info(message);
  try {
    if (typeof boot.CalendarJsBridge?.SendLog === 'function') boot.CalendarJsBridge.SendLog(message);
  } catch {
    // A broken log of the native side must not keep the page from starting.
  }
}

/**
 * Load errors do not bubble, and a failed bundle is long over when the document has been parsed: only a
 * listener that is there before the first script, in the capture phase, hears of each.
 */
export function watchScriptErrors(): void {
  window.addEventListener(
    'error',
    ({ target }) => {
      if (!(target instanceof HTMLScriptElement) || !target.src) return;
      target.setAttribute(failedMark, '');
      reportLoading(`Error loading script: ${target.src}`, true);
    },
    true,
  );
}

export function haveInitialScriptsLoaded(): boolean {
  return !document.querySelector(`script[data-initial-script][${failedMark}]`);
}
