/**
 * The native app opens what leaves the web view. Addresses of the web go to a window of the browser; those of
 * other apps ("geo:", "portal:") exist in no browser, so they are only reported.
 */
export function installOutsideLinks(
  report: (address: string, target?: string, features?: string) => void,
): void {
  const openWindow = window.open.bind(window);

  window.open = (address = '', target, features) => {
    const url = new URL(address, document.baseURI);
    report(url.href, target, features);
    return isOfWeb(url) ? openWindow(address, target, features) : null;
  };

  window.addEventListener('click', (event) => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (!link?.href || event.defaultPrevented) return;
    const isAppLink = !isOfWeb(new URL(link.href));
    if (link.target !== '_blank' && !isAppLink) return;
    report(link.href, link.target);
    if (isAppLink) event.preventDefault();
  });
}

function isOfWeb(url: URL): boolean {
  return ['http:', 'https:', 'about:', 'blob:', 'data:', 'javascript:'].includes(url.protocol);
}
