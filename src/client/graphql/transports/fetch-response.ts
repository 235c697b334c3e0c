import type { AxiosResponse } from 'axios';
import { waitForNextTask } from '@/foundation/async';
import { tryOr } from '@/foundation/functions';
import { getMember, hasKey, isNumber, isObject, isString } from '@/foundation/guards';

const LONG_TEXT_LENGTH = 10_000;

/**
 * Has its text at hand. The platform's own class writes it as bytes and reads these back, which takes several times
 * as long as parsing a month of events.
 */
class TextResponse extends Response {
  constructor(
    private readonly content: string,
    init: ResponseInit,
  ) {
    super(null, init);
  }

  override async text(): Promise<string> {
    // Receiving a long answer is a task's worth; storing and drawing it are another.
    if (this.content.length > LONG_TEXT_LENGTH) await waitForNextTask();
    return this.content;
  }

  override async json(): Promise<unknown> {
    return JSON.parse(this.content);
  }

  override clone(): Response {
    return new TextResponse(this.content, this);
  }
}

/** The text that the answer had before the HTTP client read it. */
function getBodyText({ data, request }: AxiosResponse<unknown>): string {
  if (!isObject(data)) return data ? String(data) : '';
  // The browser's request still has it, unless it was told to read something else than text.
  const text = tryOr(() => getMember(request, 'responseText'), undefined);
  return isString(text) && text ? text : JSON.stringify(data);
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
  return new TextResponse(getBodyText(answer), {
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
