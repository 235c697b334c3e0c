import { getGlobalVexorSync, pageConsole, type VexorClient, type VexorParams } from '@/foundation/page';
import {
  defaultFallbackOptions,
  type FallbackOption,
  type TransformPath,
  toFallbackUrl,
} from './cdn-fallback';

type Radar = Pick<VexorClient, 'send'> | null | undefined;
type FileElement = HTMLScriptElement | HTMLLinkElement;
type Replacement = HTMLScriptElement & { __originNodeRetryCdn?: HTMLScriptElement };

export interface CdnRetryOptions {
  /** The highest attempt that is still made. */
  MAX_RETRY?: number | null;
  /** The attempt that goes through the page's own host. */
  RETRY_ATTEMPT_USE_FALLBACK?: number | null;
  fallbackOptions?: readonly FallbackOption[];
  failRetry?: (url: string, event: Event, vexor: Radar) => void;
  loadRetry?: (url: string, attempt: number, event: Event, vexor: Radar) => void;
  transformPath?: TransformPath;
  getVexor?: () => Radar;
}

/** Loads scripts and style sheets again that failed to come from a CDN, for as long as the page lives. */
export function createRetryCDN(options: CdnRetryOptions = {}): void {
  const { fallbackOptions = defaultFallbackOptions, failRetry = reportFailure } = options;
  const maxRetry = options.MAX_RETRY ?? 4;
  const fallbackAttempt = options.RETRY_ATTEMPT_USE_FALLBACK ?? 3;
  const getFallbackUrl = (url: string) => toFallbackUrl(fallbackOptions, url, options.transformPath);
  // Bundles that others import are no elements: whoever loads them goes this way by itself.
  Object.assign(window, { getFallbackUrl });

  const handleError = (event: Event): void => {
    const element = findFailedElement(event);
    const parent = element?.parentNode;
    if (!element || !parent?.isConnected) return;
    const url = element.dataset.originUrl || element.getAttribute('src') || element.getAttribute('href');
    const fallbackUrl = url && getFallbackUrl(url);
    if (!url || !fallbackUrl) return;

    const vexor = options.getVexor?.() ?? getGlobalVexorSync();
    const attempt = (Number(element.dataset.retryAttempt) || 0) + 1;
    if (attempt > maxRetry) {
      // A replacement hands its failure on to the original, and so it comes here once more.
      if (event.target !== element) return;
      send(vexor, 'chunk-fallback-err');
      failRetry(url, event, vexor);
      return;
    }

    element.dataset.retryAttempt = String(attempt);
    element.dataset.originUrl = url;
    // Whoever loads the file hears only of the last failure.
    event.stopPropagation();
    setTimeout(() => {
      if (!element.isConnected || element.parentNode !== parent) return;
      send(vexor, 'chunk-load-retry', { i: `try_${attempt}` });
      options.loadRetry?.(url, attempt, event, vexor);
      const attemptUrl = attempt === fallbackAttempt ? fallbackUrl : url;
      if (element instanceof HTMLLinkElement) reloadStylesheet(element, attemptUrl);
      else replaceScript(element, attemptUrl);
    }, getRetryDelay(attempt));
  };
  // Failures to load do not bubble.
  window.addEventListener('error', handleError, true);
}

function getRetryDelay(attempt: number): number {
  return attempt === 1 ? 0 : Math.min(Math.random() * 2000 * 2 ** (attempt - 1), 5000);
}

function findFailedElement(event: Event): FileElement | null {
  const { target } = event;
  if (event instanceof ErrorEvent) return null;
  if (target instanceof HTMLLinkElement) return target.rel === 'stylesheet' ? target : null;
  if (!(target instanceof HTMLScriptElement)) return null;
  const script: Replacement = target;
  return script.__originNodeRetryCdn ?? script;
}

/** In its own place: the order of style sheets decides between their rules. */
function reloadStylesheet(link: HTMLLinkElement, url: string): void {
  const marker = document.createElement('span');
  link.replaceWith(marker);
  link.href = url;
  marker.replaceWith(link);
}

/** A script element loads only once. */
function replaceScript(original: HTMLScriptElement, url: string): void {
  const script: Replacement = document.createElement('script');
  script.__originNodeRetryCdn = original;
  // Without these a module would not parse, and the page's security policy might refuse the script.
  script.type = original.type;
  script.nonce = original.nonce;
  script.crossOrigin = 'anonymous';
  // The module loader has written the name of a plug-in here.
  Object.assign(script.dataset, original.dataset);
  script.src = url;
  const passOn = (type: string) => () => {
    script.onload = null;
    script.onerror = null;
    original.dispatchEvent(new Event(type));
  };
  script.onload = passOn('load');
  script.onerror = passOn('error');
  document.head.append(script);
}

function reportFailure(src: string, _event: Event, vexor: Radar): void {
  send(vexor, 'chunk-load-error-log', { rlog: 'chunk-load-error-log', rlog_message: { src } });
}

function send(vexor: Radar, name: string, params?: VexorParams): void {
  try {
    vexor?.send(name, params);
  } catch (error) {
    pageConsole.error(error);
  }
}
