/** Adds or removes one final "/". */
export function setTrailingSlash(address: string, hasSlash: boolean): string {
  if (address.endsWith('/') === hasSlash) return address;
  return hasSlash ? `${address}/` : address.slice(0, -1);
}
