import type { AppSource } from '../app-environment/app-source';
import { getPageRecord } from './page-records';

/** The calendar's own part of the page configuration: the global `__CLND_CONFIG`. */
export interface ClndConfig {
  appSource?: AppSource;
  appTopkorvaloId?: string | null;
  vexorCfgOver?: { vexor?: Record<string, unknown>; vexorQueue?: Record<string, unknown> };
}

export function getClndConfig(): ClndConfig | undefined {
  return getPageRecord<ClndConfig>('__CLND_CONFIG');
}
