/*
 * Adapts the data layer's mail API client to what an RPC backend needs for sending and mocking.
 * Calls and added mocks go through one client, created on first use and then kept by the adapter.
 */
import type { AxiosInstance } from 'axios';
import { type MailApi, type MailApiSettings, mailApiRequest } from '../../request/mail-api/mail-api';
import type { RawMailResponse } from '../../request/mail-api/mail-request';
import { request as dataLayerRequest } from '../../request/request';
import type { RpcAnswer, RpcMock, RpcRequest } from '../rpc-types';
import { rpcScopeLogger } from '../scope-logger';

/** What the adapter needs of the backend that sends through it. */
interface LegacyBackend {
  readonly baseUrl: string;
  parseResponse: (raw: RawMailResponse) => RpcAnswer;
}

/** Lets a backend send through the data layer's client of the mail API. */
export interface LegacyRpc {
  get: (backend: LegacyBackend) => MailApi;
  /** Fails with the request, which tells what was received. */
  call: (backend: LegacyBackend, request: RpcRequest) => PromiseLike<unknown>;
  addMock: (backend: LegacyBackend, url: string, mock: RpcMock) => void;
  clearMocks: () => void;
  readonly httpClientInstance: AxiosInstance;
}

export function createLegacyRpc(options: Partial<MailApiSettings> = {}): LegacyRpc {
  let api: MailApi | undefined;

  function get({ baseUrl, parseResponse }: LegacyBackend): MailApi {
    // The first backend given settles base address and parser; later ones get the same client.
    // Both override the options, whereas the timeout of 0 is a default that the options may
    // replace.
    api ??= mailApiRequest.new({ timeout: 0, ...options, apiBaseUrl: baseUrl, parseResponse });
    return api;
  }

  return {
    get,
    call(backend, { url, data, headers, method, withCredentials, withoutRequestId, signal }) {
      return get(backend).call(url, data, {
        headers,
        type: method,
        withCredentials,
        withoutRequestId,
        signal,
        skipErrorHandlers: true,
      });
    },
    addMock(backend, url, mock) {
      rpcScopeLogger.add('Add Mock', url, mock);
      // A mock without a type is registered for POST, which is also what the data layer sends when
      // a request names none.
      const { type = 'POST', status, body, headers, responseTime, once } = mock;
      get(backend).mock(url, { type, status, body, headers, responseTime, once });
    },
    // Empties the data layer's shared list of test answers, including those added without this
    // adapter.
    clearMocks: () => dataLayerRequest.mock.clear(),
    httpClientInstance: dataLayerRequest.httpClientInstance,
  };
}
