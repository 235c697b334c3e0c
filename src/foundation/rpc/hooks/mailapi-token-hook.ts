import { hasKey, isString } from '@/foundation/guards';
import type { RpcClient, RpcRequest } from '../rpc-types';
import { createRenewal } from './renewal';
import { countRenewal, createRpcHook, INFO_MARK, replaceRequestData, WARNING_MARK } from './rpc-hook';

export interface MailapiTokenHookOptions {
  token?: string;
  email?: string;
  /** The API's method that gives a new token. */
  method: string;
  data: { email?: string };
  retries: number;
}

function getEmail({ email, data }: MailapiTokenHookOptions, request: RpcRequest): string {
  const known = email || data.email || request.data.email;
  return isString(known) ? known : '';
}

/** Renews a token that the mail API refuses; later requests carry the new one. */
export const mailapiTokenHook = createRpcHook<MailapiTokenHookOptions>(
  'mailapi/token',
  { method: 'tokens', data: {}, retries: 3 },
  (options, log) => {
    const { retries } = options;
    const renewal = createRenewal(
      retries,
      async ({ email, client }: { email: string; client: RpcClient }, attempt) => {
        log.add(`${INFO_MARK}MailAPI Token request`, { currentAttempt: attempt });
        try {
          const response = await client.call(options.method, { email }, { isTokenRequest: true });
          log.add('✅ MailAPI Token received successfully', { attempt, status: response.status });
          if (isString(response.email) && response.email) options.email = response.email;
          const token = hasKey(response.body, 'token') ? response.body.token : undefined;
          options.token = isString(token) ? token : undefined;
        } catch (reason) {
          log.add('🆘 MailAPI Token received failed', { attempt, reason });
          throw reason;
        }
      },
    );

    return {
      pre(request) {
        replaceRequestData(options, request.data, 'token', log);
        replaceRequestData(options, request.data, 'email', log);
        return request;
      },
      async post(answer, request, client) {
        // The question for a new token must not wait for its own answer.
        if (answer.status !== 403 || answer.body !== 'token' || request.isTokenRequest) return answer;
        const email = getEmail(options, request);
        if (!email) {
          log.add('❌ MailAPI Token request failed: email not defined');
          return answer;
        }
        if (retries < 1 || !countRenewal(request)) {
          log.add('❌ MailAPI Token Reached maximum of attempts', { attempt: renewal.attempt, retries });
          return answer;
        }
        if ((await renewal.run({ email, client })) === 'given-up') {
          log.add(`${WARNING_MARK}MailAPI Token Last attempt (no retry)`, { attempt: retries, retries });
          return answer;
        }
        return client.retry(request);
      },
    };
  },
);
