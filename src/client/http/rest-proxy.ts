import type { AxiosRequestConfig, AxiosResponse } from 'axios';
import { isHttpClientError } from '@/foundation/errors';
import { hasKey, isNumber } from '@/foundation/guards';
import { safeJsonStringify } from '@/foundation/plain-data';
import { locationService } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { API_PREFIXES } from './api-names';
import { getHttpInstances } from './http-instances';

interface AnsweredRequest {
  ok: true;
  response: AxiosResponse<unknown>;
  error: null;
  status: number;
}

interface FailedRequest {
  ok: false;
  response: null;
  error: unknown;
  /** 0 when there was no answer. */
  status: number;
}

export type RestProxyResult = AnsweredRequest | FailedRequest;

export interface RestProxy {
  /** Never rejects. The prefix begins the names of the statistics. */
  call: (prefix: string, request: AxiosRequestConfig) => Promise<RestProxyResult>;
}

interface ExpectedAnswer {
  path: string;
  statuses: readonly number[];
}

/** Refusals that belong to the normal course of these calls: they are counted without details. */
const expectedResponses: readonly ExpectedAnswer[] = [{ path: 'calls/api/v1/room', statuses: [401] }];
const expectedErrors: readonly ExpectedAnswer[] = [
  { path: 'api/v1/user/info', statuses: [403, 404] },
  { path: `${API_PREFIXES.PRIVATE_API}/check_cloud`, statuses: [403] },
  { path: `${API_PREFIXES.PRIVATE_API}/stat`, statuses: [404] },
];

/** The cloud's paths hold the names of the user's files, which may say anything. */
function isGraphql(url: string): boolean {
  return url.includes('graphql') && !url.includes(`${API_PREFIXES.PRIVATE_API}/`);
}

/** The HTTP client may have been told to see some statuses differently; the browser's request has the real one. */
function getRawStatus({ request, status }: AxiosResponse): number {
  return hasKey(request, 'status') && isNumber(request.status) ? request.status : status;
}

function countAnswer(
  prefix: string,
  url: string,
  status: number,
  { statusText, headers, data }: Partial<AxiosResponse<unknown>>,
  expected: readonly ExpectedAnswer[],
): void {
  const name = `${prefix}_resp_code_${status}`;
  if (
    status < 300 ||
    expected.some(({ path, statuses }) => url.includes(path) && statuses.includes(status))
  ) {
    getVexor().send(name);
    return;
  }
  const reqId: unknown = headers?.['x-request-id'];
  getVexor().send(name, {
    rlog: name,
    rlog_message: {
      status,
      statusText,
      url,
      reqId,
      data: safeJsonStringify(data),
    },
  });
}

function countMissingAnswer(prefix: string, url: string): void {
  const name = `${prefix}_network_error`;
  getVexor().sendImmediately(name, {
    rlog: name,
    rlog_message: {
      url,
      visibilityState: document.visibilityState,
      href: locationService.href,
    },
  });
}

function countFailure(prefix: string, url: string, error: unknown): number {
  if (!isHttpClientError(error)) return 0;
  const { response, config } = error;
  if (response) {
    const { status = 0 } = response;
    countAnswer(prefix, url, status, response as Partial<AxiosResponse<unknown>>, expectedErrors);
    return status;
  }
  if (config) countMissingAnswer(prefix, url);
  return 0;
}

async function call(prefix: string, request: AxiosRequestConfig): Promise<RestProxyResult> {
  const { url = '' } = request;
  const { base, graphql } = getHttpInstances();
  try {
    const response = await (isGraphql(url) ? graphql : base).request<unknown>(request);
    const status = isGraphql(url) ? getRawStatus(response) : response.status;
    countAnswer(prefix, url, status, response, expectedResponses);
    return { ok: true, response, error: null, status: response.status };
  } catch (error) {
    return { ok: false, response: null, error, status: countFailure(prefix, url, error) };
  }
}

const restProxy: RestProxy = { call };

/** Sends a request, counts how it went and gives that back as a record. */
export function getRestProxy(): RestProxy {
  return restProxy;
}
