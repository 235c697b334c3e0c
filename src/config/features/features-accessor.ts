import { getOrCreate } from '@/foundation/functions';
import { type Features, features } from './features';

export interface FeaturesAccessor<T extends object> {
  (): T;
  <K extends keyof T>(key: K): T[K];
}

type Builder = (store: Features) => object;

const builtSettings = new Map<Builder, object>();

/** Settings that are worked out from the flags at the first access after they last changed. */
export function createFeaturesAccessor<T extends object>(build: (store: Features) => T): FeaturesAccessor<T> {
  const getSettings = () => getOrCreate(builtSettings, build, () => build(features)) as T;
  return ((key?: keyof T) => (key === undefined ? getSettings() : getSettings()[key])) as FeaturesAccessor<T>;
}

/** To be run after every import into the store. */
export function resetFeaturesAccessors(): void {
  builtSettings.clear();
}
