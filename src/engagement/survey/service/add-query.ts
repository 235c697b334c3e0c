/**
 * Merges parameters into an address: pairs already there come first unless a given value replaces
 * them, and the new pairs follow. An undefined value leaves the existing pair alone, null or an
 * empty string writes the bare name, and an array repeats its name for each value.
 */
type QueryValue = string | number | boolean | null | undefined;
export type QueryParams = Readonly<Record<string, QueryValue | readonly QueryValue[]>>;

function encode(text: string): string {
  return encodeURIComponent(text).replace(/%20/g, '+');
}

function writePair(name: string, value: QueryValue): string {
  return value === null || value === '' ? encode(name) : `${encode(name)}=${encode(String(value))}`;
}

/** The parameters take the place of those of the same name that the address has. */
export function addQuery(url: string, params: QueryParams): string {
  // Any further question mark belongs to the query, so the rest is joined again.
  const [address = '', ...query] = url.split('?');
  const given = Object.entries(params).flatMap(([name, values]) =>
    [values].flat().flatMap((value) => (value === undefined ? [] : [writePair(name, value)])),
  );
  const kept = [...new URLSearchParams(query.join('?'))]
    .filter(([name]) => params[name] === undefined)
    .map(([name, value]) => writePair(name, value));
  const pairs = [...kept, ...given];
  return pairs.length > 0 ? `${address}?${pairs.join('&')}` : address;
}
