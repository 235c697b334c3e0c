import { hasKey, isNumber, isObject, isPlainObject, isString } from '@/foundation/guards';
import { Request } from '../request-object';
import type { RequestOptions, RequestRecord } from '../request-record';
import { codes, statuses } from './status-names';

export interface RawMailResponse {
  status: number | undefined;
  statusText: string;
  error: unknown;
  body: unknown;
  headers: Record<string, string>;
}

/** The part of the mail API that its requests read and write. */
export interface MailRequestOwner {
  readonly parseResponse?: (response: RawMailResponse) => unknown;
  keepSession: (session: unknown) => void;
}

/** What an answer may set on its request; nothing else that the request already has is the server's to change. */
const ANSWER_FIELDS = ['status', 'body', 'rev', 'email', 'htmlencoded', 'lastModified'];

function isOwner(value: unknown): value is MailRequestOwner {
  return hasKey(value, 'keepSession');
}

function toCamelCase(name: string): string {
  return name.replace(/_+([a-z\d])/gi, (_match, letter: string) => letter.toUpperCase());
}

function parseHeaderLines(lines: string): Record<string, string> {
  const headers = lines.split(/\r?\n/).filter((line) => line.includes(':'));
  return Object.fromEntries(
    headers.map((line) => {
      const colon = line.indexOf(':');
      return [line.slice(0, colon), line.slice(colon + 1).trim()];
    }),
  );
}

/** A request whose answer comes in the mail API's envelope: the envelope's status and body are the request's own. */
export class MailRequest extends Request {
  lastModified: unknown;
  htmlencoded: unknown;
  email: unknown;
  statusName: string | undefined;
  httpStatus: number | undefined;
  parsedResponse: unknown;

  get owner(): MailRequestOwner | undefined {
    return isOwner(this.options.owner) ? this.options.owner : undefined;
  }

  override end(error?: unknown, body?: unknown): Promise<RequestRecord> {
    const { owner, xhr } = this;
    this.status ??= xhr?.status;
    this.httpStatus = xhr?.status;
    this.parsedResponse = owner?.parseResponse
      ? owner.parseResponse({
          status: xhr?.status,
          statusText: xhr?.statusText ?? '',
          error,
          body,
          get headers() {
            return parseHeaderLines(xhr?.getAllResponseHeaders() ?? '');
          },
        })
      : body;

    const { responseType } = this.options;
    const isEnveloped = !responseType || responseType === 'json';
    if (error || this.aborted || !isEnveloped || !isObject(this.parsedResponse))
      return super.end(error, body);
    this.openEnvelope(this.parsedResponse);
    const isSuccess = isNumber(this.status) && this.status >= 200 && this.status < 300;
    return super.end(!isSuccess, this.parsedResponse.body);
  }

  /** Also answers by status: "denied", or "denied:token" for a certain body. */
  override is(expression: string): boolean {
    const isMatch = Array.from(expression.matchAll(/(\w+)(?::(\w+))?/g)).some(
      ([, name = '', value]) =>
        statuses[name] !== undefined &&
        statuses[name] === this.status &&
        (value === undefined || String(this.body) === value),
    );
    return isMatch || super.is(expression);
  }

  protected override adoptBody(body: unknown): void {
    super.adoptBody(body);
    if (isPlainObject(body)) this.openEnvelope(body);
  }

  protected override copy(options: RequestOptions): MailRequest {
    return new MailRequest(this.url, this.data, options);
  }

  private openEnvelope(envelope: Record<PropertyKey, unknown>): void {
    for (const [key, value] of Object.entries(envelope)) {
      const name = toCamelCase(key);
      if (ANSWER_FIELDS.includes(name) || !(name in this)) Reflect.set(this, name, value);
    }
    // The API writes its status as a number or as a text.
    if (isString(this.status)) this.status = Number(this.status);
    this.statusName = this.status === undefined ? undefined : codes[this.status];
    if (envelope.session) this.owner?.keepSession(envelope.session);
  }
}
