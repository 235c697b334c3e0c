import { tryOr } from '@/foundation/functions';
import { hasKey, isFunction } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

export interface VexorParams {
  /** Log record to attach, and its content. */
  rlog?: string;
  rlog_message?: unknown;
  /** Fields for the data warehouse. */
  dwh?: Record<string, unknown>;
  skipdwh?: boolean;
  /** Named measures, or the name of one. */
  i?: Record<string, number> | string;
  v?: number;
  [name: string]: unknown;
}

/** The page's client of the statistics radar, which an inline script makes, as far as the app calls it. */
export interface VexorClient {
  send: (name: string | string[], params?: VexorParams, analytics?: boolean | string) => void;
  sendImmediately: (name: string | string[], params?: VexorParams, analytics?: boolean | string) => void;
}

const MODULE_NAMES = ['@korvalo/vexor', 'korvalo-vexor'];

function isVexorClient(value: unknown): value is VexorClient {
  return hasKey(value, 'send') && isFunction(value.send);
}

function loadFromPage(name: string): unknown {
  const load = getPageGlobal('require');
  // The page's loader throws for a module that nobody has defined yet.
  return isFunction(load) ? tryOr(() => load(name), null) : null;
}

/** Looks afresh at each call, so that a client which appears later is found. */
export function getGlobalVexorSync(): VexorClient | null {
  const vexor = getPageGlobal('vexor');
  if (isVexorClient(vexor)) return vexor;
  return MODULE_NAMES.map(loadFromPage).find(isVexorClient) ?? null;
}
