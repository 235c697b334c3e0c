import axios, { type AxiosAdapter, type AxiosInstance, type InternalAxiosRequestConfig } from 'axios';
import { isPlainObject } from '@/foundation/guards';
import { loadJsonp } from './jsonp';
import { stringify } from './query-string';
import { sendByDefault, settleAnswer, TestAnswers, withTestAnswers } from './test-answers';

interface CustomTransportAnswer {
  status: number;
  responseText?: string;
  contentType?: string;
}

/** Takes the place of the network for one request. */
export type CustomTransport = (
  config: InternalAxiosRequestConfig,
  answer: (answer: CustomTransportAnswer) => void,
) => void;

/** How a request of the data layer wants to travel. */
interface TravelOptions {
  transport?: CustomTransport;
  /** Name of the callback parameter when the answer comes as a script. */
  jsonpParam?: string;
  /** Keeps caches on the way from answering by a query parameter that is never the same. */
  isFresh?: boolean;
  beforeSend?: (config: InternalAxiosRequestConfig) => void;
}

declare module 'axios' {
  interface AxiosRequestConfig {
    travelOptions?: TravelOptions;
  }
}

export const testAnswers = new TestAnswers();

const sendByCustomTransport = async (config: InternalAxiosRequestConfig, transport: CustomTransport) => {
  const answer = await new Promise<CustomTransportAnswer>((resolve) => transport(config, resolve));
  const { status, responseText = '', contentType = 'application/json' } = answer;
  return settleAnswer({ status, data: responseText, headers: { 'content-type': contentType } }, config);
};

const sendAsScript = async (config: InternalAxiosRequestConfig, param: string) => {
  const signal = config.signal instanceof AbortSignal ? config.signal : undefined;
  const data = await loadJsonp(axios.getUri(config), { param, signal });
  return settleAnswer({ data }, config);
};

const send: AxiosAdapter = async (config) => {
  const { transport, jsonpParam, isFresh, beforeSend } = config.travelOptions ?? {};
  if (transport) return sendByCustomTransport(config, transport);
  if (jsonpParam) return sendAsScript(config, jsonpParam);
  beforeSend?.(config);
  if (isPlainObject(config.data)) {
    config.data = stringify(config.data);
    // The HTTP client names the type by itself for some methods only: a DELETE would travel as plain text.
    config.headers.setContentType('application/x-www-form-urlencoded', false);
  }
  if (isFresh && isPlainObject(config.params) && Object.keys(config.params).length > 0) {
    config.params = { ...config.params, _: Date.now() };
  }
  return sendByDefault(config);
};

/** Sends every request of the data layer: interceptors installed here act on all of them. */
export const httpClientInstance: AxiosInstance = axios.create({
  adapter: withTestAnswers(testAnswers, send),
  // Answers arrive as the text that was sent; the request decides how to read it.
  transformRequest: [],
  transformResponse: [],
});
