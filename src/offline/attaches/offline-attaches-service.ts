/*
 * Turns calendar attachments into file records and passes them to the downloader SDK, taking an
 * access token from the token provider for each save, open or export. Failures come back as error
 * results built in one place, which also logs them. Status events flow the other way: setup
 * subscribes once, and each event goes first to the token provider, which may save files again
 * with a new token, and then to the registered listeners. Listeners get nothing until setup has
 * subscribed.
 */
import { once } from 'es-toolkit';
import { networkStatus } from '@/client/network';
import { registerDevtools } from '@/config/devtools';
import { CoreError, type ErrorResult, errorResult, okResult, type Result } from '@/foundation/errors';
import { hasKey, isString } from '@/foundation/guards';
import type { Unsubscribe } from '@/foundation/state';
import {
  type AttachesError,
  AttachesPriority,
  type FileStatus,
  type OfflineFileRecord,
  type StatusEvent,
} from '@/storage/services/attaches-download';
import { createAttachesLogger } from './attaches-logger';
import { type CloudAttach, toCloudAttachmentId, toFileRecord } from './cloud-attach';
import { createDownloadKit } from './create-download-kit';

/**
 * Maps why a save was asked for to its place in the downloader's queue; a new reason needs an
 * entry here before the type below accepts it.
 */
const ATTACH_SAVE_URGENCY = {
  'caldav-sync': AttachesPriority.Background,
  'runtime-sync': AttachesPriority.UserViewEntity,
  'view-attach': AttachesPriority.UserViewAttach,
  'open-attach': AttachesPriority.UserOpen,
} as const;
type AttachSaveReason = keyof typeof ATTACH_SAVE_URGENCY;

/**
 * For these reasons a file is dated by its event's start instead of by the moment of the call.
 */
const BACKGROUND_REASONS: readonly AttachSaveReason[] = ['caldav-sync', 'runtime-sync'];

type AttachesResult<T = null> = Result<T, CoreError>;

interface EventWithAttaches {
  uid: string;
  from: string;
  attaches?: readonly CloudAttach[] | null;
}

interface StatusListener {
  name: string;
  handler: (event: { files: FileStatus[] }) => unknown;
}

interface AttachAction {
  attach: CloudAttach;
  source: string;
}

/**
 * Gives log lines and error messages one prefix: tag('setup', 'failed') is
 * "[OfflineAttachesService#setup] failed".
 */
function tag(method: string, words: string): string {
  return `[OfflineAttachesService#${method}] ${words}`;
}

/**
 * The id is null for an attachment without a share id or size, so such clicks are still reported.
 */
function toFileFacts({ attach, source }: AttachAction) {
  return {
    attachmentId: toCloudAttachmentId(attach),
    source,
    fileSizeBytes: attach.size,
    fileName: attach.filename,
  };
}

/**
 * Reads back the code that fail() stores in an error's detail. An error without a text code, or a
 * successful result, leaves errorType undefined.
 */
function toResultFacts({ result, ...action }: AttachAction & { result: Result<unknown> }) {
  const detail = CoreError.cast(result.error, null)?.detail;
  const errorType = hasKey(detail, 'code') && isString(detail.code) ? detail.code : undefined;
  return { ...toFileFacts(action), isSuccess: result.ok, errorType };
}

/** Has the native app keep copies of attachments, and open or export them. No operation throws. */
export class OfflineAttachesService {
  /**
   * The constructor is private and once() keeps the first instance, so callers share one kit, one
   * listener set and one status subscription.
   */
  static readonly get = once(() => new OfflineAttachesService());

  private readonly kit = createDownloadKit();
  private readonly logger = createAttachesLogger();
  private readonly statusListeners = new Set<StatusListener>();
  /**
   * Holds the promise, not its outcome, so calls to setup that overlap wait for the same
   * subscription.
   */
  private statusSubscription: Promise<unknown> | undefined;
  private networkSubscription: Unsubscribe | undefined;

  private constructor() {
    const { tokenProvider } = this.kit;
    registerDevtools({
      offlineAttaches: {
        service: this,
        stuckInvalidToken: () => tokenProvider.debugStuckInvalid(),
        resetStuckInvalidToken: () => tokenProvider.debugResetStuckInvalid(),
        getAccessToken: () => tokenProvider.accessToken,
        setAccessToken: (token: string) => tokenProvider.debugSetAccessToken(token),
      },
    });
  }

  /**
   * Can be called repeatedly: each subscription is made only if its field is empty. It resolves
   * even when the status subscription fails, so callers can't tell failure from the promise.
   */
  async setup(): Promise<void> {
    const { analytics, sdk } = this.kit;
    this.statusSubscription ??= sdk
      .subscribeAttachmentsStatus((event) => this.handleStatuses(event))
      .catch((error: unknown) => {
        this.logger.error(tag('setup', 'failed to setup status track subscription'), { error });
        // Clearing the field lets the next setup call try again; otherwise ??= would keep the
        // failed attempt for good.
        this.statusSubscription = undefined;
      });
    // Only the change to offline is passed on; coming back online starts nothing here.
    this.networkSubscription ??= networkStatus.on((isOnline) => {
      if (!isOnline) analytics.offlineSessionStart();
    });
    await this.statusSubscription;
  }

  /**
   * The set compares objects by identity: adding the same listener object twice keeps one entry,
   * and either returned function removes it.
   */
  addStatusTrackListener(listener: StatusListener): Unsubscribe {
    this.statusListeners.add(listener);
    return () => this.statusListeners.delete(listener);
  }

  /**
   * Attachments of all the events go out in a single save call with one urgency. Events without
   * attachments add nothing.
   */
  scheduleSaveFromEvents(
    events: readonly EventWithAttaches[],
    reason: AttachSaveReason,
  ): Promise<AttachesResult> {
    const method = 'scheduleSaveFromEvents';
    const files = events.flatMap(({ uid, from, attaches }) => {
      // For 'caldav-sync', a start of 2024-05-01T10:00:00Z gives 1714557600000; for 'open-attach'
      // the date is the current time.
      const sourceDate = BACKGROUND_REASONS.includes(reason) ? Date.parse(from) : Date.now();
      return this.toRecords(method, attaches ?? [], { sourceDate, event: uid });
    });
    return this.scheduleSave(method, files, reason);
  }

  scheduleSaveAttachesOnManualAction(
    attaches: readonly CloudAttach[],
    reason: AttachSaveReason,
  ): Promise<AttachesResult> {
    const method = 'scheduleSaveAttachesOnManualAction';
    return this.scheduleSave(method, this.toRecords(method, attaches), reason);
  }

  openCloudAttach(attach: CloudAttach): Promise<AttachesResult> {
    return this.handOver('open', attach);
  }

  exportCloudAttach(attach: CloudAttach): Promise<AttachesResult> {
    return this.handOver('export', attach);
  }

  /**
   * Attachments without an id are left out, so the answer may be shorter than the input: match
   * statuses by id, not by position.
   */
  async getAttachesStatus(attaches: readonly CloudAttach[]): Promise<AttachesResult<FileStatus[]>> {
    const method = 'getAttachesStatus';
    const ids = attaches.flatMap((attach) => toCloudAttachmentId(attach) ?? []);
    // An empty request counts as success and doesn't reach the SDK.
    if (ids.length === 0) {
      this.logger.warn(tag(method, 'tried to request status for empty files list'));
      return okResult([]);
    }
    const answer = await this.kit.sdk.getStatus({ ids });
    return answer.ok
      ? okResult(answer.files)
      : this.fail(tag(method, 'failed to request status'), answer.error);
  }

  sendAnalyticsOpenCloudAttachClick(action: AttachAction): void {
    this.kit.analytics.openClick(toFileFacts(action));
  }

  sendAnalyticsOpenCloudAttachResult(
    action: AttachAction & { openSource: 'cache' | 'disk'; result: Result<unknown> },
  ): void {
    this.kit.analytics.openResult({ ...toResultFacts(action), openSource: action.openSource });
  }

  sendAnalyticsExportCloudAttachClick(action: AttachAction): void {
    this.kit.analytics.exportClick(toFileFacts(action));
  }

  sendAnalyticsExportCloudAttachResult(
    action: AttachAction & { exportSource: string; result: Result<unknown> },
  ): void {
    this.kit.analytics.exportResult({ ...toResultFacts(action), exportSource: action.exportSource });
  }

  /**
   * An attachment with no id can't be looked up on the device, so it is reported as coming from
   * the network.
   */
  async getAnalyticsExportSourceForCloudAttach(attach: CloudAttach): Promise<'cache' | 'network'> {
    const id = toCloudAttachmentId(attach);
    return id ? this.kit.analytics.getExportSource(id) : 'network';
  }

  /**
   * Neither the token work nor the listeners are awaited, so a slow one holds up nothing else.
   */
  private handleStatuses({ files }: StatusEvent): void {
    if (!files) return;
    const { sdk, tokenProvider } = this.kit;
    // The callback lets the token provider save the files it picks again, with the token it
    // supplies.
    tokenProvider
      .handleTokenExpired({ files }, (intents, accessToken) => sdk.saveFiles({ files: intents, accessToken }))
      .catch((error: unknown) =>
        this.logger.error(tag('setup', 'token expiration handler failed'), { error }),
      );
    for (const listener of this.statusListeners) void this.tell(listener, files);
  }

  /**
   * Awaiting inside the try catches both a thrown error and a rejected promise, so one failing
   * listener doesn't stop the rest.
   */
  private async tell({ name, handler }: StatusListener, files: FileStatus[]): Promise<void> {
    try {
      await handler({ files });
    } catch (error) {
      this.logger.error(tag('setup', 'status track listener error'), { name, error });
    }
  }

  /**
   * Drops attachments that make no record, with a warning for each, so one bad item doesn't fail
   * the batch. Without sourceDate, toFileRecord falls back to the current time.
   */
  private toRecords(
    method: string,
    attaches: readonly CloudAttach[],
    { sourceDate, event }: { sourceDate?: number; event?: string } = {},
  ): OfflineFileRecord[] {
    return attaches.flatMap((attach) => {
      const record = toFileRecord(attach, sourceDate);
      if (!record) this.logger.warn(tag(method, 'skip invalid attach'), { attach, event });
      return record ?? [];
    });
  }

  /**
   * Success means that the downloader accepted the request, not that the files are on the device;
   * progress arrives through status events.
   */
  private async scheduleSave(
    method: string,
    records: OfflineFileRecord[],
    reason: AttachSaveReason,
  ): Promise<AttachesResult> {
    const { sdk, tokenProvider } = this.kit;
    if (records.length === 0) {
      this.logger.warn(tag(method, 'schedule attaches canceled - empty files array'), { reason });
      return okResult(null);
    }
    const files = records.map((record) => ({ ...record, urgency: ATTACH_SAVE_URGENCY[reason] }));
    this.logger.info(tag(method, 'schedule attaches save'), { reason, filesCount: files.length });
    const outcome = await tokenProvider.withToken(files, (accessToken) =>
      sdk.saveFiles({ files, accessToken }),
    );
    if (!outcome.ok) return this.fail(tag(method, 'failed to schedule files save'), outcome.error);
    this.logger.info(tag(method, 'schedule attaches success'), { reason });
    return okResult(null);
  }

  /**
   * Unlike a save, an unusable attachment is an error here, since someone is waiting for that very
   * file. For the same reason the token options ask for a retry on expiry and no backoff delay.
   */
  private async handOver(verb: 'open' | 'export', attach: CloudAttach): Promise<AttachesResult> {
    const { sdk, tokenProvider } = this.kit;
    const method = `${verb}CloudAttach`;
    const file = toFileRecord(attach);
    if (!file) return this.fail(tag(method, 'invalid cloud attach'));
    const outcome = await tokenProvider.withToken(
      file,
      (accessToken) => sdk[`${verb}File`]({ file, accessToken }),
      {
        retryOnTokenExpired: true,
        skipBackoffDelay: true,
      },
    );
    if (!outcome.ok) return this.fail(tag(method, `failed to ${verb} attach`), outcome.error);
    this.logger.info(tag(method, `${verb} attach success`), { id: file.id });
    return okResult(null);
  }

  /**
   * Logs and wraps in one step, so callers need not log again. Without a cause, detail stays
   * undefined and analytics gets no error code.
   */
  private fail(message: string, cause?: AttachesError): ErrorResult<CoreError> {
    const error = new CoreError(message, { cause, detail: cause && { code: cause.code } });
    this.logger.error(message, { error });
    return errorResult(error);
  }
}
