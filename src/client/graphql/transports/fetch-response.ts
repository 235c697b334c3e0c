import type { AxiosResponse } from 'axios';
import { hasKey, isNumber, isObject } from '@/foundation/guards';

/** The text that the answer had before the HTTP client read it. */
export function getBodyText({ data }: AxiosResponse<unknown>): string {
  if (isObject(data)) return JSON.stringify(data);
  return data ? String(data) : '';
}

function copyHeaders({ headers }: AxiosResponse<unknown>): Headers {
  const copied = new Headers();
  for (const [name, value] of Object.entries(headers)) copied.append(name, String(value));
  return copied;
}

/** An answer of our HTTP client as the links of the GraphQL client want it. */
export function toFetchResponse(answer: AxiosResponse<unknown>): Response {
  const { status, statusText, request } = answer;
  const rawStatus = hasKey(request, 'status') && isNumber(request.status) ? request.status : 0;
  return new Response(getBodyText(answer) || null, {
    status: status || rawStatus,
    statusText,
    headers: copyHeaders(answer),
  });
}

/** For an answer that says nothing. The platform makes no response without a status, so it is put in place. */
export function createUnknownResponse(answer: AxiosResponse<unknown>): Response {
  return Object.defineProperties(new Response(null, { headers: copyHeaders(answer) }), {
    ok: { value: false },
    status: { value: 0 },
    statusText: { value: 'UNKNOWN' },
  });
}

/** Names in lower case, whichever form the headers have. */
export function toHeaderRecord(headers: HeadersInit | undefined): Record<string, string> {
  return Object.fromEntries(new Headers(headers));
}
