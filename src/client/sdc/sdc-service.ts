/*
 * Asks the sign-in host by JSONP for a cookie on behalf of an origin, and tries again when that
 * fails. getSdc shares a running request among callers, _fetchSdc runs the attempts with a growing
 * count and pauses between them, and askOnce makes a single attempt. Failures are logged and
 * counted on the way, and the last one is returned as an error result.
 */
import { once } from 'es-toolkit';
import { getOrigin } from '@/client/user';
import {
  AUTH_URL,
  SDC_MAX_RETRY,
  SDC_RETRY_BASE_TIMEOUT,
  SDC_RETRY_MAX_TIMEOUT,
  SDC_TIMEOUT,
} from '@/config/constants';
import { getJitteredBackoff, sleep } from '@/foundation/async';
import { CoreError, errorResult, okResult, type Result } from '@/foundation/errors';
import { getOrCreate } from '@/foundation/functions';
import { loadJsonp } from '@/foundation/request';
import { locationService } from '@/navigation';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';

type SdcResult = Result<unknown, CoreError>;

/** Gets the sign-in cookie for a service on another origin. */
export class SdcService {
  static readonly get = once(() => new SdcService());
  private readonly logger = AppLogger.scope({ tracer: { issueKey: 'sdc' } });
  /**
   * Requests still running, by origin. An entry lives until its request settles, so this is no
   * cache of answers.
   */
  private readonly pending = new Map<string, Promise<SdcResult>>();

  /** Never rejects. Who asks for an origin while it is asked for already gets the same answer. */
  getSdc(origin: string = locationService.origin, timeoutMs = SDC_TIMEOUT): Promise<SdcResult> {
    // A caller who joins a running request also gets its timeout; the one passed in is then not
    // used. Removing the entry at the end, after success or failure, lets the next call ask
    // afresh.
    return getOrCreate(this.pending, origin, () =>
      this._fetchSdc(origin, timeoutMs).finally(() => this.pending.delete(origin)),
    );
  }

  private async _fetchSdc(origin: string, timeout: number): Promise<SdcResult> {
    // The loop has no condition of its own: it ends by one of the two returns, on success or at
    // the last permitted attempt.
    for (let retry = 1; ; retry += 1) {
      const detail = { origin, retry, timeout };
      try {
        return okResult(await this.askOnce(detail));
      } catch (failure) {
        const error = toSdcError(failure, { retry, origin });
        // Counting starts at 1, so a limit of 5 means five attempts in all, with waits after the
        // first four and none after the fifth.
        if (retry >= SDC_MAX_RETRY) {
          this.logger.error('[SdcService#_fetchSdc] fetch sdc failed', { error });
          getVexor().send('sdc-retry-fail', { rlog: 'sdc_error', rlog_message: { error, origin } });
          return errorResult(error);
        }
        // The wait depends on the number of the attempt and has a random part, so that many pages
        // failing together do not all come back at once.
        const delay = getJitteredBackoff(retry, SDC_RETRY_MAX_TIMEOUT, SDC_RETRY_BASE_TIMEOUT);
        this.logger.warn('[SdcService#_fetchSdc] fetch sdc attempt failed - retry', {
          error,
          origin,
          retry,
          delay,
        });
        await sleep(delay);
      }
    }
  }

  private async askOnce(detail: { origin: string; retry: number; timeout: number }): Promise<unknown> {
    const { origin, retry, timeout } = detail;
    this.logger.info('[SdcService#_fetchSdc] fetch sdc attempt', detail);
    getVexor().send('sdc-retry', { i: `${origin}_${retry}` });
    const data = await loadJsonp(`${getOrigin(AUTH_URL)}/sdc?from=${encodeURIComponent(origin)}`, {
      param: 'JSONP_call',
      timeout,
      logger: this.logger,
    });
    this.logger.info('[SdcService#_fetchSdc] fetch sdc success', detail);
    return data;
  }
}

/**
 * A CoreError passes through as it is, without the retry and origin added; other failures are
 * wrapped, with the original kept as the cause.
 */
function toSdcError(cause: unknown, detail: { retry: number; origin: string }): CoreError {
  return CoreError.is(cause)
    ? cause
    : new CoreError('[SdcService#_fetchSdc] failed to get sdc', { cause, detail });
}
