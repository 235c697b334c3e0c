/*
 * Stores event attachments in the user's cloud and gets them back: it checks the terms of use,
 * makes the folder, uploads, shares, deletes, downloads and opens. Requests go through
 * CloudStorageClient, and what it throws is caught, logged and returned as an error result with a
 * kind. One shared instance remembers the answer about the terms and holds an abort controller for
 * each upload that can be cancelled. uploadAttach checks neither terms nor folder, so
 * checkCanUploadFiles has to succeed first. With OFFLINE_ATTACHES on, single downloads, and
 * opening without a network, go to OfflineAttachesService instead.
 */
import type { AxiosRequestConfig } from 'axios';
import { once } from 'es-toolkit';
import { networkStatus } from '@/client/network';
import { SdcService } from '@/client/sdc';
import { CLOUD_SDC_TIMEOUT, CLOUD_THUMB_URL, DISABLE_CLOUD_LA, OFFLINE_ATTACHES } from '@/config/constants';
import {
  CoreError,
  type CoreErrorOptions,
  type ErrorResult,
  errorResult,
  okResult,
  type Result,
} from '@/foundation/errors';
import { formatMessage } from '@/foundation/messages';
import { OfflineAttachesService } from '@/offline';
import { AppLogger } from '@/telemetry/logger';
import { openLink } from '@/ui/links';
import { getAttachFileUrl, getAttachThumbUrl } from '../files/attach-addresses';
import type { AttachPayload } from '../files/attach-entry';
import { downloadFileByUrl } from '../files/download-file-by-url';
import { messages } from '../messages';
import { ATTACHES_ERROR_KIND, readRefusal } from './cloud-errors';
import { CloudStorageClient, type Weblink } from './cloud-storage-client';
import { CLOUD_ATTACHES_FOLDER } from './to-cloud-path';

const { API, EMPTY_FILE, ENSURE_DIR, LA_NOT_ACCEPTED, LA_REQUEST } = ATTACHES_ERROR_KIND;
const DEFAULT_ARCHIVE_NAME = messages.archiveName;
const source = 'calendar_event';

/**
 * For operations with nothing to hand back, success carries null, so callers look at ok and not at
 * the data.
 */
type Outcome<T = null> = Result<T, CoreError>;

interface InFolder {
  dirname?: string;
}

/**
 * Tries out an address by loading it as a picture. The handlers stand before src because
 * Object.assign sets properties in order, and setting src starts the loading. A failure resolves
 * to false, so callers need no catch.
 */
function canLoadImage(src: string): Promise<boolean> {
  return new Promise((resolve) => {
    Object.assign(new Image(), { onload: () => resolve(true), onerror: () => resolve(false), src });
  });
}

/** How an event's files live in the user's cloud. No method rejects: failures come as results. */
export class CloudAttachesService {
  /**
   * Callers have to share this instance: a second one would know neither the accepted terms nor
   * the uploads that can be cancelled.
   */
  static readonly get = once(() => new CloudAttachesService());

  private readonly logger = AppLogger.scope({ tracer: { issueKey: 'cloud-attaches' } });
  private readonly cloud = CloudStorageClient.get();
  /**
   * Keyed by _fileKey. An entry lives from the start of an upload until it ends or is cancelled,
   * whichever comes first.
   */
  private readonly UPLOAD_CONTROLLERS = new Map<string, AbortController>();
  /** What is known of the user's acceptance of the terms of use. */
  private LA = { loaded: false, accepted: false };

  /**
   * The same name in two folders gives two keys: "a.pdf" becomes "a.pdf/Календарь" by default and
   * "a.pdf/Other" for the folder "Other". The default matches that of uploadAttach, so a
   * cancellation without a folder finds an upload without one.
   */
  private _fileKey(filename: string, dirname = CLOUD_ATTACHES_FOLDER): string {
    return `${filename}/${dirname}`;
  }

  /**
   * Asks the cloud until it has one answer and then serves that from LA. A remembered refusal
   * stays until acceptLicenseAgreement replaces it; nothing here asks again.
   */
  private async _checkLicenseAgreement(): Promise<Outcome<boolean>> {
    if (DISABLE_CLOUD_LA) this.LA = { loaded: true, accepted: true };
    if (this.LA.loaded) return okResult(this.LA.accepted);
    try {
      const { agreed_la: accepted } = await this.cloud.getUserInfo();
      this.LA = { loaded: true, accepted };
      return okResult(accepted);
    } catch (cause) {
      const { status } = readRefusal(cause);
      // The user has no cloud yet: the next attempt offers the terms.
      const noAuth = status === 403 || status === 404;
      // Only loaded changes, and accepted keeps its initial false. So after a 404 this call fails
      // with LA_REQUEST, while the next one returns ok with false and checkCanUploadFiles answers
      // LA_NOT_ACCEPTED. After a 500 loaded stays false, and the next call asks the cloud again.
      if (noAuth) this.LA.loaded = true;
      return this.fail('error', '_checkLicenseAgreement', 'Failed to check cloud LA', {
        kind: LA_REQUEST,
        cause,
        detail: { noAuth },
      });
    }
  }

  acceptLicenseAgreement(): Promise<Outcome> {
    return this.attempt('acceptLicenseAgreement', 'Failed to accept LA', async () => {
      await this.cloud.acceptUserLicense();
      // Set only once the cloud has confirmed. If the request fails, LA keeps its old value and
      // uploads are still held back.
      this.LA = { loaded: true, accepted: true };
    });
  }

  async uploadAttach({
    file,
    dirname = CLOUD_ATTACHES_FOLDER,
    onUploadProgress,
  }: { file: File } & InFolder & Pick<AxiosRequestConfig, 'onUploadProgress'>): Promise<
    Outcome<{ uploaded: { name: string }; weblink: Weblink }>
  > {
    // Refused before any request is made. The separate kind lets getAttachErrorType recognise the
    // case, as there is no answer from the cloud to read.
    if (file.size === 0) {
      return this.fail('warn', 'uploadAttach', 'Reject empty file upload', {
        kind: EMPTY_FILE,
      });
    }
    const key = this._fileKey(file.name, dirname);
    const controller = new AbortController();
    // Built from the local file name, since the name the cloud will give is not known yet. A
    // second upload with the same name and folder takes the key over, and a cancellation then
    // reaches the newer one.
    this.UPLOAD_CONTROLLERS.set(key, controller);
    try {
      const uploaded = await this.cloud.createFile({
        file,
        dirname,
        config: { onUploadProgress },
        controller,
      });
      // The link is made for the name the cloud returned, which may differ from file.name. This
      // request gets no controller, so a cancellation during it shows only in the signal, which is
      // read right after.
      const weblink = await this.cloud.createWeblink({ filename: uploaded.name, dirname });
      // Cancelled too late to stop it: the file would stay behind a public link that nobody knows of.
      if (controller.signal.aborted) await this.deleteAttaches({ filenames: [uploaded.name], dirname });
      return okResult({ uploaded, weblink });
    } catch (cause) {
      return this.fail('error', 'uploadAttach', 'Failed to upload file', {
        kind: API,
        cause,
      });
    } finally {
      // After a cancellation the name may belong to a new upload already.
      if (this.UPLOAD_CONTROLLERS.get(key) === controller) this.UPLOAD_CONTROLLERS.delete(key);
    }
  }

  /**
   * Takes the local name the upload was started with, not the one the cloud gave. The key is freed
   * at once, so the same name can be uploaded again before the aborted request has settled. For an
   * unknown or finished upload nothing happens.
   */
  cancelUploadAttach({ filename, dirname }: { filename: string } & InFolder): void {
    const key = this._fileKey(filename, dirname);
    this.UPLOAD_CONTROLLERS.get(key)?.abort();
    this.UPLOAD_CONTROLLERS.delete(key);
  }

  ensureDirectory({ dirname = CLOUD_ATTACHES_FOLDER }: InFolder = {}): Promise<Outcome> {
    const create = async () => {
      // The folder is made only when nothing of type 'd' stands under its name. If the check
      // itself fails with anything but "not found", it throws and no folder is created.
      if (!(await this.cloud.getIsExists({ path: [dirname], type: 'd' })))
        await this.cloud.createDirectory({ dirname });
    };
    // The kind of its own keeps a folder failure apart from the API failures of the other
    // requests.
    return this.attempt(
      'ensureDirectory',
      `Failed to ensure directory "${dirname}" existance`,
      create,
      ENSURE_DIR,
    );
  }

  /**
   * The terms come before the folder, so nothing is created in the cloud of a user who has not
   * accepted them. The error kind tells callers what went wrong: LA_REQUEST when asking failed,
   * LA_NOT_ACCEPTED when the terms are open, ENSURE_DIR when the folder could not be had.
   */
  async checkCanUploadFiles(folder: InFolder = {}): Promise<Outcome> {
    const terms = await this._checkLicenseAgreement();
    if (!terms.ok) {
      this.logger.warn('[CloudAttachesService#checkCanUploadFiles] Failed to upload files', {
        error: terms.error,
      });
      return terms;
    }
    if (!terms.data) {
      return this.fail('info', 'checkCanUploadFiles', 'LA not accepted', {
        kind: LA_NOT_ACCEPTED,
      });
    }
    return this.ensureDirectory(folder);
  }

  /** An upload under this name goes on: it is another file's, which the cloud will call otherwise. */
  deleteAttach({
    filename,
    dirname = CLOUD_ATTACHES_FOLDER,
  }: { filename: string } & InFolder): Promise<Outcome> {
    return this.attempt('deleteAttach', 'Failed to delete file', () =>
      this.cloud.deletePath({ path: filename, basePath: dirname }),
    );
  }

  /** A file that could not be deleted is logged and stays. */
  async deleteAttaches({
    filenames,
    dirname = CLOUD_ATTACHES_FOLDER,
  }: { filenames: readonly string[] } & InFolder): Promise<Outcome> {
    // The deletions are settled one by one, so a failed file does not keep the others from being
    // deleted.
    for (const outcome of await this.cloud.deletePaths({ paths: filenames, basePath: dirname })) {
      if (outcome.status === 'rejected') {
        this.logger.error('[CloudAttachesService#deleteAttaches] Failed to delete files', {
          error: outcome.reason,
        });
      }
    }
    // Ok even if some deletions were refused; the result does not tell callers which files are
    // left.
    return okResult(null);
  }

  async downloadAttach(attach: AttachPayload): Promise<Outcome> {
    const { shareID } = attach;
    if (!shareID) return this.fail('warn', 'downloadAttach', 'Failed to download attach. Empty shareID');
    if (OFFLINE_ATTACHES) {
      const offline = OfflineAttachesService.get();
      offline.sendAnalyticsExportCloudAttachClick({ attach, source });
      // Asked before the export, which changes the answer; but only the statistics wait for it.
      const whereFrom = offline.getAnalyticsExportSourceForCloudAttach(attach);
      const result = await offline.exportCloudAttach(attach);
      // Not awaited, so a slow answer about the source does not delay the result for the user.
      void whereFrom.then((exportSource) =>
        offline.sendAnalyticsExportCloudAttachResult({ attach, source, exportSource, result }),
      );
      return this.passOn(result, 'downloadAttach', 'Failed to export attach');
    }
    try {
      const url = await this.cloud.getDownloadFileUrl({ shareID });
      // An empty address comes back without an exception when the cloud's answer names no
      // redirect, so it needs a check of its own.
      if (!url) return this.fail('warn', 'downloadAttach', 'Failed to download file. Empty downloadUrl');
      downloadFileByUrl(url);
      return okResult(null);
    } catch (cause) {
      return this.fail('error', 'downloadAttach', 'Failed to download file', {
        kind: API,
        cause,
      });
    }
  }

  async downloadAttachesZip({
    attaches,
    archiveName,
  }: {
    attaches: readonly AttachPayload[];
    archiveName?: string;
  }): Promise<Outcome> {
    const [first] = attaches;
    // A single file is exported as it is, without an archive. Two or more files, or one with
    // OFFLINE_ATTACHES off, go to the zip request below.
    if (OFFLINE_ATTACHES && first && attaches.length === 1) {
      const result = await OfflineAttachesService.get().exportCloudAttach(first);
      return this.passOn(result, 'downloadAttachesZip', 'Failed to export attach');
    }
    return this.attempt('downloadAttachesZip', 'Failed to download attaches archive', async () => {
      // Files without a share ID are left out: the IDs "x", null and "y" give ["x", "y"].
      const weblinks = attaches.flatMap(({ shareID }) => shareID || []);
      // An empty name falls back to the default too, which ?? would not do. The default is
      // formatted at the time of the call.
      const name = archiveName || formatMessage(DEFAULT_ARCHIVE_NAME);
      downloadFileByUrl(await this.cloud.getDownloadZipUrl({ weblinks, archiveName: name }));
    });
  }

  /**
   * Ok does not yet mean opened: openLink may answer 'unsafe', which is passed on as the data of
   * an ok result. Callers have to compare the data as well.
   */
  async openAttach(attach: AttachPayload): Promise<Outcome<'opened' | 'unsafe'>> {
    const offline = OfflineAttachesService.get();
    offline.sendAnalyticsOpenCloudAttachClick({ attach, source });
    if (OFFLINE_ATTACHES && networkStatus.isOffline()) {
      const result = await offline.openCloudAttach(attach);
      offline.sendAnalyticsOpenCloudAttachResult({ attach, source, openSource: 'cache', result });
      const outcome = this.passOn(result, 'openAttach', 'Failed to open offline attach');
      // passOn reports success with null, so the value promised to callers is put in here.
      return outcome.ok ? okResult('opened') : outcome;
    }
    // Saving for later offline use runs alongside; opening neither waits for it nor depends on it.
    if (OFFLINE_ATTACHES) void offline.scheduleSaveAttachesOnManualAction([attach], 'open-attach');
    const url = getAttachFileUrl(attach);
    const result = url
      ? okResult(openLink(url))
      : this.fail('warn', 'openAttach', 'Failed to construct public url');
    offline.sendAnalyticsOpenCloudAttachResult({ attach, source, openSource: 'disk', result });
    return result;
  }

  /** The pictures' server wants a cookie of its own, which is fetched when the first of them is refused. */
  async ensureThumbsCanLoad(
    target: { thumbUrl: string | undefined } | { attach: AttachPayload },
  ): Promise<Result<null>> {
    const url = 'thumbUrl' in target ? target.thumbUrl : getAttachThumbUrl(target.attach);
    if (!url) return this.fail('error', 'ensureThumbsCanLoad', 'failed to construct thumb url');
    // A picture that loads proves that the cookie is there already, which saves asking for it.
    if (await canLoadImage(url)) return okResult(null);
    // No cookie can be had either, and its many attempts would keep the tiles waiting.
    if (networkStatus.isOffline()) {
      return this.fail('info', 'ensureThumbsCanLoad', 'no network for thumbs');
    }
    // The picture is not tried again after this: ok here means that the cookie was obtained. A
    // failure is returned as it came, without a log entry from this class.
    const cookie = await SdcService.get().getSdc(new URL(CLOUD_THUMB_URL).origin, CLOUD_SDC_TIMEOUT);
    return cookie.ok ? okResult(null) : cookie;
  }

  /**
   * Runs act inside the try, so both a direct throw and a rejection become a logged error result.
   * The default kind is the one getFailedRequest looks for, which lets the toasts read the cloud's
   * answer from the cause.
   */
  private async attempt(
    method: string,
    failure: string,
    act: () => Promise<void>,
    kind: string = API,
  ): Promise<Outcome> {
    try {
      await act();
      return okResult(null);
    } catch (cause) {
      return this.fail('error', method, failure, { kind, cause });
    }
  }

  /**
   * Logs and returns but does not throw, so callers have to return its result to stop. A failed
   * deletion reads "[CloudAttachesService#deleteAttach] Failed to delete file".
   */
  private fail(
    level: 'error' | 'warn' | 'info',
    method: string,
    failure: string,
    options?: CoreErrorOptions,
  ): ErrorResult<CoreError> {
    const text = `[CloudAttachesService#${method}] ${failure}`;
    const error = new CoreError(text, options);
    this.logger[level](text, { error });
    return errorResult(error);
  }

  /** What the native app has answered. */
  private passOn({ ok, error }: Result<unknown>, method: string, failure: string): Outcome {
    if (ok) return okResult(null);
    // Made before the choice below because fail also writes the log, which is wanted in both
    // cases.
    const wrapped = this.fail('error', method, failure, { cause: error });
    // A CoreError goes on unwrapped, so callers see its own kind and cause; anything else arrives
    // as the cause of the wrapper.
    return CoreError.is(error) ? errorResult(error) : wrapped;
  }
}
