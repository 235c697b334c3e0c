import { tryOr } from '@/foundation/functions';
import { BadRequestError } from './bad-request-error';
import type { ParvoContext } from './parvo-context';

export type Query = Record<string, string | string[] | undefined>;

/** The request as pages and endpoints see it. */
export class ParvoIncomingMessage {
  readonly method = 'GET';
  readonly url: string;
  /** The engine tells a header by its name, and lists none. Values are HTML-encoded. */
  readonly headers: Readonly<Record<string, string | undefined>>;
  params: Record<string, string> = {};

  constructor(context: ParvoContext) {
    const path =
      context.getUnsafeHeader('X-Original-URI') ??
      context.getUnsafeHeader('X-Original-Path') ??
      (context.getUnsafe('CurrentURL') || '/');
    this.url = `https://${context.get('HOST') || 'localhost'}${path}`;
    const read = (name: string | symbol) => (typeof name === 'string' ? context.getHeader(name) : undefined);
    this.headers = new Proxy(
      {},
      { get: (_, name) => read(name), has: (_, name) => read(name) !== undefined },
    );
  }
}

const HOST = /^(?:[a-z\d_-]+(?:\.[a-z\d_-]+)*\.?|\[[\da-f:.]+\])(?::\d+)?$/i;

/** Both parts go into addresses to which an answer sends the browser. A query is read by whoever needs it. */
export function checkRequestAddress({ url }: ParvoIncomingMessage): void {
  const [, host = '', path = ''] = /^https:\/\/([^/]*)([^?]*)/.exec(url) ?? [];
  // The pattern refuses what an address may hold but a name may not; the parser, ports and numbers that are too high.
  if (!HOST.test(host) || tryOr(() => new URL(url), null) === null)
    throw new BadRequestError(`Invalid host: ${host}`);
  if (tryOr(() => decodeURIComponent(path), null) === null)
    throw new BadRequestError(`Invalid path: ${path}`);
}

/** Collects the answer. The engine takes its text alone. */
export class ParvoServerResponse {
  value = '';
  statusCode = 200;
  statusMessage = 'OK';

  constructor(private readonly outer?: { end(text: string): void }) {}

  write(text: string): void {
    this.value += text;
  }

  end(): void {
    this.outer?.end(this.value);
  }

  toString(): string {
    return this.value;
  }
}

export interface ServerSidePropsContext {
  req: ParvoIncomingMessage;
  query: Query;
  locale: string;
  params: Record<string, string>;
}

export function createServerSidePropsContext(
  req: ParvoIncomingMessage,
  params: Record<string, string>,
): ServerSidePropsContext {
  return { req, query: parseQueryString(new URL(req.url).search), locale: 'ru_RU', params };
}

export function parseQueryString(text = ''): Query {
  // Names come from outside, and "constructor" or "__proto__" must not find anything.
  const query: Query = Object.create(null);
  for (const [name, value] of new URLSearchParams(text)) {
    const known = query[name];
    // An address may name one thousands of times.
    if (Array.isArray(known)) known.push(value);
    else query[name] = known === undefined ? value : [known, value];
  }
  return query;
}
