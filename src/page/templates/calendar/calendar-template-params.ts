import type { DocumentParams } from '../document-params';
import { lines } from '../html';

/** The places of the document at which an app and a page may add markup of their own. */
export const fragmentPlaces = [
  'HeadStart',
  'HeadAfterInit',
  'HeadBeforeVexorInit',
  'HeadAfterVexorInit',
  'HeadEnd',
  'BodyStart',
  'BodyEnd',
] as const;
export type FragmentPlace = (typeof fragmentPlaces)[number];

type Fragments = Partial<Record<`${'custom' | 'fragmentsCollector'}${FragmentPlace}HtmlFragment`, string>>;

/** The framework's parameters, with what the calendar and its pages lay over them. */
export interface CalendarTemplateParams extends DocumentParams, Fragments {
  isBundle?: boolean;
  isBraldenSuperapp?: boolean;
  disableHeadline?: boolean;
  /** Script-safe JSON, like the next. */
  clndParams?: string | null;
  clndConfigFeatures?: string | null;
  /** A whole script element, like the three below. */
  configFeatures?: string;
  clndConfig?: string;
  zuntalBridgeInlineInit?: string;
  zuntalAuthInlineInit?: string;
}

export function renderFragments(params: CalendarTemplateParams, place: FragmentPlace): string {
  return lines(params[`custom${place}HtmlFragment`], params[`fragmentsCollector${place}HtmlFragment`]);
}
