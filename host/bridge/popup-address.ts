export type PopupAddress =
  /** A page of the calendar: where to open its document. */
  | { kind: 'page'; path: string }
  /** A screen of another app, such as "portal://MailApp/openMessage?…". */
  | { kind: 'app'; address: string }
  | { kind: 'web'; address: string };

/** Where "OpenPopup" leads. */
export function readPopupAddress(address: string, origin: string): PopupAddress {
  let url: URL;
  try {
    url = new URL(address, origin);
  } catch {
    return { kind: 'app', address };
  }
  if (url.origin === origin && !isWebCalendarOnly(url)) {
    // The document lies under one address: as a real path nearly every route of it would be lost.
    return { kind: 'page', path: `/#url=${encodeURIComponent(url.href)}` };
  }
  return { kind: /^https?:$/.test(url.protocol) ? 'web' : 'app', address };
}

/** Pages that the app's calendar leaves to the web calendar: its document would ask for yet another popup. */
function isWebCalendarOnly({ pathname, searchParams }: URL): boolean {
  return pathname.includes('/access/event') || searchParams.get('action') === 'calendar-edit';
}
