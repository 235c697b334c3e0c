import { Emitter } from '../models/events/emitter';
import { RequestQueue } from './request-queue';
import { createSetup } from './settings';
import type { Transport } from './transport';

/** As much of a request as its settings may look at. */
export interface RequestLike {
  url: string;
  responseText: string;
  getResponseHeader: (name: string) => string | null;
}

export interface RequestSettings {
  /** Retries that a request may make. */
  retries: number;
  batchUrl: string;
  /** Sends writes one after the other. */
  safeMode: boolean;
  /** Revision number of an answer. */
  parseRev?: (request: RequestLike, body: unknown) => number;
  /** Called when a Wi-Fi login page answered in place of the server. */
  locationReload: (request: RequestLike) => void;
  lossWiFiAuthDetect: (request: RequestLike, error: unknown) => boolean;
  /** Reports a text that is no JSON with the parser's error and the text itself. */
  returnInvalidJSON: boolean;
  beforeSend?: (request: RequestLike) => void;
}

const REFRESHING_PAGE = /<meta[^>]*refresh/i;

export const requestSettings: RequestSettings = {
  retries: 1,
  batchUrl: '/batch',
  safeMode: false,
  locationReload: () => window.location.reload(),
  lossWiFiAuthDetect: (request, error) =>
    error === 'parsererror' && REFRESHING_PAGE.test(request.responseText),
  returnInvalidJSON: false,
};

export const setup = createSetup(requestSettings);

/** Tells "start", "error", "losswifiauth" and "end" of every request. */
export const requestEvents = new Emitter();

/** Exchanges that run now, apart from the forced ones. */
export const activeTransports: Transport[] = [];

async function waitForSuccess({ outcome }: Transport): Promise<void> {
  const { error } = await outcome;
  if (error) throw error;
}

/** Starts when the requests that were sent past it are done, or one of them has failed. */
export const requestQueue = new RequestQueue(() => Promise.all(activeTransports.map(waitForSuccess)));

export const revisions = { maxRev: Number.NEGATIVE_INFINITY, lastRev: Number.NEGATIVE_INFINITY };
