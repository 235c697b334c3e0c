/** People write "www.…", which as it stands would be a path of the page's own origin. */
export function withScheme(address: string): string {
  return /^www\./i.test(address) ? `https://${address}` : address;
}
