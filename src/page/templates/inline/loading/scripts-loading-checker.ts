import { cleanText } from '@/foundation/log-cleaners';
import { haveInitialScriptsLoaded, reportLoading } from './script-loading';

window.onload = () => {
  if (haveInitialScriptsLoaded()) reportLoading('Calendar loaded successfully');
};

window.onerror = (message, source, line, column) => {
  // Messages of failed requests may quote what was sent.
  reportLoading(cleanText(`Error: ${message} at ${source} (${line}:${column})`), true);
};

document.addEventListener('DOMContentLoaded', () => {
  for (const script of document.querySelectorAll('script')) {
    if (script.src) announce(script);
  }
});

function announce(script: HTMLScriptElement): void {
  reportLoading(`Existing script detected: ${script.src}`);
  script.addEventListener('load', () => reportLoading(`Script loaded successfully: ${script.src}`));
  const state = 'readyState' in script ? script.readyState : undefined;
  if (state === 'loaded' || state === 'complete') {
    reportLoading(`Script already loaded: ${script.src}`);
  } else if (script.hasAttribute('async') && !script.async) {
    reportLoading(`Script loaded synchronously: ${script.src}`);
  }
}
