import { PROMO_DOCUMENTS_URL } from '@/config/constants';
import { CoreError } from '@/foundation/errors';
import { hasKey, isPlainObject, isString } from '@/foundation/guards';
import type { Alignment } from '../models/element-geometry';
import type { Styles } from '../models/model-props';
import type { DivJson } from './card-types';

export type CardTheme = 'light' | 'dark';

export interface PromoDocument {
  json: DivJson;
  target?: unknown;
  allign?: Alignment;
  preloadImages?: Partial<Record<CardTheme, string[]>>;
  /** Laid over the properties of the model. */
  props?: object;
  rootStyle?: Styles;
  setChildrenFullHeight?: boolean;
  skipUpdatePosition?: boolean;
}

const FETCH_TIMEOUT_MS = 10_000;

function isPromoDocument(value: unknown): value is PromoDocument {
  return hasKey(value, 'json') && hasKey(value.json, 'card');
}

/** Updates run one after another, so a request that hung would stop them all. */
export async function fetchPromoDocument(name: string): Promise<PromoDocument> {
  const controller = new AbortController();
  const timer = setTimeout(() => controller.abort(), FETCH_TIMEOUT_MS);
  try {
    const response = await fetch(`${PROMO_DOCUMENTS_URL}/${name}`, { signal: controller.signal });
    const answer: unknown = response.ok ? await response.json() : undefined;
    if (isPromoDocument(answer)) return answer;
    throw new CoreError(`"${name}" is no promo document`, {
      kind: 'PROMO/BAD_DOCUMENT',
      detail: response.status,
    });
  } finally {
    clearTimeout(timer);
  }
}

/** The element that a placement names as the promo's target (`selector`) or as its scrolling frame. */
export function findPlaced(placement: unknown, field: 'selector' | 'targetSelector'): Element | null {
  if (!isPlainObject(placement) || placement.type === 'body') return document.body;
  const selector = placement[field];
  return placement.type === 'selector' && isString(selector) ? document.querySelector(selector) : null;
}
