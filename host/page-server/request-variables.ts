import type { Context } from 'hono';
import type { HostSession } from '../server/host-context';
import { getSessionKeys } from '../server/remote-keys';
import type { Variables } from './template-engine';

/** What this server does otherwise than one that nobody has set up. */
const featureTable = {
  'default-source': 'superapp',
  'ssr-redirect-unauth': true,
  'show-landing-for-unauth': false,
  'mc-cdn-retry': true,
  'disable-tutorial': true,
  'network-status-provider': 'xhr',
  'preconnect-domains': [],
  'dns-prefetch-domains': [],
};

/** The phone's web views are frames. Whoever opens the page by itself is a visitor from the web. */
export function isInPhone(request: Context): boolean {
  return request.req.header('sec-fetch-dest') === 'iframe';
}

/** Everything that the engine tells the page server of a request. */
export function getRequestVariables(request: Context, session: HostSession): Variables {
  const { origin, host, pathname, search, searchParams } = new URL(request.req.url);
  const { settings } = session;
  const headers = Object.entries(request.req.header());
  // Whoever opens a shared link has no native app to ask for a token.
  const isShared = pathname.startsWith('/shared-calendar/');
  const Config = {
    // The web views share the history of one tab: each keeps its own way back.
    ...(isInPhone(request) && { 'history-patch-enabled': true }),
    ...(isShared && { 'external-auth': false }),
    ...getSessionKeys(settings, origin),
  };
  return {
    ...Object.fromEntries([...searchParams].map(([name, value]) => [`GET_${name}`, value])),
    ...Object.fromEntries(
      headers.map(([name, value]) => [`__HEADER_${name.toUpperCase().replaceAll('-', '_')}`, value]),
    ),
    // After the visitor's own headers, one of which may come to the same name.
    __HEADER_X_ORIGINAL_URI: pathname + search,
    HOST: host,
    ...(settings.document === 'server-signed-out'
      ? { NoAuth: '1' }
      : { ActiveEmail: session.email, HasAuth: 1 }),
    frontend_features: JSON.stringify({ chronel: { ...featureTable, staticHost: `${origin}/bundles` } }),
    raw_ostrel: JSON.stringify({ Config, Segments: {}, ShortSegments: 'local', Version: '1' }),
    Helpers_Items: 0,
    ...settings.serverVariables,
  };
}
