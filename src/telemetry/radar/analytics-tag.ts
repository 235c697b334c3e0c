import { analyticsTagUrl } from '@/config/default-addresses';
import { isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/** The web analytics' own function on the page. */
function callTag(...args: unknown[]): void {
  const tag = getPageGlobal('gtag');
  if (isFunction(tag)) tag(...args);
}

export function setUpAnalyticsTag(trackingId: string): void {
  if (!isFunction(getPageGlobal('gtag'))) {
    const script = document.createElement('script');
    script.async = true;
    script.src = `${analyticsTagUrl}?id=${trackingId}`;
    document.head.append(script);
    const dataLayer: unknown[] = [];
    Object.assign(globalThis, {
      dataLayer,
      gtag() {
        // The tag's script expects the arguments object itself, not a list.
        // biome-ignore lint/complexity/noArguments: see above
        dataLayer.push(arguments);
      },
    });
    callTag('js', new Date());
  }
  callTag('config', trackingId, { send_page_view: false });
}

/** "category_action_label" becomes an event of the analytics. */
export function sendAnalyticsEvent(trackingId: string, name: string, value: unknown): void {
  if (!isFunction(getPageGlobal('gtag'))) setUpAnalyticsTag(trackingId);
  const [first = '', second, ...rest] = name.split('_');
  callTag('event', second ?? first, {
    value,
    send_to: trackingId,
    ...(second !== undefined && { event_category: first }),
    ...(rest.length > 0 && { event_label: rest.join('_') }),
  });
}
