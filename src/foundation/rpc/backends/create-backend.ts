/*
 * Turns a type name and an implementation into a backend factory. Each call of the factory fixes
 * one base address, builds the address functions around it, hands them to the implementation and
 * puts the same functions on the finished backend, over any that the implementation returned.
 */
import { isString } from '@/foundation/guards';
import { parseQueryString } from '../../request/query-string';
import type { RpcBackend, RpcPath } from '../rpc-types';
import { fillPlaceholders } from './fill-placeholders';

interface BackendOptions {
  baseUrl?: string;
  [option: string]: unknown;
}

export type BackendAddresses = Pick<RpcBackend, 'url' | 'normalizeUrl'> & { readonly baseUrl: string };

/** Makes the backend of one API; written as text it is its type. */
export interface BackendFactory<B extends object> {
  (options?: BackendOptions): B & Pick<RpcBackend, 'url' | 'normalizeUrl'>;
  readonly type: string;
}

function createAddresses(ownBaseUrl: string): BackendAddresses {
  function normalizeUrl(path?: RpcPath, baseUrl = ownBaseUrl): string {
    if (!path) return baseUrl;
    if (!isString(path)) return path.url;
    // A path that already begins with the base stays as it is, so normalizing twice does not add
    // the base twice.
    if (/^(?:https?:)?\/\//i.test(path) || path.startsWith(baseUrl)) return path;
    return baseUrl.replace(/\/$/, '') + `/${path}`.replace(/\/{2,}/g, '/');
  }
  return {
    baseUrl: ownBaseUrl,
    normalizeUrl,
    url: (path, data, baseUrl) => fillPlaceholders(normalizeUrl(path, baseUrl), parseQueryString(data)),
  };
}

/** The first step in making a backend: what sends and reads, given how paths become addresses. */
export function createBackend<B extends object>(
  type: string,
  implement: (addresses: BackendAddresses) => B,
): BackendFactory<B> {
  function create({ baseUrl = '/' }: BackendOptions = {}): ReturnType<BackendFactory<B>> {
    const addresses = createAddresses(baseUrl);
    const { url, normalizeUrl } = addresses;
    return { ...implement(addresses), url, normalizeUrl };
  }
  return Object.assign(create, { type, toString: () => type });
}
