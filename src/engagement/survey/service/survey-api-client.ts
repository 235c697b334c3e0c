import { isObject } from '@/foundation/guards';
import { getCoreKeeper } from '@/foundation/page';
import { addQuery, type QueryParams } from './add-query';
import { keeperFetchResponse } from './keeper-fetch-response';

interface Call {
  path: string;
  /** The field by which two requests count as the same one. */
  abortKey?: string;
  /** Aborts the same request if that is still on its way. */
  cancellable?: boolean;
}

interface RequestSettings extends Pick<RequestInit, 'headers'> {
  method: 'GET' | 'POST';
  body?: string;
  requestSalt?: string;
  cancellable?: boolean;
}

function getSalt(
  fields: Readonly<Record<string, unknown>>,
  abortKey: string | undefined,
): string | undefined {
  return abortKey === undefined ? undefined : JSON.stringify(fields[abortKey]);
}

/** The failure is the envelope itself: its body says what was wrong. */
function unwrap(envelope: unknown): unknown {
  return isObject(envelope) && envelope.status === 200 ? envelope.body : Promise.reject(envelope);
}

/** Requests to the survey service, whose answers come in an envelope with a status of its own. */
export class SurveyApiClient {
  private readonly requests = new Map<string, Promise<unknown>>();
  private readonly abortControllers = new Map<string, AbortController>();

  constructor(private readonly baseUrl = '/api/v1') {}

  get({ path, params = {}, abortKey, cancellable }: Call & { params?: QueryParams }): Promise<unknown> {
    const url = addQuery(this.getRequestUrl(path), params);
    return this.request(url, { method: 'GET', requestSalt: getSalt(params, abortKey), cancellable });
  }

  post({ path, data, abortKey, cancellable }: Call & { data: Record<string, unknown> }): Promise<unknown> {
    return this.request(this.getRequestUrl(path), {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify(data),
      requestSalt: getSalt(data, abortKey),
      cancellable,
    });
  }

  request(url: string, { requestSalt, cancellable, ...settings }: RequestSettings): Promise<unknown> {
    const key = [settings.method, url, requestSalt ?? settings.body ?? ''].join(':');
    const earlier = this.abortControllers.get(key);
    const controller = new AbortController();
    const { signal } = controller;
    const result = this.fetch(url, { ...settings, signal }).then(unwrap, (error: unknown) =>
      signal.aborted ? this.requests.get(key) : Promise.reject(error),
    );
    this.requests.set(key, result);
    this.abortControllers.set(key, controller);
    // Only now: the earlier caller must find this result to take it over.
    if (cancellable) earlier?.abort();
    return result;
  }

  async fetch(url: string, settings: RequestInit): Promise<unknown> {
    if (getCoreKeeper()) return keeperFetchResponse(fetch(url, settings), 'json');
    const response = await fetch(url, settings);
    return response.ok ? response.json() : Promise.reject(response.status);
  }

  getRequestUrl(path: string): string {
    return this.baseUrl ? `${this.baseUrl.replace(/\/+$/, '')}/${path.replace(/^\/+/, '')}` : path;
  }
}
