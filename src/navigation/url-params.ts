import { AgendaView, AppSource, MobilePlatform, ThemeAppearance, TouchViewMode } from '@/config';
import { pickEnumValue } from './pick-enum-value';

/** A link in an invitation's letter carries the answer in it. */
export const REACT_STATUS_URL_PARAM = 'reactStatus';

export type RawUrlParams = Readonly<Record<string, unknown>>;

export interface UrlParams {
  [name: string]: unknown;
  skip_tutorial: boolean;
  theme?: ThemeAppearance;
  source?: AppSource;
  sourceModule?: AgendaView;
  mp?: MobilePlatform;
  view?: TouchViewMode;
}

/** Keeps the app's own parameters only where they have one of their values; others stay as they are. */
export function normalizeUrlParams(params: RawUrlParams): UrlParams {
  return {
    ...params,
    skip_tutorial: ['true', '1'].includes(String(params.skip_tutorial)),
    theme: pickEnumValue(ThemeAppearance, params.theme),
    source: pickEnumValue(AppSource, params.source),
    sourceModule: pickEnumValue(AgendaView, params.sourceModule),
    mp: pickEnumValue(MobilePlatform, params.mp),
    view: pickEnumValue(TouchViewMode, params.view),
  };
}
