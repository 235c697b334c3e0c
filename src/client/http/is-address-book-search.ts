/** They change nothing, though they are sent by a POST. */
export function isAddressBookSearch(url = ''): boolean {
  return url.includes('/api/v1/ab/');
}
