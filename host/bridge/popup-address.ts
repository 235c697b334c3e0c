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
  if (url.origin === origin) {
    // The document lies under one address: as a real path nearly every route of it would be lost.
    return { kind: 'page', path: `/#url=${encodeURIComponent(url.href)}` };
  }
  return { kind: /^https?:$/.test(url.protocol) ? 'web' : 'app', address };
}
