import axios, {
  type AxiosAdapter,
  AxiosError,
  type AxiosResponse,
  type InternalAxiosRequestConfig,
} from 'axios';
import isEqual from 'fast-deep-equal';
import { sleep } from '@/foundation/async';
import { isObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { parseQueryString } from './query-string';

export interface TestAnswer {
  status?: number;
  headers?: Record<string, string>;
  data: unknown;
}

type AnswerWriter = (config: InternalAxiosRequestConfig, answer: (data: unknown) => void) => unknown;

/** Stands for the server's answer to the requests that it matches. */
export interface TestAnswerDefinition {
  /** A text may hold "*" for one or more characters. */
  url: string | RegExp;
  /** Any method when absent. */
  type?: string;
  /** Members that the request's data or query must have. */
  data?: Record<string, unknown>;
  status?: number;
  headers?: Record<string, string>;
  contentType?: string;
  responseText?: unknown;
  /** Gives the answer, or, with a second parameter, calls back with it. */
  response?: AnswerWriter;
  /** Milliseconds until the answer. */
  responseTime?: number;
  beforeSend?: (answer: TestAnswer, config: InternalAxiosRequestConfig) => void;
  once?: boolean;
}

function toUrlPattern(text: string): RegExp {
  const parts = text.split('*').map((part) => part.replace(/[\\^$.*+?()[\]{}|/]/g, '\\$&'));
  return new RegExp(parts.join('.+'));
}

function matchesUrl(expected: string | RegExp, url: string): boolean {
  if (!isString(expected)) return expected.test(url);
  return expected.includes('*') ? toUrlPattern(expected).test(url) : expected === url;
}

/** The sent members, whether they still are a record or a text already. */
function readRequestData({ data, params }: InternalAxiosRequestConfig): Record<string, unknown> | null {
  const sent: unknown = data ?? params;
  if (!isString(sent)) return isObject(sent) ? sent : null;
  const parsed = safeJsonParse(sent, null);
  return isObject(parsed) ? parsed : parseQueryString(sent);
}

function matchesData(expected: Record<string, unknown>, config: InternalAxiosRequestConfig): boolean {
  const sent = readRequestData(config);
  if (!sent) return true;
  return Object.entries(expected).every(([name, value]) => isEqual(sent[name], value));
}

/** Answers that take the place of the network, for tests and for trying screens out. */
export class TestAnswers {
  private definitions: TestAnswerDefinition[] = [];

  add(definition: TestAnswerDefinition): void {
    this.definitions.push(definition);
  }

  clear(): void {
    this.definitions = [];
  }

  /** The latest definition that matches wins; one for a single use is gone afterwards. */
  take(config: InternalAxiosRequestConfig): TestAnswerDefinition | undefined {
    const found = [...this.definitions]
      .reverse()
      .find(
        ({ url, type, data }) =>
          matchesUrl(url, config.url ?? '') &&
          (!type || type.toUpperCase() === config.method?.toUpperCase()) &&
          (!data || matchesData(data, config)),
      );
    if (found?.once) this.definitions = this.definitions.filter((definition) => definition !== found);
    return found;
  }
}

async function writeAnswer(
  { response, responseText }: TestAnswerDefinition,
  config: InternalAxiosRequestConfig,
): Promise<unknown> {
  if (!response) return responseText;
  if (response.length < 2) return response(config, () => undefined);
  return new Promise((resolve) => void response(config, resolve));
}

/** An answer as the HTTP client's own adapters give it: a status that is not accepted becomes a failure. */
export function settleAnswer(answer: TestAnswer, config: InternalAxiosRequestConfig): AxiosResponse {
  const { status = 200, headers = {}, data } = answer;
  const response: AxiosResponse = { status, statusText: '', headers, data, config, request: {} };
  if (!config.validateStatus || config.validateStatus(status)) return response;
  const code = status >= 500 ? AxiosError.ERR_BAD_RESPONSE : AxiosError.ERR_BAD_REQUEST;
  throw new AxiosError(`Request failed with status code ${status}`, code, config, response.request, response);
}

/** Lets the test answers have their say before a request goes on its way. */
export function withTestAnswers(answers: TestAnswers, send: AxiosAdapter): AxiosAdapter {
  return async (config) => {
    const definition = answers.take(config);
    if (!definition) return send(config);
    await sleep(definition.responseTime ?? 0);
    if (config.signal?.aborted) throw new axios.CanceledError(undefined, undefined, config);
    const { status, contentType, beforeSend } = definition;
    const headers = { ...definition.headers, ...(contentType ? { 'Content-Type': contentType } : undefined) };
    const answer: TestAnswer = { status, headers, data: await writeAnswer(definition, config) };
    beforeSend?.(answer, config);
    return settleAnswer(answer, config);
  };
}

/** Whatever the HTTP client would send with by itself. */
export const sendByDefault: AxiosAdapter = (config) =>
  axios.getAdapter(axios.defaults.adapter, config)(config);
