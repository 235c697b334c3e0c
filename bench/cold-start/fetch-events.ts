/**
 * Asks the calendar's GraphQL endpoint for events over HTTP, with a bearer token. `fetchEvents`
 * puts a span of time into the query and goes through `askServer`, which also carries other
 * operations and turns a failed answer into an exception.
 */
export interface PlainEvent {
  title: string;
  from: string;
  to: string;
  fullDay: boolean;
}

const query = `query Week($from: Time!, $to: Time!) {
  events(from: $from, to: $to, buildVirtual: true) { title from to fullDay }
}`;

export async function askServer<Data>(url: string, token: string, operation: object): Promise<Data> {
  const response = await fetch(`${url}/host/api/calendar/graphql`, {
    method: 'POST',
    headers: { authorization: `Bearer ${token}`, 'content-type': 'application/json' },
    body: JSON.stringify(operation),
  });
  const { data, errors } = await response.json();
  // Partial data that comes with errors is refused as well, so callers never work with half an
  // answer.
  if (!data || errors) throw new Error(errors?.[0].message ?? `The server answered ${response.status}`);
  return data;
}

export async function fetchEvents(url: string, token: string, from: Date, to: Date): Promise<PlainEvent[]> {
  return (await askServer<{ events: PlainEvent[] }>(url, token, { query, variables: { from, to } })).events;
}
