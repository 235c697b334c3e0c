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
    return isOfWeb(url) ? openWindow(findWebMail(url) ?? address, target, features) : null;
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

/** The page asks for the mail's site over https. It is at the address of this server, which speaks plain http. */
function findWebMail({ protocol, host, pathname, search }: URL): string | undefined {
  const isMail = protocol === 'https:' && host === window.location.host;
  return isMail ? window.location.origin + pathname + search : undefined;
}

function isOfWeb(url: URL): boolean {
  return ['http:', 'https:', 'about:', 'blob:', 'data:', 'javascript:'].includes(url.protocol);
}
