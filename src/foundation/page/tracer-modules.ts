import { isFunction, isObject } from '@/foundation/guards';
import { getPageGlobal } from './page-global';

/** As much of the tracer as callers reach without importing it. */
export interface TracerModules {
  error?: {
    error?: (error: unknown, options?: { issueKey?: string; keys?: Record<string, unknown> }) => void;
  };
  log?: { log?: (text: string) => void };
  [name: string]: unknown;
}

/** Empty while no tracer has started. */
export function getTracerModules(...args: unknown[]): TracerModules {
  const getModules = getPageGlobal('__korvalo_core_parvo_get_tracer_modules__');
  const modules = isFunction(getModules) ? getModules(...args) : undefined;
  return isObject(modules) ? modules : {};
}
