import { tryOr } from '@/foundation/functions';
import { getMember, getMemberText } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/** Where this page itself has decided to go. */
let chosenAddress: string | undefined;

/** A page of the web that is not ours. Other schemes ("portal:", "mailto:") open an app and leave the page alone. */
export function isOtherSite(address: string): boolean {
  const { protocol, origin } = tryOr(() => new URL(address, window.location.origin), window.location);
  return /^https?:$/.test(protocol) && origin !== window.location.origin;
}

/** Says that the page is about to go there itself: to sign in, or to the calendar on the web. */
export function allowLeavingFor(address: string): string {
  chosenAddress = new URL(address, window.location.href).href;
  return chosenAddress;
}

/**
 * Another site in this page's place would stand beside the native bridge, which hands out tokens. A link that leads
 * there goes to `openOutside`; whatever else would take the page away is refused, where the browser asks us.
 */
export function stayOnPage(
  openOutside: (address: string) => void,
  onRefusal: (address: string) => void,
): void {
  window.addEventListener('click', (event) => {
    const link = event.target instanceof Element ? event.target.closest('a') : null;
    if (!link || event.defaultPrevented || link.target === '_blank' || !isOtherSite(link.href)) return;
    event.preventDefault();
    openOutside(link.href);
  });
  const navigation = getPageGlobal('navigation');
  if (!(navigation instanceof EventTarget)) return;
  navigation.addEventListener('navigate', (event) => {
    const address = getMemberText(getMember(event, 'destination'), 'url');
    if (address === chosenAddress || !isOtherSite(address)) return;
    event.preventDefault();
    onRefusal(address);
  });
}
