/*
 * Sends the usage events of attachments that are opened, exported or preloaded, with their facts
 * under `dwh`. Clicks and results go through `send`, which joins the file's facts with the network
 * state and whatever the event adds. `getExportSource` is the one method that asks the SDK, so
 * `setSdk` has to come before it for an answer that rests on the real status.
 */
import { cleanText } from '@/foundation/log-cleaners';
import type { VexorParams } from '@/foundation/page';
import type { AttachesDownloadSdk } from './attaches-download-sdk';
import type { AttachesLogger } from './attaches-outcome';
import { type AttachmentId, getAttachmentIdString } from './attachment-id';

interface AnalyticsInit {
  vexorSend: (name: string, params?: VexorParams) => void;
  networkStatus: { isOnline(): boolean };
  logger?: AttachesLogger;
}

interface FileFacts {
  attachmentId: AttachmentId | null;
  /** Where in the app the file was met. */
  source: string;
  fileSizeBytes: number | null | undefined;
  fileName: string | null | undefined;
}

interface ResultFacts extends FileFacts {
  isSuccess: boolean;
  errorType?: string;
}

/**
 * Takes what follows the last dot, in lower case: 'report.PDF' gives 'pdf'. A dot at the start
 * ('.bashrc', index 0) or at the end ('archive.', empty slice) gives 'unknown', as does a missing
 * name.
 */
export function getFileExtensionType(fileName: string | null | undefined): string {
  const dot = fileName?.lastIndexOf('.') ?? -1;
  return (dot > 0 && fileName?.slice(dot + 1).toLowerCase()) || 'unknown';
}

function describeFile({ attachmentId, source, fileSizeBytes, fileName }: FileFacts) {
  return {
    // Anybody can open a file of the cloud by its own.
    attachment_id: cleanText(getAttachmentIdString(attachmentId)),
    source,
    file_size_bytes: fileSizeBytes,
    file_type: getFileExtensionType(fileName),
  };
}

function describeResult({ isSuccess, errorType }: ResultFacts) {
  // A success without an error type is sent as null, a failure without one as 'unknown'.
  return { is_success: isSuccess, error_type: errorType ?? (isSuccess ? null : 'unknown') };
}

/** Statistics of what people do with attachments that are kept on the device. */
export class AttachesDownloadAnalytics {
  /**
   * Absent until `setSdk`; `getExportSource` copes without it.
   */
  private sdk: Pick<AttachesDownloadSdk, 'getStatus'> | undefined;

  constructor(private readonly init: AnalyticsInit) {}

  setSdk(sdk: Pick<AttachesDownloadSdk, 'getStatus'>): void {
    this.sdk = sdk;
  }

  openClick(file: FileFacts): void {
    this.send('offline_attachments_open_click', file);
  }

  openResult(facts: ResultFacts & { openSource: 'cache' | 'disk' }): void {
    this.send('offline_attachments_open_result', facts, {
      ...describeResult(facts),
      open_source: facts.openSource,
    });
  }

  exportClick(file: FileFacts): void {
    this.send('offline_attachments_export_click', file);
  }

  exportResult(facts: ResultFacts & { exportSource: string }): void {
    this.send('offline_attachments_export_result', facts, {
      ...describeResult(facts),
      export_source: facts.isSuccess ? facts.exportSource : 'none',
    });
  }

  /**
   * Goes past `send`, so this event has no `is_offline` among its facts.
   */
  openPreloadResult(facts: ResultFacts & { cacheHit: boolean }): void {
    this.init.vexorSend('offline_attachments_open_preload_result', {
      dwh: { ...describeFile(facts), cache_hit: facts.cacheHit, ...describeResult(facts) },
    });
  }

  offlineSessionStart(): void {
    this.init.vexorSend('offline_attachments_offline_session_start');
  }

  /** In doubt, the network. */
  async getExportSource(id: AttachmentId): Promise<'cache' | 'network'> {
    const { logger } = this.init;
    if (!this.sdk) {
      logger?.warn('[AttachesDownloadAnalytics#getExportSource] sdk not set');
      return 'network';
    }
    const answer = await this.sdk.getStatus({ ids: [id] });
    if (!answer.ok) {
      logger?.error('[AttachesDownloadAnalytics#getExportSource] getStatus failed', { error: answer.error });
    }
    // A failed answer comes with an empty `files`, so it ends as 'network' after the log entry.
    return answer.files[0]?.status === 'cached' ? 'cache' : 'network';
  }

  private send(name: string, file: FileFacts, more: object = {}): void {
    const { networkStatus, vexorSend } = this.init;
    // `more` is spread last, so its members win over the file's facts of the same name.
    vexorSend(name, { dwh: { ...describeFile(file), is_offline: !networkStatus.isOnline(), ...more } });
  }
}
