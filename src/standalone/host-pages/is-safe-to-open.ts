/** These would run in, or read from, a page that holds the letter and its addresses. */
const REFUSED_SCHEMES = ['javascript:', 'data:', 'vbscript:', 'file:', 'blob:'];

/** Read as the browser will read it, which skips blanks and control characters in a scheme. */
export function isSafeToOpen(address: string, base: string): boolean {
  try {
    return !REFUSED_SCHEMES.includes(new URL(address, base).protocol);
  } catch {
    return false;
  }
}
