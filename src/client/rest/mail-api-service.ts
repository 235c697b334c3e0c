/*
 * Sends calls to the mail API and turns their outcomes into results. A public method describes its
 * request as a function of the client and hands it to ask, which runs it, passes the body through
 * an optional reader and wraps what comes out. Whatever is thrown on the way, by the client or by
 * the reader, goes through _handleError and comes back as an error result with a kind. The service
 * and its client are each made once, at first use, and then shared.
 */
import { once } from 'es-toolkit';
import { getCurrentUserEmail } from '@/client/user';
import { CoreError, errorResult, okResult, type Result } from '@/foundation/errors';
import { hasKey, isArray, isNumber, isString } from '@/foundation/guards';
import { buildUrl } from '@/foundation/links';
import { isRpcResponse, type RpcClient, type RpcResponse } from '@/foundation/rpc';
import { createMailApiClient } from './mail-api-client';

export const MAIL_API_ERROR_KINDS = {
  /** The server refused. */
  RPC_ERROR: 'MAILAPI/RPC_ERROR',
  UNKNOWN_ERROR: 'MAILAPI/UNKNOWN_ERROR',
  /** The server agreed in a form that nobody understands. */
  RESPONSE_PARSE: 'MAILAPI/RESPONSE_PARSE',
} as const;

/** The set of hints that the tasks belong to. */
const GAMIFICATION_HELPER_INDEX = 459;

type MailApiCall = (api: RpcClient) => Promise<{ body: unknown }>;
export type MailApiResult<T = unknown> = Result<T, CoreError>;

/** Calls of the mail API. None rejects: failures come as results. */
export class MailApiService {
  static readonly get = once(() => new MailApiService());
  /**
   * Put off until the first call, so getting the service does not yet create a client.
   */
  private readonly getClient = once(createMailApiClient);

  /** What the server said when it refused, if that is behind the error. */
  static findErrorResponse(error: unknown): RpcResponse | undefined {
    // Without an error of this kind the detail is undefined and the result is too. The response is
    // checked again because the detail is not typed.
    const { detail } = CoreError.findByKind(error, MAIL_API_ERROR_KINDS.RPC_ERROR) ?? {};
    return hasKey(detail, 'response') && isRpcResponse(detail.response) ? detail.response : undefined;
  }

  /** For callers with requests of their own. */
  get RPC(): RpcClient {
    return this.getClient();
  }

  /** The answer lists the addresses that have no account. */
  checkUsersExist({ emails }: { emails: readonly string[] }): Promise<MailApiResult> {
    return this.ask((api) => api.post('/users/not_exists', { emails }));
  }

  /** Says no when it cannot be found out: nobody is warned for nothing. */
  async checkHasExternalEmails(request: { emails: readonly string[] }): Promise<MailApiResult<boolean>> {
    // Only the data is read, so a failed call, which brings no list, ends as false. A list of one
    // address gives true, an empty list false.
    const { data } = await this.checkUsersExist(request);
    return okResult(hasKey(data, 'emails') && isArray(data.emails) && data.emails.length > 0);
  }

  getAttachDownloadUrl(attach: {
    path: string;
    type: string;
  }): Promise<MailApiResult<{ downloadUrl: string }>> {
    const { path: id, type } = attach;
    const url = buildUrl('messages/attaches/get', {
      id,
      type,
      email: getCurrentUserEmail(),
      no_redirect: true,
    });
    // The address comes back as the plain text of the body, because no_redirect is sent along. The
    // reader throws on anything else, and ask turns that into a RESPONSE_PARSE result.
    return this.ask(
      (api) => api.get(url),
      (downloadUrl) => {
        if (isString(downloadUrl)) return { downloadUrl };
        throw createParseError('[MailApiService#getAttachDownloadUrl] Could not parse the address');
      },
    );
  }

  completeGamificationPromoTask({ taskId }: { taskId: string | number }): Promise<MailApiResult> {
    const task = { email: getCurrentUserEmail(), helper_index: GAMIFICATION_HELPER_INDEX, task_id: taskId };
    return this.ask((api) => api.post('gamification/promo/set', task));
  }

  /** When the user was here before, in seconds; 0 when never. */
  getPreviousSession(): Promise<MailApiResult<{ time: number }>> {
    return this.ask(
      async (api) => {
        try {
          // The await matters: without it a rejection would leave this function before the catch
          // could see it.
          return await api.post('account/protocols/previous', { type: 'http' });
        } catch (error) {
          // A refusal is thrown as the response itself. This one body means that there is no
          // earlier visit, so it is replaced by a body that the reader below accepts; other errors
          // go on to ask.
          if (isRpcResponse(error) && error.body === 'usage not found') return { body: { time: 0 } };
          throw error;
        }
      },
      (body) => {
        // Other fields of the body are kept; time is named again so that its type is known to be a
        // number.
        if (hasKey(body, 'time') && isNumber(body.time)) return { ...body, time: body.time };
        throw createParseError('[MailApiService#getPreviousSession] Could not parse account session data');
      },
    );
  }

  editUserTheme({ theme }: { theme: string }): Promise<MailApiResult> {
    return this.ask((api) => api.post('/user/edit/themes', { email: getCurrentUserEmail(), theme }));
  }

  /**
   * Without a reader the body is returned unchecked, hence the unknown type; with one, the result
   * takes the reader's type.
   */
  private ask(call: MailApiCall): Promise<MailApiResult>;
  private ask<T>(call: MailApiCall, read: (body: unknown) => T): Promise<MailApiResult<T>>;
  private async ask(call: MailApiCall, read = (body: unknown): unknown => body): Promise<MailApiResult> {
    try {
      // The client is fetched inside the try, so a failure to create it becomes a result as well,
      // just like a failed request or an unreadable body.
      return okResult(read((await call(this.RPC)).body));
    } catch (error) {
      return errorResult(this._handleError(error));
    }
  }

  private _handleError(error: unknown): CoreError {
    // The order decides the kind. A response becomes RPC_ERROR and is kept in detail, where
    // findErrorResponse looks for it; a CoreError, such as a parse error, keeps its own kind; the
    // rest becomes UNKNOWN_ERROR.
    if (isRpcResponse(error)) {
      return new CoreError('[MailApiService#_handleError] RPC request failed', {
        kind: MAIL_API_ERROR_KINDS.RPC_ERROR,
        cause: error,
        detail: { response: error },
      });
    }
    if (CoreError.is(error)) return error;
    return new CoreError('[MailApiService#_handleError] Unknown error occurred', {
      kind: MAIL_API_ERROR_KINDS.UNKNOWN_ERROR,
      cause: error,
    });
  }
}

function createParseError(message: string): CoreError {
  return new CoreError(message, { kind: MAIL_API_ERROR_KINDS.RESPONSE_PARSE });
}
