/*
 * Turns one finished API call into a `pk-api` timer group whose children are named by address and
 * outcome. `readCall` first brings the different subjects (a bare status, an XHR, a client's
 * answer, a fetched response) to one `ApiCall`. From that the measures are added, and server
 * errors are logged on request. Faults in parsing or in building the log entry are dispatched as
 * errors of their own, so that the measuring goes on.
 */
import { isNumber, isObject, isString } from '@/foundation/guards';
import { cleanText } from '@/foundation/log-cleaners';
import { type CoreKeeperApiOptions, coreLoggerDispatchError } from '@/foundation/page';
import { Tag } from '../../errors/tag';
import type { TimerTree } from '../timers/timer-tree';
import { type ApiRequest, getApiRequest } from './api-request';
import { compactUrl } from './compact-url';
import type { StatusParser } from './status-parsers';

export interface ApiSettings {
  parseStatus: StatusParser;
}

interface ApiCall {
  duration: number;
  url: string;
  status: unknown;
  /** Given inside of the answer. */
  apiStatus: unknown;
  readyState: number;
  length: number;
  request?: ApiRequest;
}

/**
 * Indexed by the XHR's `readyState`; 4 is missing as a finished request gets no such measure.
 */
const readyStates = ['unset', 'open', 'headers', 'loading'];
const doneState = 4;
const slowMs = 3000;
const reportedHeaders = [
  'content-type',
  'date',
  'x-host',
  'x-request-id',
  'x-korvalo-json-status',
  'x-korvalo-request-id',
];

/**
 * A status such as "unk" becomes NaN and counts as no server error.
 */
function isServerError(status: unknown): boolean {
  return Number(status) >= 500;
}

/** By kilobytes: "5" is up to five. */
function getSizeClass(bytes: number): string {
  if (bytes < 0) return 'zero';
  // 3000 bytes are more than 1024 and at most 5120, so "5"; 600,000 exceed 500 KB and give "max".
  return String([1, 5, 10, 25, 50, 100, 200, 500].find((size) => bytes <= size * 1024) ?? 'max');
}

function getSlowness(ms: number): string {
  const seconds = [5, 10, 30].find((limit) => ms <= limit * 1000);
  if (seconds) return `${seconds}s`;
  // Whole minutes, rounded up: 95,000 ms gives "2m" and 300,000 ms "5m"; anything longer is "max".
  return ms <= 300_000 ? `${Math.ceil(ms / 60_000)}m` : 'max';
}

function readCall(subject: unknown, options: CoreKeeperApiOptions, parseStatus: StatusParser): ApiCall {
  const { duration, url = '', responseLength = 0 } = options;
  // A caller without an answer may give its bare status.
  const bareStatus = isObject(subject) ? undefined : subject;
  // A bare status wins over the one in the options. `??` keeps a 0 here, unlike the `||` used for
  // requests below.
  const status = bareStatus ?? options.status ?? 'unk';
  // A duration of 0 becomes 1, since the radar add-on drops timers of zero length.
  const call: ApiCall = {
    duration: duration || 1,
    url,
    readyState: 0,
    length: responseLength,
    status,
    apiStatus: options.apiStatus ?? status,
  };
  if (!isObject(subject)) return call;
  if (isNumber(subject.duration)) call.duration = subject.duration || call.duration;
  if (subject.status) {
    call.status = subject.status;
    call.apiStatus = subject.status;
  }
  // A fetched response has `ok` but no `readyState`; without this it would be measured as "unset".
  if ('ok' in subject) call.readyState = doneState;
  const request = getApiRequest(subject);
  if (request) {
    call.request = request;
    // The request's own status wins, but the 0 of a lost connection leaves the earlier value in
    // place.
    call.status = request.status || call.status;
    call.readyState = request.readyState || call.readyState;
    // Replaces the length from the options. The text is counted in characters; the header helps
    // only when the text is empty.
    call.length = request.text.length || Number(request.getHeader('content-length')) || 0;
    // The first address found stays: the caller's, then the request's, then the subject's.
    call.url ||= request.url;
  }
  if (isString(subject.url)) call.url ||= subject.url;
  try {
    // A status found inside the answer wins; null or undefined keeps the one known so far.
    call.apiStatus = parseStatus(subject) ?? call.apiStatus;
  } catch (error) {
    const { status, apiStatus } = call;
    // Never the subject itself: it carries the request with its headers.
    coreLoggerDispatchError(error, { url: call.url, status, apiStatus }, { category: 'api', tag: Tag.Core });
  }
  return call;
}

function reportServerError({ request, url, status, apiStatus }: ApiCall): void {
  // Made before the `try`, so that a failure while filling it in can still be dispatched with this
  // error as its detail.
  const error = Object.assign(new Error(), { source: url, stack: '' });
  try {
    const http = request ? `[HTTP] ${request.status} ${request.statusText}` : 'No XHR';
    // When HTTP succeeded, the status from the answer leads, as in "[API] 500 ([HTTP] 200 OK)".
    error.message = isServerError(status) ? http : `[API] ${apiStatus} (${http})`;
    const headers = reportedHeaders.map((name) => [name, request?.getHeader(name)]);
    const detail = {
      sender: 'api',
      url,
      status,
      apiStatus,
      headers: request && Object.fromEntries(headers),
      response: request?.text.slice(0, 140) ?? '',
    };
    coreLoggerDispatchError(error, detail, { tag: Tag.API, category: '5XX', silent: true, log: true });
  } catch (failure) {
    coreLoggerDispatchError(failure, error, { category: 'api', tag: Tag.Core });
  }
}

function getErrorName(error: unknown): string {
  return isObject(error) && isString(error.name) && error.name ? error.name : cleanText(String(error));
}

/** Records each call of an API as measures of one radar. */
export function createApiMetrics(system: TimerTree, settings: ApiSettings) {
  return (subject: unknown, options: CoreKeeperApiOptions = {}): void => {
    const call = readCall(subject, options, settings.parseStatus);
    const { duration, url, status, apiStatus, readyState, length } = call;
    const isFailed = isServerError(status) || isServerError(apiStatus);
    // A bare status is not logged, even at 500; it still counts as failed in the measures.
    if (options.log5XX && isFailed && isObject(subject)) reportServerError(call);

    const group = system.group('pk-api', 0, true);
    const key = `x-${options.category === false ? 'unk' : compactUrl(url)}`;
    const add = (measure: string, value = duration) => group.add(measure, 0, value);
    add(`${key}-hit`);
    if (readyState !== doneState) add(`${key}-r_${readyStates[readyState] ?? 'unk'}`);
    // The one measure whose value is the size instead of the duration.
    if (length) add(`${key}-l_${getSizeClass(length)}`, length);
    add(`${key}-h_${status}`);
    if (isServerError(status)) add('status-h_5xx');
    // The inner status counts only when HTTP succeeded; otherwise it would mostly repeat the HTTP
    // failure.
    if (Number(status) >= 200 && Number(status) <= 299) {
      add(`${key}-a_${apiStatus}`);
      if (isServerError(apiStatus)) add('status-a_5xx');
    }
    if (duration > slowMs) add(`${key}-s_${getSlowness(duration)}`);
    if (options.error) add(`${key}-e_${getErrorName(options.error)}`);
    // Stopping comes last, as the add-ons read the children when the group ends. The address is
    // cleaned before it goes into the details of a failed call.
    group.stop(duration, {
      skipdwh: !isFailed,
      ...(isFailed && { dwh: { url: cleanText(url), status, apiStatus } }),
    });
  };
}
