import { tryOr } from '@/foundation/functions';
import { isObject } from '@/foundation/guards';
import type { VexorClient } from './global-vexor';
import { getPageGlobal } from './page-global';

export interface CoreKeeperApiOptions {
  error?: unknown;
  duration?: number;
  url?: string;
  category?: boolean;
  responseLength?: number;
  status?: number | string;
  apiStatus?: number | string;
  log5XX?: boolean;
}

/** The page's performance keeper, which an inline script makes, as far as the app calls it. */
export interface CoreKeeper {
  api: (subject: unknown, options?: CoreKeeperApiOptions) => void;
  appReady: (error?: unknown) => void;
  setVexor: (client: VexorClient) => void;
  setTimespentsConfig: (config?: { login?: string }) => void;
}

function isCoreKeeper(value: unknown): value is CoreKeeper {
  return isObject(value);
}

export function getCoreKeeper(): CoreKeeper | undefined {
  const keeper = getPageGlobal('coreKeeper');
  return isCoreKeeper(keeper) ? keeper : undefined;
}

/** Records one API call, which must not fail because its measurement does. */
export function coreKeeperAPI(subject: unknown, options?: CoreKeeperApiOptions): void {
  tryOr(() => getCoreKeeper()?.api(subject, options), undefined);
}

/** Reports the app as ready, or as failed with the error. */
export function coreKeeperAppReady(error?: unknown): void {
  tryOr(() => getCoreKeeper()?.appReady(error), undefined);
}
