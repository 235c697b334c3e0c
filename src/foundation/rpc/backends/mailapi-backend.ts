import { hasKeys, isObject } from '@/foundation/guards';
import type { MailApiSettings } from '../../request/mail-api/mail-api';
import { MailRequest } from '../../request/mail-api/mail-request';
import type { RpcAnswer } from '../rpc-types';
import { type BackendFactory, createBackend } from './create-backend';
import { createLegacyRpc } from './legacy-rpc';
import { parseMailapiAnswer } from './parse-answer';
import type { RestBackend } from './rest-backend';

/** The mail API takes lists and records as JSON text; they are replaced in the given record. */
function serializeDataByField(data: Record<string, unknown>): Record<string, unknown> {
  for (const [field, value] of Object.entries(data)) {
    if (isObject(value)) data[field] = JSON.stringify(value);
  }
  return data;
}

function isAnswer(value: unknown): value is RpcAnswer {
  return hasKeys(value, 'status', 'headers');
}

function parseResponse(raw: unknown): RpcAnswer {
  // The request opened its envelope already; its body may well look like another one.
  if (raw instanceof MailRequest && isAnswer(raw.parsedResponse)) return raw.parsedResponse;
  return parseMailapiAnswer(isObject(raw) ? raw : {});
}

/** Sends through the data layer's client of the mail API and opens the envelopes of its answers. */
export function createMailapiBackend(options?: Partial<MailApiSettings>): BackendFactory<RestBackend> {
  const legacy = createLegacyRpc(options);
  return createBackend('mailapi', ({ url, baseUrl }) => {
    const backend = { baseUrl, parseResponse: parseMailapiAnswer };
    return {
      httpClientInstance: legacy.httpClientInstance,
      prepareRequest: (request) => ({ ...request, data: serializeDataByField({ ...request.data }) }),
      // A failed request is an answer too: what was received lies in it.
      request: async (prepared) =>
        legacy.call(backend, prepared).then(undefined, (failed: unknown) => failed),
      parseResponse,
      addMock: (path, mock) => legacy.addMock(backend, url(path, mock.data), mock),
      clearMocks: legacy.clearMocks,
    };
  });
}

/** Shared by all users of the mail API. */
export const mailapiBackend = createMailapiBackend();
