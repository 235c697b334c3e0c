import { AxiosHeaders, type AxiosRequestConfig, type AxiosResponse } from 'axios';
import { createOpenPromise } from '@/foundation/async';
import { hasKey, isHttpClientError, isString } from '@/foundation/guards';
import { httpClientInstance } from './http-client';

/** How an exchange went: without an error it succeeded. */
export interface ExchangeOutcome {
  error?: unknown;
  data?: unknown;
}

/** What is known of an exchange, in the form of the platform's own request object. */
export interface ExchangeRecord {
  readonly status: number;
  readonly statusText: string;
  readonly readyState: number;
  readonly responseText: string;
  getResponseHeader: (name: string) => string | null;
  getAllResponseHeaders: () => string;
}

export interface TransportOptions {
  /** Decode the text as JSON whatever its content type says. */
  isJson: boolean;
  /** Leave the text as it is when the content type alone asks for JSON. */
  isRaw: boolean;
  timeout?: number;
  /** Report a text that is no JSON with the parser's error and the text itself. */
  returnInvalidJSON: boolean;
}

const NO_CONTENT = 204;

/** One exchange with the server, while it runs and afterwards. */
export class Transport implements ExchangeRecord {
  status = 0;
  statusText = '';
  readyState = 1;
  responseText = '';
  readonly responseType = '';
  private readonly end = createOpenPromise<ExchangeOutcome>();
  /** Never rejects. */
  readonly outcome = this.end.promise;
  private headers = new AxiosHeaders();
  private readonly controller = new AbortController();
  private readonly options: TransportOptions;

  constructor(config: AxiosRequestConfig, options: TransportOptions) {
    this.options = options;
    const timer = options.timeout ? setTimeout(() => this.abort('timeout'), options.timeout) : undefined;
    void this.exchange(config).finally(() => clearTimeout(timer));
  }

  getResponseHeader(name: string): string | null {
    const value = this.headers.get(name);
    return value === undefined || value === null ? null : String(value);
  }

  /** One line for each header, as in "content-type: text/html". */
  getAllResponseHeaders(): string {
    return Object.entries(this.headers.toJSON())
      .map(([name, value]) => `${name}: ${value}`)
      .join('\n');
  }

  abort(reason: unknown = 'abort'): void {
    if (this.readyState === 4) return;
    this.readyState = 4;
    this.status = 0;
    this.statusText = String(reason);
    this.end.resolve({ error: reason });
    this.controller.abort();
  }

  private async exchange(config: AxiosRequestConfig): Promise<void> {
    try {
      const response = await httpClientInstance.request({ ...config, signal: this.controller.signal });
      this.finish(response);
    } catch (error) {
      const response = isHttpClientError(error) ? error.response : undefined;
      const message = hasKey(error, 'message') ? error.message : error;
      if (isResponse(response)) this.finish(response, message);
      else this.fail(message);
    }
  }

  private finish(response: AxiosResponse<unknown>, error?: unknown): void {
    if (this.readyState === 4) return;
    this.readyState = 4;
    this.status = response.status;
    this.statusText = response.statusText;
    if (response.headers instanceof AxiosHeaders) this.headers = response.headers;
    this.responseText = isString(response.data) ? response.data : '';
    this.end.resolve({ error, ...this.decode(response.data) });
  }

  private fail(error: unknown): void {
    if (this.readyState === 4) return;
    this.readyState = 4;
    this.end.resolve({ error });
  }

  private decode(data: unknown): ExchangeOutcome {
    const { isJson, isRaw, returnInvalidJSON } = this.options;
    const isJsonAnswer =
      isJson || (!isRaw && this.getResponseHeader('content-type')?.includes('application/json'));
    if (!isJsonAnswer || !isString(data)) return { data };
    if (data === '' && (this.status === NO_CONTENT || this.status >= 400)) return {};
    try {
      return { data: JSON.parse(data) };
    } catch (error) {
      return { error: returnInvalidJSON ? { type: 'parsererror', error, data } : 'parsererror' };
    }
  }
}

function isResponse(value: unknown): value is AxiosResponse<unknown> {
  return hasKey(value, 'status') && hasKey(value, 'headers');
}
