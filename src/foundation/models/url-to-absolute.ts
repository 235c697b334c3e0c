/** Resolves an address against the page; in a worker it stays as it is. */
export function urlToAbsolute(url: string): string {
  return typeof document === 'undefined' ? url : new URL(url, document.baseURI).href;
}
