import { hasKey } from '@/foundation/guards';
import { urlToAbsolute } from '../../models/url-to-absolute';
import { request as sendRequest } from '../../request/request';
import type { RpcAnswer } from '../rpc-types';
import type { RpcScopeLogger } from '../scope-logger';
import { createRenewal } from './renewal';
import { countRenewal, createRpcHook, INFO_MARK, WARNING_MARK } from './rpc-hook';

export interface NoSDCHookOptions {
  /** The auth service's endpoint that renews the sign-in cookie. */
  url: string;
  retries: number;
}

interface RenewalContext {
  from: string;
  sdcUrl: string;
  log: RpcScopeLogger;
}

type Detector = readonly [project: string, test: (body: unknown) => boolean];

/** Each project has its own way to say that the cookie is missing. */
const DETECTORS: Readonly<Record<number, readonly Detector[]>> = {
  401: [
    [
      'calls',
      (body) => hasKey(body, 'fields') && hasKey(body.fields, 'reason') && body.fields.reason === 'no_sdc',
    ],
    [
      'notes',
      (body) =>
        hasKey(body, 'code') &&
        body.code === 'no_sdc' &&
        hasKey(body, 'type') &&
        body.type === 'unauthorized',
    ],
  ],
  403: [['base', (body) => body === 'nosdc']],
};

async function fetchSDC(url: string, from: string): Promise<RpcAnswer> {
  const { status = 0, body } = await sendRequest(
    url,
    { from },
    { type: 'GET', dataType: 'jsonp', jsonp: 'JSONP_call', force: true },
  );
  if (!body) throw new Error('SDC answer is empty');
  return { status, body, headers: {} };
}

/** Renews the sign-in cookie that an answer misses, and sends the request again. */
export const noSDCHook = createRpcHook<NoSDCHookOptions>(
  'universal/nosdc',
  { url: '//auth.korvalo.example/sdc', retries: 3 },
  (options, log) => {
    const { retries } = options;
    const renewal = createRenewal(
      retries,
      async ({ from, sdcUrl, log: projectLog }: RenewalContext, attempt) => {
        projectLog.add(`${INFO_MARK}SDC request`, { attempt, from, sdcUrl });
        try {
          const { status, body } = await fetchSDC(sdcUrl, from);
          projectLog.add('✅ SDC request successfully', { attempt, status, body });
        } catch (reason) {
          projectLog.add('🆘 SDC request failed', { attempt, reason });
          throw reason;
        }
      },
    );

    return {
      async post(answer, request, client) {
        const detectors = DETECTORS[answer.status];
        if (!detectors) return answer;
        const detector = detectors.find(([, isMissing]) => isMissing(answer.body));
        if (!detector) {
          log.add(`${WARNING_MARK}Maybe is not NoSDC response`, answer);
          return answer;
        }
        const [project] = detector;
        const projectLog = log.scope(project, { project, request, response: answer });
        if (retries < 1 || !countRenewal(request)) {
          projectLog.add('❌ SDC Reached maximum of attempts', { attempt: renewal.attempt, max: retries });
          return answer;
        }
        const outcome = await renewal.run({
          from: urlToAbsolute(request.url),
          sdcUrl: client.url(options.url),
          log: projectLog,
        });
        if (outcome === 'given-up') {
          projectLog.add(`${WARNING_MARK}SDC Last attempt (no retry)`, { attempt: retries, retries });
          return answer;
        }
        return client.retry(request);
      },
    };
  },
);
