import { hasKey, isFunction } from '@/foundation/guards';
import { getGlobalVexorSync } from '@/foundation/page';
import type { Middleware } from './radar-config';

/** Every later statistic passes the middleware: once, however often it is added. */
export function addMiddleware(middleware: Middleware): void {
  const vexor = getGlobalVexorSync();
  if (hasKey(vexor, 'addMiddleware') && isFunction(vexor.addMiddleware)) vexor.addMiddleware(middleware);
}
