/*
 * Puts a list of interceptors between an axios client and its network. The constructor installs
 * one request and one response handler, and both walk the same list in the order of registration.
 * A request hook can leave the request alone, replace its config or supply a response, which is
 * delivered through a substitute adapter and so passes the response handler as well. Failures of
 * hooks are reported and kept from the caller, while a failing match test is reported and passed
 * on.
 */
import type { AxiosInstance, AxiosResponse, InternalAxiosRequestConfig } from 'axios';
import { isHttpResponse } from '@/foundation/errors';
import { isString } from '@/foundation/guards';
import type { OfflineLogger } from '@/offline/backend';
import type { OfflineContext } from '../offline-platform';
import { reportFailure } from '../report-failure';

export type RequestConfig = InternalAxiosRequestConfig;
type RequestTest = (config: RequestConfig) => boolean;

export interface Interceptor {
  /** Names it in logs. */
  label: string;
  /** In capitals; every method when absent. */
  method?: string | RequestTest;
  /** Every address when absent. */
  pattern?: string | RegExp | RequestTest;
  /** A response answers the request without the network. */
  onRequest?: (config: RequestConfig) => Promise<RequestConfig | AxiosResponse | undefined>;
  onResponse?: (
    response: AxiosResponse,
    tools: { retry: () => Promise<AxiosResponse> },
  ) => Promise<AxiosResponse | undefined>;
}

function matches({ method, pattern }: Interceptor, config: RequestConfig): boolean {
  // Only the request's method is put in capitals: 'POST' takes a 'post' request, but an
  // interceptor with 'post' would take nothing. A request without a method matches no string.
  const isMethod = isString(method) ? method === config.method?.toUpperCase() : (method?.(config) ?? true);
  if (!isMethod || !pattern) return isMethod;
  // A string is an expression too, found anywhere in the address, query included. The fresh
  // `RegExp` starts at position 0, so one with the global flag does not carry its `lastIndex` from
  // request to request.
  if (isString(pattern) || pattern instanceof RegExp) return new RegExp(pattern).test(config.url ?? '');
  return pattern(config);
}

function getPath({ url }: RequestConfig): string {
  return url?.split('?')[0] ?? '<<unknown>>';
}

function isResponse(value: RequestConfig | AxiosResponse): value is AxiosResponse {
  return isHttpResponse(value);
}

/** Lets the first interceptor that matches a request of an HTTP client answer it, or change it or its answer. */
export class AxiosNetworkManager {
  private readonly logger: OfflineLogger;
  private interceptors: Interceptor[] = [];

  constructor(
    private readonly axios: AxiosInstance,
    private readonly context: Pick<OfflineContext, 'loggerSpace' | 'networkStatus'>,
  ) {
    this.logger = context.loggerSpace.scope('axios-net-manager');
    this.logger.info('[AxiosNetworkManager] [create] Create AxiosNetworkManager instance');
    axios.interceptors.request.use((config) => this.takeRequest(config));
    // There is no handler for rejections, so responses that axios rejects, by default those
    // outside 2xx, do not come to `onResponse`.
    axios.interceptors.response.use((response) => this.takeResponse(response));
  }

  on(interceptor: Interceptor): { dispose: () => void } {
    const { label, method, pattern } = interceptor;
    // A new array here and on disposal, so a loop that is waiting for a hook goes on with the list
    // it began with.
    this.interceptors = [...this.interceptors, interceptor];
    this.logger.debug('[AxiosNetworkManager#on] Add interceptor', { method, label, pattern });
    return {
      dispose: () => {
        this.interceptors = this.interceptors.filter((other) => other !== interceptor);
        this.logger.debug('[AxiosNetworkManager#dispose] Dispose interceptor', { label });
      },
    };
  }

  dispose(): void {
    // The handlers stay on the client and, with nothing in the list, pass everything through.
    this.interceptors = [];
  }

  private async takeRequest(config: RequestConfig): Promise<RequestConfig> {
    const prefix = '[AxiosNetworkManager#request.use]';
    for (const interceptor of this.interceptors) {
      // A match without `onRequest` is passed over. The first one that has it decides alone, even
      // when it gives nothing or fails.
      if (
        !this.isMatch(interceptor, config, prefix, 'Unexpected interceptor error') ||
        !interceptor.onRequest
      )
        continue;
      const detail = { label: interceptor.label, reqPath: getPath(config) };
      try {
        const result = await interceptor.onRequest(config);
        if (!result) return config;
        if (!isResponse(result)) {
          this.logger.debug(`${prefix} [onRequest] Interceptor modified request`, detail);
          return result;
        }
        this.logger.debug(`${prefix} [onRequest] Interceptor respond`, detail);
        // axios calls this adapter instead of the one that would use the network. The response
        // carries `sent`, the config that axios finally dispatches, which later request handlers
        // may have changed.
        return { ...config, adapter: async (sent) => ({ ...result, config: sent }) };
      } catch (error) {
        this.report(`${prefix} [onRequest] Interceptor error`, 'onRequest', { ...detail, error });
        return config;
      }
    }
    return config;
  }

  private async takeResponse(response: AxiosResponse): Promise<AxiosResponse> {
    const prefix = '[AxiosNetworkManager#response.use]';
    const { config } = response;
    for (const interceptor of this.interceptors) {
      // The first match that does not throw ends the walk, even one without `onResponse`. After a
      // throw the next match gets its turn.
      if (!this.isMatch(interceptor, config, prefix, 'Unexpected interceptor')) continue;
      const detail = { label: interceptor.label, reqPath: getPath(config) };
      try {
        // A retry passes through this manager again, so a hook that retries on every answer would
        // never end.
        const result = await interceptor.onResponse?.(response, { retry: () => this.axios.request(config) });
        this.logger.debug(`${prefix} [onResponse] Interceptor processed`, {
          ...detail,
          status: result?.status,
        });
        return result ?? response;
      } catch (error) {
        this.report(`${prefix} [onResponse] Interceptor error`, 'onResponse', { ...detail, error });
      }
    }
    return response;
  }

  private isMatch(interceptor: Interceptor, config: RequestConfig, prefix: string, failure: string): boolean {
    const detail = { label: interceptor.label, reqPath: getPath(config) };
    try {
      if (!matches(interceptor, config)) return false;
    } catch (error) {
      this.report(`${prefix} ${failure}`, 'all', { ...detail, error });
      // Both callers test outside their `try`, so this rejects the request as a whole.
      throw error;
    }
    this.logger.debug(`${prefix} Interceptor match`, detail);
    return true;
  }

  private report(
    message: string,
    hook: string,
    detail: { label: string; reqPath: string; error: unknown },
  ): void {
    const { label, reqPath, error } = detail;
    reportFailure(this.context, this.logger, message, error, {
      detail,
      issueKey: 'offline-axios',
      keys: { interceptor: `axios:${label}:${hook}`, reqPath },
    });
  }
}
