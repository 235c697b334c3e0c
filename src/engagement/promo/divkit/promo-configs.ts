/*
 * Reads promos and their shared parameters out of feature flags. Flags are grouped by a name
 * prefix, which flags can change, too; what follows the prefix becomes the id of a promo or the
 * name of a parameter. A field of the wrong type falls back to its default or is left out, and a
 * promo entry that is no object is dropped without touching the others.
 */
import type { Features } from '@/config/features';
import { isNumber, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';

export interface FeatureSource {
  keys: () => string[];
  getItem: (name: string) => unknown;
}

/** A promo as the remote configuration describes it. */
export interface PromoConfig {
  id: string;
  order: number;
  /** Those that are left out take the manager's defaults. */
  limits: { closeLimit?: number; showLimit?: number; showInterval?: number };
  /** A placement; when absent, the document's. */
  target: unknown;
  storage: unknown;
  storageId: string;
  /** Of the promo's document. */
  name: string;
}

export function mailFeaturesToFeatures3promo(features: Pick<Features, 'list' | 'get'>): FeatureSource {
  return {
    keys: () => Object.keys(features.list),
    getItem: (name) => {
      const data = features.get(name)?.data;
      // Text may hold JSON, which gives objects and numbers; the raw text is handed over as the
      // fallback.
      return isString(data) ? safeJsonParse(data, data) : data;
    },
  };
}

/** The features under one prefix, by the rest of their names. */
function readGroup(source: FeatureSource, prefixFeature: string, defaultPrefix: string): [string, unknown][] {
  const readPrefix = (name: string, fallback: string) => readText(source.getItem(name), fallback);
  // By default 'nocode-cfg-one' gives the id 'one'. The flag 'nocode-cfg-prefix' begins with the
  // same prefix, so it has to be filtered out or it would become an entry called 'prefix'.
  const prefix = readPrefix('nocode-base-prefix', 'nocode-') + readPrefix(prefixFeature, defaultPrefix);
  return source
    .keys()
    .filter((name) => name.startsWith(prefix) && name !== prefix && name !== prefixFeature)
    .map((name) => [name.slice(prefix.length), source.getItem(name)]);
}

/**
 * An empty text counts as missing, too.
 */
function readText(value: unknown, fallback: string): string {
  return isString(value) && value ? value : fallback;
}

/**
 * `target` and `storage` are taken over unchecked; those who use them decide what they accept.
 */
function toPromoConfig(id: string, record: Record<string, unknown>): PromoConfig {
  const { closeLimit, showLimit, showInterval } = record;
  return {
    id,
    order: isNumber(record.order) ? record.order : 0,
    limits: {
      ...(isNumber(closeLimit) && { closeLimit }),
      ...(isNumber(showLimit) && { showLimit }),
      ...(isNumber(showInterval) && { showInterval }),
    },
    target: record.target,
    storage: record.storage,
    storageId: readText(record.storageId, id),
    name: readText(record.name, '0.json'),
  };
}

/** The most important first. */
export function getConfigsPromoDivkit(source: FeatureSource): PromoConfig[] {
  // The manager tries items in this order. Orders 5, none and -1 come out as 5, 0, -1, and equal
  // ones keep the order of the source.
  return readGroup(source, 'nocode-cfg-prefix', 'cfg-')
    .flatMap(([id, value]) => (isPlainObject(value) ? [toPromoConfig(id, value)] : []))
    .sort((a, b) => b.order - a.order);
}

/**
 * Unlike promo entries, parameters may have values of any type.
 */
export function getConfigsPromoParamsDivkit(source: FeatureSource): Record<string, unknown> {
  return Object.fromEntries(readGroup(source, 'nocode-param-prefix', 'param-'));
}
