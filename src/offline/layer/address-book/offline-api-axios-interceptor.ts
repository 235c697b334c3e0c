/*
 * Builds an interceptor that answers a matching request from the device. Its hook keeps a fixed
 * order: it looks for the passthrough header, then at the network, and only then parses the
 * parameters, does the local work and makes the result into a response. Wherever it gives
 * `undefined`, the manager sends the request on to the network.
 */
import type { AxiosResponse } from 'axios';
import { createUuid } from '@/foundation/ids';
import type { OfflineContext } from '../offline-platform';
import { reportFailure } from '../report-failure';
import type { Interceptor, RequestConfig } from './axios-network-manager';
import { getRequestPath, makeOfflineResponse, OFFLINE_PASSTHROUGH_HEADER } from './offline-responses';

const PREFIX = '[OfflineApiAxiosInterceptor#onRequest]';

interface OfflineHooks<Params, Result> extends Pick<Interceptor, 'label' | 'method' | 'pattern'> {
  paramsParser: (config: RequestConfig) => Params;
  onOfflineRequest: (params: Params) => Promise<Result>;
  /** The result is the response's data when absent. */
  onOfflineResponse?: (
    result: Result,
    information: { reqId: string; request: RequestConfig },
  ) => AxiosResponse;
}

/** Answers a request from the device while there is no network. Where that fails, the request goes out. */
export function OfflineApiAxiosInterceptor<Params, Result>(
  {
    paramsParser,
    onOfflineRequest,
    onOfflineResponse = makeOfflineResponse,
    ...match
  }: OfflineHooks<Params, Result>,
  { loggerSpace, networkStatus }: Pick<OfflineContext, 'loggerSpace' | 'networkStatus'>,
): Interceptor {
  const logger = loggerSpace.scope('axios-interceptor');
  const { label } = match;

  async function onRequest(request: RequestConfig): Promise<AxiosResponse | undefined> {
    const path = getRequestPath(request);
    if (request.headers.has(OFFLINE_PASSTHROUGH_HEADER)) {
      // Deleted on the request itself, online as well, because after `undefined` the manager sends
      // this same object.
      request.headers.delete(OFFLINE_PASSTHROUGH_HEADER);
      logger.info(`${PREFIX} [bypass] Skip processing`, { reqPath: path });
      return undefined;
    }
    const isOnline = networkStatus.isOnline();
    if (isOnline) return undefined;

    // Stands outside the `try`: an error here goes to the manager's `takeRequest`, which reports
    // it and still sends the request.
    const params = paramsParser(request);
    // Without the request itself, which carries the token.
    const reqInfo = { path, reqId: createUuid(), label, params, isOnline };
    try {
      logger.info(`${PREFIX} [onOfflineRequest] Invoke onOfflineRequest hook`, reqInfo);
      const result = await onOfflineRequest(params);
      logger.debug(`${PREFIX} [onOfflineRequest] onOfflineRequest hook results`, { reqInfo, result });
      // The id is the one in the log entries above, so a local response can be matched with them.
      return onOfflineResponse(result, { reqId: reqInfo.reqId, request });
    } catch (error) {
      reportFailure({ networkStatus }, logger, `${PREFIX} Processing failed`, error, {
        detail: { reqInfo, params },
        issueKey: 'offline-axios',
        keys: { interceptor: `axios:${label}:onRequest`, reqPath: path },
      });
      return undefined;
    }
  }

  // Without an `onResponse`, the manager hands the response of a matching request back unchanged.
  return { ...match, onRequest };
}
