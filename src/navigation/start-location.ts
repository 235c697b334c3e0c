import { fillSuperappConfigFromUrl, IS_BUNDLE, isIOS } from '@/config';
import { HASH_ROUTER_ENABLED, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { allowLeavingFor } from '@/foundation/links';
import { MailCoreBridge } from '@/storage/bridge';
import { AppLogger } from '@/telemetry/logger';
import { isOwnStep } from './hash-history';
import { locationService } from './location-service';
import { getSearchParams } from './search-params';
import { isOwnPath, resolveStartRoute, type StartResult, toOwnPath } from './start-route';

const TAG = '[convertHashToRouterPath]';

function replaceAddress(address: string): void {
  window.history.replaceState(window.history.state, '', address);
}

function resolveAddress(path: string, query: string): StartResult | null {
  const params = getSearchParams(query);
  fillSuperappConfigFromUrl(params);
  return resolveStartRoute(params, path, query);
}

function readAsRouterPath(text: string): StartResult {
  // Some hosts encode the path twice. One that begins with "/" is whole: decoding it again would break its values.
  const decoded = text.startsWith('/') ? text : decodeURIComponent(text);
  const address = toOwnPath(decoded);
  const [path = ''] = address.split('?', 1);
  return resolveAddress(path, address.slice(path.length)) ?? { path: address };
}

/** Only the path and the query count: whatever host the address names, the calendar stays on its own. */
function readAsAbsoluteUrl(text: string): StartResult {
  const url = tryOr(
    () => new URL(text),
    () => new URL(decodeURIComponent(text)),
  );
  AppLogger.get().info(`${TAG} Redirect by URL`, { url: url.href });
  return readAsRouterPath(url.pathname + url.search);
}

function readNativeFragment(): Readonly<Record<string, string>> {
  const { hash } = window.location;
  // A page's own query may hold a parameter of either name.
  return hash.startsWith('#/') ? {} : getSearchParams(hash.slice(1));
}

/** Whether the address was written by the native side, which so steers the page: the router numbers its own entries. */
export function isNativeFragment(): boolean {
  if (!HASH_ROUTER_ENABLED) return false;
  const { path, url } = readNativeFragment();
  return (path ?? url) !== undefined || (window.history.state === null && !isOwnStep());
}

/** Reads a fragment by which the native side steers the page; nothing when it is a path of the router already. */
export function convertHashToRouterPath(): StartResult | null {
  const logger = AppLogger.get();
  const hashFromWindow = window.location.hash;
  logger.info(`${TAG} Redirect by hash start`, { hashFromWindow });
  const { path, url } = readNativeFragment();

  try {
    if (path === undefined) return url === undefined ? null : readAsAbsoluteUrl(url);
    logger.info(`${TAG} Redirect by path`, { path });
    return readAsRouterPath(path);
  } catch (error) {
    const problem = path === undefined ? 'Bad URL' : 'Config get error';
    logger.error(`${TAG} ${problem}`, { error, hashFromWindow, skipTracer: true });
    return null;
  }
}

function leaveFor(url: string): void {
  window.open(allowLeavingFor(url), '_self', 'noopener,noreferrer');
}

/** Outside the calendar: in a popup of the host, or in place of this page. */
export function openOutside(url: string): void {
  if (OPEN_IN_NEW_WEBVIEW_ENABLED) MailCoreBridge.get().openPopup(url);
  else leaveFor(url);
}

/** Turns an address without a fragment into a fragment that says the same. */
function writeStartFragment(): void {
  const path = locationService.pathname || (IS_BUNDLE ? '' : window.location.pathname) || '/';
  const query = locationService.search ? `?${locationService.search}` : window.location.search;
  const result = resolveAddress(path, query);
  replaceAddress(
    result?.url !== undefined
      ? `#url=${encodeURIComponent(result.url)}`
      : `#path=${encodeURIComponent(result?.path ?? path + query)}`,
  );
}

function normalizeHashLocation(): void {
  if (!window.location.hash) writeStartFragment();
  const result = convertHashToRouterPath();
  if (result?.url !== undefined) {
    // Whatever becomes of the popup, this page shows its root, not an address that it cannot route.
    replaceAddress('#/');
    openOutside(result.url);
  } else if (result) {
    // The "?" empties the page's own query, so that the start parameters are not read twice.
    replaceAddress(`${isIOS() ? '' : '?'}#${result.path}`);
  }
  const { hash } = window.location;
  if (!hash.startsWith('#/')) window.location.hash = `/${hash.slice(1)}`;
}

function normalizePathLocation(): void {
  const { hash, pathname, search } = window.location;
  if (isOwnPath(hash.slice(1)) && pathname === '/' && !search) replaceAddress(hash.slice(1));
  const query = locationService.search && `?${locationService.search}`;
  const result = resolveStartRoute(getSearchParams(query), locationService.pathname, query);
  if (result?.url !== undefined) leaveFor(result.url);
  else if (result) replaceAddress(result.path);
}

/** Brings the address that the host opened into the router's form, before anything reads the location. */
export function normalizeStartLocation(): void {
  if (HASH_ROUTER_ENABLED) normalizeHashLocation();
  else normalizePathLocation();
}
