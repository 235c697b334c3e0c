/*
 * Gives actions the access token and renews it when it is missing or refused. `withToken` leads
 * cloud files through `process`, which first has `setupToken` fetch a token if needed and then
 * runs the action; a call without cloud files skips that. Status events enter by
 * `handleTokenExpired`, which has the token renewed and the refused files sent again. Both ways
 * share one refresh at a time, one count of generations and one backoff.
 */
import { pageConsole } from '@/foundation/page';
import { type AttachesLogger, type AttachesOutcome, failWith, isTokenExpiredError } from './attaches-outcome';
import { getAttachmentIdString, isCloudFile } from './attachment-id';
import {
  type BackoffOptions,
  createExponentialBackoff,
  type ExponentialBackoff,
} from './exponential-backoff';
import type { FileStatus, OfflineFileRecord, StatusEvent } from './file-status';

const INVALID_TOKEN = 'invalid';

interface CloudTokenProviderInit {
  deps: { getToken: () => Promise<string>; refreshToken?: () => Promise<string>; isOnline: () => boolean };
  logger?: AttachesLogger;
  backoff?: Partial<BackoffOptions>;
}

type TokenAction = (accessToken: string) => Promise<AttachesOutcome>;

interface ProcessOptions {
  /** For what a person is waiting for. */
  skipBackoffDelay?: boolean;
  retryOnTokenExpired?: boolean;
}

function isExpired(file: FileStatus): file is FileStatus & { intent: OfflineFileRecord } {
  return (
    file.status === 'not_cached' &&
    file.reason === 'token_expired' &&
    isCloudFile(file) &&
    Boolean(file.intent)
  );
}

/** Keeps the token with which the native app downloads from the cloud, and slows down when none will do. */
export class CloudTokenProvider {
  accessToken = '';
  /**
   * Goes up by one with each token fetched. The token counts as valid while this is not below
   * `minValidGeneration`, so a token is given up by raising that bound, without erasing it.
   */
  private tokenGeneration = 0;
  private minValidGeneration = 0;
  private tokenRefreshPromise: Promise<void> | undefined;
  /** Files that are being asked for again. */
  private readonly revalidatingIds = new Set<string>();
  private isStuckInvalid = false;
  private readonly deps: CloudTokenProviderInit['deps'];
  private readonly logger: AttachesLogger;
  private readonly backoff: ExponentialBackoff;

  constructor({ deps, logger = pageConsole, backoff = {} }: CloudTokenProviderInit) {
    // With these defaults the first failure already brings a pause of one second and the fifth one
    // of 16 seconds; after that the hard limit holds for five minutes.
    const { threshold = 1, baseMs = 1000, maxMs = 60_000, hardLimit = 5, hardLimitTtlMs = 300_000 } = backoff;
    this.deps = deps;
    this.logger = logger;
    this.backoff = createExponentialBackoff({ threshold, baseMs, maxMs, hardLimit, hardLimitTtlMs, logger });
  }

  withToken(
    files: OfflineFileRecord | readonly OfflineFileRecord[],
    action: TokenAction,
    options?: ProcessOptions,
  ) {
    const needsToken = [files].flat().some(isCloudFile);
    return needsToken ? this.process(action, options) : this.safeExecuteAction(action, 'withToken');
  }

  async process(action: TokenAction, options: ProcessOptions = {}): Promise<AttachesOutcome> {
    await this.setupToken(options);
    return options.retryOnTokenExpired
      ? this.retryOnTokenExpired(action)
      : this.safeExecuteAction(action, 'process');
  }

  /** Never fails: without a new token the action runs with the old one, and its answer decides. */
  async setupToken({ skipBackoffDelay = false }: ProcessOptions = {}): Promise<void> {
    const isValid = this.accessToken !== '' && this.tokenGeneration >= this.minValidGeneration;
    if (isValid || !this.deps.isOnline()) return;
    // Callers that come during a refresh wait for the same promise, so one fetch serves them all.
    // It is cleared when it settles, so that the next invalid token can start another.
    this.tokenRefreshPromise ??= this.ensureRefresh(skipBackoffDelay).finally(() => {
      this.tokenRefreshPromise = undefined;
    });
    // It may be the background's, which takes its time.
    if (skipBackoffDelay) this.backoff.endPause();
    await this.tokenRefreshPromise;
  }

  invalidateToken(generation = this.tokenGeneration): void {
    // At generation 3 the bound becomes 4, and further calls leave it there until a new token
    // arrives; `max` keeps it from going back for an older generation.
    this.minValidGeneration = Math.max(this.minValidGeneration, generation + 1);
  }

  /** Asks again for the downloads that were refused for their token. */
  async handleTokenExpired(
    { files = [] }: StatusEvent,
    resend: (files: OfflineFileRecord[], accessToken: string) => Promise<AttachesOutcome>,
  ): Promise<AttachesOutcome> {
    const { backoff, logger, revalidatingIds } = this;
    // A cloud file that has arrived counts as success, so the backoff starts afresh before the
    // hard limit is checked below.
    if (files.some((file) => file.status === 'cached' && isCloudFile(file))) backoff.reset();
    if (!this.deps.isOnline()) return failWith({ code: 'network', reason: 'offline' });
    const expired = files
      .filter(isExpired)
      .filter(({ id }) => !revalidatingIds.has(getAttachmentIdString(id)));
    if (expired.length === 0) return { ok: true };
    logger.warn('CloudTokenProvider: token_expired received', { expiredCount: expired.length });
    if (backoff.isHardLimitActive()) return failWith({ code: 'hard_limit', reason: 'hardLimitActive' });

    backoff.recordFailure();
    const ids = expired.map(({ id }) => getAttachmentIdString(id));
    // Marked until the resend is over; a second event about the same file meanwhile is filtered
    // out above.
    for (const id of ids) revalidatingIds.add(id);
    // A refresh under way already brings the next generation.
    if (!this.tokenRefreshPromise) this.invalidateToken();
    const intents = expired.map(({ intent }) => intent);
    const outcome = await this.process((accessToken) => resend(intents, accessToken));
    if (!outcome.ok) {
      logger.error('CloudTokenProvider: resendAction failed', {
        method: 'handleTokenExpired',
        error: outcome.error,
      });
    }
    // `process` turns a throwing action into an outcome, so the ids are freed after a failed
    // resend too.
    for (const id of ids) revalidatingIds.delete(id);
    return outcome;
  }

  debugSetAccessToken(token: string): void {
    this.accessToken = token;
  }

  debugStuckInvalid(): void {
    // Refreshes still run and count while this is set, but each leaves the invalid token in place.
    this.isStuckInvalid = true;
    this.accessToken = INVALID_TOKEN;
  }

  debugResetStuckInvalid(): void {
    this.isStuckInvalid = false;
  }

  private async ensureRefresh(skipBackoffDelay: boolean): Promise<void> {
    const { backoff, deps, logger } = this;
    backoff.recordTokenFetchAttempt();
    if (!skipBackoffDelay && backoff.isActive()) await backoff.getDelay();
    try {
      // Refreshing needs an old token; the first one comes from `getToken`, as do later ones when
      // `refreshToken` is not given.
      const token = await (this.accessToken && deps.refreshToken ? deps.refreshToken() : deps.getToken());
      this.accessToken = this.isStuckInvalid ? INVALID_TOKEN : token;
      this.tokenGeneration += 1;
      logger.info('CloudTokenProvider: token refreshed', { generation: this.tokenGeneration });
    } catch (error) {
      logger.error('CloudTokenProvider: getToken failed', { method: 'ensureRefresh', error });
      // The old token stays in `accessToken` for the waiting action, but below the bound, so the
      // next `setupToken` tries again.
      this.invalidateToken();
    }
  }

  private async retryOnTokenExpired(action: TokenAction): Promise<AttachesOutcome> {
    const attempt = async () => {
      const outcome = await this.safeExecuteAction(action, 'retryOnTokenExpired');
      if (outcome.ok) this.backoff.reset();
      return outcome;
    };
    const first = await attempt();
    if (first.ok || !isTokenExpiredError(first.error)) return first;
    this.logger.warn('CloudTokenProvider: token_expired in response');
    this.invalidateToken();
    await this.setupToken({ skipBackoffDelay: true });

    const second = await attempt();
    if (second.ok || !isTokenExpiredError(second.error)) return second;
    this.logger.warn('CloudTokenProvider: token_expired persists after retry, converting to auth');
    this.invalidateToken();
    this.backoff.recordFailure();
    // A second refusal ends the attempts: the code changes to 'auth', while reason and cause stay.
    return failWith({ ...second.error, code: 'auth' });
  }

  private async safeExecuteAction(action: TokenAction, method: string): Promise<AttachesOutcome> {
    try {
      return await action(this.accessToken);
    } catch (error) {
      this.logger.error('CloudTokenProvider: action failed', { method, error });
      return failWith({ code: 'provider_error', cause: error });
    }
  }
}
