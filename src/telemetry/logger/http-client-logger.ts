import type { AxiosInstance, InternalAxiosRequestConfig } from 'axios';
import { getMember, hasKeys, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { createLogEntry, createScopeEntry, type LogEntry } from './log-entry';
import type { LogAdder } from './logger-options';
import { plexoLogger } from './plexo-logger';

const LABEL = 'http-client';

interface RequestScope extends LogAdder {
  scope(): LogEntry;
}

declare module 'axios' {
  interface AxiosRequestConfig {
    /** Where the answer is logged. */
    plexoScope?: RequestScope;
  }
}

export interface HttpClientLoggerOptions {
  /** Gets a scope for each request. */
  logger?: { scope(entry: LogEntry): RequestScope };
  /** Tells GraphQL requests by their URL. */
  gqlPattern?: RegExp;
}

/** The request and, beside its own members, those of a JSON body. */
function describeRequest(config: InternalAxiosRequestConfig, isGraphql: boolean): Record<string, unknown> {
  const { url, method, params, data } = config;
  const hasParams = params && !(isPlainObject(params) && Object.keys(params).length === 0);
  const request = { kind: isGraphql ? 'gql' : 'xhr', url, method, ...(hasParams && { params }) };
  // Whoever has the ids in it can open the files.
  if (!data || url?.includes('/weblink/')) return request;
  const body = isString(data) ? safeJsonParse(data, undefined) : undefined;
  return isPlainObject(body) ? { ...request, ...body } : { ...request, data };
}

function createRequestEntry(config: InternalAxiosRequestConfig, gqlPattern: RegExp): LogEntry {
  const isGraphql = gqlPattern.test(config.url ?? '');
  const request = describeRequest(config, isGraphql);
  const heading = isGraphql
    ? `[GraphQL] Request '${request.operationName}'`
    : `[XHR] Request '${config.method} ${config.url}'`;
  return createScopeEntry('info', 'ℹ️ ', LABEL, [heading, request]);
}

function isRequestScope(value: unknown): value is RequestScope {
  return hasKeys(value, 'add', 'scope');
}

/** The answer goes to the scope of its own request, whatever was sent and answered in between. */
function logAnswer(config: unknown, response: unknown, isSuccess: boolean): void {
  const scope = getMember(config, 'plexoScope');
  if (!isRequestScope(scope)) return;
  const heading = String(scope.scope().args?.[0]).replace(' Request ', ' Response ');
  const headers = getMember(response, 'headers');
  const answer = {
    status: getMember(response, 'status'),
    headers: {
      'x-host': getMember(headers, 'x-host'),
      'x-request-id': getMember(headers, 'x-request-id'),
    },
  };
  const [level, badge] = isSuccess ? (['log', '✅ '] as const) : (['error', '❌ '] as const);
  scope.add(createLogEntry(level, badge, LABEL, [heading, answer]));
}

/** Logs every request of the client as a scope that its answer or failure lands in. */
export function addHttpClientLoggerInterceptor(
  client: AxiosInstance,
  { logger = plexoLogger, gqlPattern = /\/graphql/ }: HttpClientLoggerOptions = {},
): void {
  client.interceptors.request.use((config) => {
    config.plexoScope = logger.scope(createRequestEntry(config, gqlPattern));
    return config;
  });
  client.interceptors.response.use(
    (response) => {
      logAnswer(response.config, response, true);
      return response;
    },
    (failure: unknown) => {
      logAnswer(getMember(failure, 'config'), getMember(failure, 'response'), false);
      throw failure;
    },
  );
}
