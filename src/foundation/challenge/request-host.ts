/** The page's or the worker's own address. Elsewhere any base will do: addresses there are complete. */
function getOwnAddress(): string {
  return globalThis.location?.href ?? 'http://localhost/';
}

export function getUrlHost(url: string | URL): string {
  return new URL(url, getOwnAddress()).host;
}

export function getRequestHost({ url = '', baseURL = '' }: { url?: string; baseURL?: string }): string {
  return new URL(url, new URL(baseURL, getOwnAddress())).host;
}
