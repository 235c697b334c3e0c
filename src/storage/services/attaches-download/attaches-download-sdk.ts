/*
 * Sends requests about attachments to the native app and turns what comes back into outcomes.
 * Saving, status, opening and exporting log the call, give the request a fresh `reqId` and run
 * inside `safeExecute`, which turns a throw into `sdk_error`. `send` hands the request to the
 * bridge adapter and applies the time limit. Subscribing to the status is the exception: its
 * errors are logged and thrown on to the caller.
 */
import { chunk } from 'es-toolkit';
import { TimeoutError, withTimeout } from '@/foundation/async';
import { hasKey } from '@/foundation/guards';
import { randomId } from '@/foundation/ids';
import { pageConsole } from '@/foundation/page';
import type { Unsubscribe } from '@/foundation/state';
import {
  type AttachesFailure,
  type AttachesLogger,
  type AttachesOutcome,
  failWith,
} from './attaches-outcome';
import type { AttachmentId } from './attachment-id';
import {
  type AttachesBridge,
  type AttachesBridgeAdapter,
  type AttachesRequest,
  createBridgeAdapter,
} from './bridge-adapters';
import {
  type FileStatus,
  type OfflineFileRecord,
  readFileStatuses,
  readList,
  type StatusEvent,
} from './file-status';

interface SdkInit {
  bridgeType: string;
  bridge: AttachesBridge;
  logger?: AttachesLogger;
}

interface RequestOptions {
  /** In milliseconds; no limit when absent. */
  timeout?: number;
}

interface FileRequest {
  file: OfflineFileRecord;
  accessToken: string;
}

/** The page's side of the native app's store of attachments. No request of it throws. */
export class AttachesDownloadSdk {
  private readonly adapter: AttachesBridgeAdapter;
  private readonly logger: AttachesLogger;

  constructor({ bridgeType, bridge, logger = pageConsole }: SdkInit) {
    this.adapter = createBridgeAdapter(bridgeType, bridge);
    this.logger = logger;
  }

  /** Stops at the first batch that fails; `results` are those of the batches before it. */
  async saveFiles(
    { files, ...rest }: { files: readonly OfflineFileRecord[]; accessToken: string },
    { batchSize = 50, ...options }: RequestOptions & { batchSize?: number } = {},
  ): Promise<AttachesOutcome & { results: unknown[] }> {
    this.logger.info('AttachesDownloadSdk: saveFiles called', { filesCount: files.length });
    const results: unknown[] = [];
    const outcome = await this.safeExecute('saveFiles', async () => {
      // Batches go one after another, each with its own `reqId` and its own time limit: 120 files
      // at the default size make requests of 50, 50 and 20.
      for (const batch of chunk(files, batchSize)) {
        const answer = await this.send(
          'AttachmentsSave',
          { ...rest, files: batch, reqId: randomId() },
          options,
        );
        if (!answer.ok) return answer;
        results.push(...readList(answer.result, 'results'));
      }
      return { ok: true };
    });
    // `results` is filled outside the work's return value, so what earlier batches gave survives a
    // throw as well.
    return { ...outcome, results };
  }

  async getStatus(
    { ids }: { ids: readonly AttachmentId[] },
    options?: RequestOptions,
  ): Promise<({ ok: true } | AttachesFailure) & { files: FileStatus[] }> {
    this.logger.info('AttachesDownloadSdk: getStatus called', { idsCount: ids.length });
    const answer = await this.safeExecute('getStatus', () =>
      this.send('AttachmentsGetStatus', { ids, reqId: randomId() }, options),
    );
    // A failure still has a `files` list, an empty one, so callers can read it without checking
    // `ok`.
    return answer.ok ? { ok: true, files: readFileStatuses(answer.result) } : { ...answer, files: [] };
  }

  openFile(request: FileRequest, options?: RequestOptions): Promise<AttachesOutcome> {
    return this.sendFile('openFile', 'AttachmentsOpen', request, options);
  }

  exportFile(request: FileRequest, options?: RequestOptions): Promise<AttachesOutcome> {
    return this.sendFile('exportFile', 'AttachmentsExport', request, options);
  }

  async subscribeAttachmentsStatus(callback: (event: StatusEvent) => void): Promise<Unsubscribe> {
    try {
      // An event whose payload has no `files` reaches the callback as an empty object, not as an
      // empty list.
      return await this.subscribe('AttachmentsStatus', (payload) =>
        callback(hasKey(payload, 'files') && payload.files ? { files: readFileStatuses(payload) } : {}),
      );
    } catch (error) {
      this.logger.error('AttachesDownloadSdk: subscribe failed', {
        method: 'subscribeAttachmentsStatus',
        error,
      });
      throw error;
    }
  }

  /**
   * The limit ends the wait, not the request: the adapter already has it, and the native app may
   * still carry it out. Zero or a negative `timeout` means no limit.
   */
  async send(
    name: string,
    payload: AttachesRequest,
    { timeout = -1 }: RequestOptions = {},
  ): Promise<AttachesOutcome> {
    const answer = this.adapter.send(name, payload);
    try {
      return await (timeout > 0 ? withTimeout(answer, timeout) : answer);
    } catch (error) {
      // Running out of time becomes an outcome here; other errors go on to the caller.
      if (error instanceof TimeoutError) return failWith({ code: 'timeout' });
      throw error;
    }
  }

  subscribe(name: string, callback: (payload: unknown) => void): Promise<Unsubscribe> {
    return this.adapter.subscribe(name, callback);
  }

  /**
   * The file travels under `intent`. The log gets its id, not the token.
   */
  private sendFile(
    method: string,
    name: string,
    { file, accessToken }: FileRequest,
    options: RequestOptions | undefined,
  ): Promise<AttachesOutcome> {
    this.logger.info(`AttachesDownloadSdk: ${method} called`, { fileId: file.id });
    return this.safeExecute(method, () =>
      this.send(name, { intent: file, accessToken, reqId: randomId() }, options),
    );
  }

  private async safeExecute(method: string, work: () => Promise<AttachesOutcome>): Promise<AttachesOutcome> {
    try {
      return await work();
    } catch (error) {
      this.logger.error('AttachesDownloadSdk: unexpected error', { method, error });
      return failWith({ code: 'sdk_error', cause: error });
    }
  }
}
