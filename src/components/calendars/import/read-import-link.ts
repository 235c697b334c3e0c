/** From the raw path: the router's own parameter turns a "%2F" that belongs to the link into a slash. */
export function readImportLink(pathname: string): string {
  const encoded = pathname.split('/').filter(Boolean).pop() ?? '';
  try {
    return decodeURIComponent(encoded);
  } catch {
    return encoded;
  }
}
