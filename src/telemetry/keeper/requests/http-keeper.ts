import type { AxiosInstance, AxiosResponse, InternalAxiosRequestConfig } from 'axios';
import { isHttpClientError } from '@/foundation/errors';
import { getMember, hasKey, isNumber, isString } from '@/foundation/guards';
import { type CoreKeeperApiOptions, coreKeeperAPI } from '@/foundation/page';
import { getNow } from '../timers/get-now';

export const KEEPER_GQL_OP_NAME_HEADER = 'keeper-gql-op-name';

declare module 'axios' {
  interface AxiosRequestConfig {
    /** When the request was sent. */
    keeper?: { start: number };
    /** Of GraphQL requests. */
    operationName?: string;
  }
}

type StatusReader = (response: AxiosResponse) => number | string | undefined;

export interface HttpKeeperGqlSettings {
  /** Reads the status that the answer itself gives. */
  responseToStatus: StatusReader;
  /** Gets the response or the failure, and the header's name. */
  getOperationName?: (source: unknown, header: string) => string;
  operationNameHeader?: string;
  /** False: the header only tells this hook, and does not leave the page. */
  sendOperationNameHeader?: boolean;
}

/** Of a response, or of a failure: one without an answer only has its own. */
function getConfig(source: unknown): InternalAxiosRequestConfig | undefined {
  const response = getMember(source, 'response');
  const owner = hasKey(response, 'config') ? response : source;
  return hasKey(owner, 'config') ? (owner.config as InternalAxiosRequestConfig) : undefined;
}

function getDuration(source: unknown): number {
  const start = getConfig(source)?.keeper?.start;
  return isNumber(start) ? getNow() - start : 0;
}

function getStoredOperationName(source: unknown): string {
  return getConfig(source)?.operationName ?? 'unk';
}

function stampStart(config: InternalAxiosRequestConfig): InternalAxiosRequestConfig {
  config.keeper = { start: getNow() };
  return config;
}

/** Reports every call of the client to the performance keeper. */
export function addHttpKeeperInterceptor(client: AxiosInstance, options: CoreKeeperApiOptions = {}): void {
  client.interceptors.request.use(stampStart);
  client.interceptors.response.use(
    (response) => {
      coreKeeperAPI(response, { ...options, duration: getDuration(response) });
      return response;
    },
    (failure: unknown) => {
      if (isHttpClientError(failure)) {
        const config = getConfig(failure);
        // Without an answer the browser's request does not tell any more where it went.
        const url = failure.response || !config ? undefined : client.getUri({ ...config, params: undefined });
        coreKeeperAPI(failure.request, { url, ...options, duration: getDuration(failure) });
      }
      throw failure;
    },
  );
}

/** Reports every GraphQL call of the client, under the name of its operation. */
export function addHttpKeeperGqlInterceptor(
  client: AxiosInstance,
  settings: StatusReader | HttpKeeperGqlSettings,
  options: CoreKeeperApiOptions = {},
): void {
  const {
    responseToStatus,
    getOperationName = getStoredOperationName,
    operationNameHeader = KEEPER_GQL_OP_NAME_HEADER,
    sendOperationNameHeader = true,
  } = typeof settings === 'function' ? { responseToStatus: settings } : settings;

  /** Nothing for calls of other services. */
  const getOptions = (source: unknown): CoreKeeperApiOptions | undefined => {
    const url = getConfig(source)?.url;
    if (!url?.includes('graphql')) return undefined;
    return {
      ...options,
      url: `${url}/${getOperationName(source, operationNameHeader)}`,
      duration: getDuration(source),
    };
  };

  client.interceptors.request.use((config) => {
    const name: unknown = config.headers.get(operationNameHeader);
    if (isString(name)) {
      config.operationName = name;
      if (!sendOperationNameHeader) config.headers.delete(operationNameHeader);
    }
    return stampStart(config);
  });
  client.interceptors.response.use(
    (response) => {
      const callOptions = getOptions(response);
      if (callOptions) {
        const apiStatus = responseToStatus(response);
        const { status, ...rest } = response;
        // With the status left out, the keeper tells the one of the request from the one of the answer.
        const subject = apiStatus && apiStatus !== status ? rest : response;
        coreKeeperAPI(subject, { ...callOptions, apiStatus });
      }
      return response;
    },
    (failure: unknown) => {
      const callOptions = isHttpClientError(failure) ? getOptions(failure) : undefined;
      if (isHttpClientError(failure) && callOptions) coreKeeperAPI(failure.request, callOptions);
      throw failure;
    },
  );
}
