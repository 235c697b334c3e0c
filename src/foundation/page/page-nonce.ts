/** What the security policy of a served page wants on a style or script element. A packaged page has none. */
function getPageNonce(): string {
  return document.querySelector<HTMLScriptElement>('script[nonce]')?.nonce ?? '';
}

export function createStyleElement(): HTMLStyleElement {
  const style = document.createElement('style');
  style.nonce = getPageNonce();
  return style;
}
