import { cdnOrigins } from '@/config/default-addresses';
import { tryOr } from '@/foundation/functions';

/** A CDN's origin, and the path under which the page's own host passes its files on. */
export interface FallbackOption {
  from: string;
  to: string;
}

export type TransformPath = (path: string, host: string) => string;

export const defaultFallbackOptions: readonly FallbackOption[] = [
  { from: cdnOrigins.main, to: '/brevant/' },
  { from: cdnOrigins.mailImages, to: '/cdn/quillon/' },
  { from: cdnOrigins.mailImages2, to: '/cdn/quillon/' },
  { from: cdnOrigins.account, to: '/cdn/account/' },
  { from: cdnOrigins.calendar, to: '/cdn/chronel/' },
  { from: cdnOrigins.home, to: '/cdn/home/' },
  { from: cdnOrigins.cloud, to: '/cdn/cloud/' },
  { from: cdnOrigins.mailFrame, to: '/cdn/iframe-quillon/' },
  { from: cdnOrigins.platform, to: '/cdn/platform/' },
  { from: cdnOrigins.edvano, to: '/cdn/edvano/' },
  { from: cdnOrigins.business, to: '/cdn/biz/' },
  { from: cdnOrigins.zuntal, to: '/cdn/zuntal/' },
  { from: cdnOrigins.bralden, to: '/cdn/bralden/' },
];

/** The address of a file behind the page's own host. Nothing for a file that is not to be retried. */
export function toFallbackUrl(
  options: readonly FallbackOption[],
  address: string,
  transformPath?: TransformPath,
): string | null {
  const parse = (text: string) => new URL(text, location.href);
  const url = parse(address);
  if (url.hostname === location.hostname) {
    return options.some(({ to }) => url.pathname.startsWith(parse(to).pathname)) ? address : null;
  }
  const option = options.find(({ from }) => parse(from).hostname === url.hostname);
  if (!option) return null;
  const path = tryOr(() => transformPath?.(url.pathname, url.host) ?? url.pathname, url.pathname);
  url.hostname = location.hostname;
  url.pathname = `${option.to.replace(/\/$/, '')}/${path.replace(/^\//, '')}`;
  return url.href;
}
