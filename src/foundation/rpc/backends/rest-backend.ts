import axios, { type AxiosInstance, type CreateAxiosDefaults } from 'axios';
import { sendByDefault, TestAnswers, withTestAnswers } from '../../request/test-answers';
import type { RpcBackend } from '../rpc-types';
import { type BackendFactory, createBackend } from './create-backend';
import { parseRestAnswer } from './parse-answer';

export type RestBackend = Omit<RpcBackend, 'url' | 'normalizeUrl'> & {
  /** Sends every request of the backend: interceptors are installed here. */
  readonly httpClientInstance: AxiosInstance;
};

/** Sends through an HTTP client of its own; every status is an answer, only a missing answer is a failure. */
export function createRestBackend(clientOptions: CreateAxiosDefaults = {}): BackendFactory<RestBackend> {
  const testAnswers = new TestAnswers();
  const { adapter } = clientOptions;
  const httpClientInstance = axios.create({
    ...clientOptions,
    adapter: withTestAnswers(
      testAnswers,
      adapter ? (config) => axios.getAdapter(adapter, config)(config) : sendByDefault,
    ),
    validateStatus: () => true,
  });

  return createBackend('rest', ({ url }) => ({
    httpClientInstance,
    prepareRequest: (request) => request,
    async request({ data, ...prepared }) {
      const response = await httpClientInstance.request<unknown>({
        ...prepared,
        ...(prepared.method.toUpperCase() === 'GET' ? { params: data } : { data }),
      });
      const { status, statusText, headers, data: body } = response;
      return { status, statusText, headers, body };
    },
    parseResponse: parseRestAnswer,
    addMock(path, { data, status, body, headers, once }) {
      testAnswers.add({ url: url(path, data), status, headers, once, response: () => body });
    },
    clearMocks: () => testAnswers.clear(),
  }));
}
