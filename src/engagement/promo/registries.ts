/*
 * Declares what the promo code takes from its surroundings and creates a registry of defaults for
 * each group. The debug, check and global settings are set up as soon as the module loads, so they
 * can be read at once. The other registries are only created here, and their entries without a
 * usable default throw when called. That way a dependency that is never used need not be supplied.
 */
import type { ReactNode } from 'react';
import type { FlagCollection } from '@/config/helper-flags';
import { createDIRegistry, createGlobalDIRegistry } from '@/foundation/registry';
import type { AdDescription, ItemCallbacks, ItemTest } from './promo-item';
import { day, msToSec } from './promo-time';

export interface DebugSettings {
  DEBUG: boolean;
  SHOW_ID: string;
  FORCE_SHOW: boolean;
  IGNORE_SHOW_INTERVAL: boolean;
  IGNORE_GLOBAL_SHOW_INTERVAL: boolean;
  IGNORE_SHOW_LIMIT: boolean;
}

export interface DefaultChecks {
  isModelEnabled: (id: string) => boolean;
  getCloseLimit: (id: string) => number;
  getShowLimit: (id: string) => number;
  getShowInterval: (id: string) => number;
  getShowDelay: (id: string) => number;
}

export interface GlobalSettings {
  /** Seconds between shows of any two items. */
  SHOW_INTERVAL: number;
  DISABLED: boolean;
  test: ItemTest;
}

export interface BaseModelDeps {
  getAdDescription: (id: string) => AdDescription | null;
  imagePreloadTimeout: number;
  counter: (event: readonly ['model', string], id: string) => void;
  callbacks: ItemCallbacks;
}

export interface NotifyModelDeps {
  getNotifyContainer: () => HTMLElement | null;
}

export interface ComponentRendererDeps {
  renderComponent: (component: ReactNode, node: HTMLElement, onMounted?: () => void) => void;
  unmountComponent: (node: HTMLElement) => void;
}

export interface StorageDeps {
  keyPattern: (key: string) => string;
  getAsJSON: (key: string) => unknown;
  setAsJSON: (key: string, value: unknown) => unknown;
  removeItem: (key: string) => unknown;
}

export interface FlagsDeps {
  flags: Pick<FlagCollection, 'get'>;
}

/**
 * Returns a function instead of throwing at once, so the error comes with the first use and names
 * what is absent. The return type `never` lets it stand in for a function of any result.
 */
const mustBeSupplied = (name: string) => (): never => {
  throw new Error(`The promo manager was set up without ${name}`);
};

/** Its defaults can be read before any manager exists. */
function createReadableRegistry<Values extends object>(defaults: Values) {
  const registry = createGlobalDIRegistry(defaults);
  registry.setup({});
  return registry;
}

export const debugRegisty = createReadableRegistry<DebugSettings>({
  DEBUG: false,
  SHOW_ID: '',
  FORCE_SHOW: false,
  IGNORE_SHOW_INTERVAL: false,
  IGNORE_GLOBAL_SHOW_INTERVAL: false,
  IGNORE_SHOW_LIMIT: false,
});

/**
 * Without a supplied check every model counts as disabled. The limits default to one close and ten
 * shows, with no interval and no delay.
 */
export const defaultChecksRegisty = createReadableRegistry<DefaultChecks>({
  isModelEnabled: () => false,
  getCloseLimit: () => 1,
  getShowLimit: () => 10,
  getShowInterval: () => 0,
  getShowDelay: () => 0,
});

/**
 * One day comes to 86,400 here, because the interval is compared with times in whole seconds, not
 * milliseconds.
 */
export const globalSettingsRegisty = createReadableRegistry<GlobalSettings>({
  SHOW_INTERVAL: msToSec(day(1)),
  DISABLED: false,
  test: (pass) => pass(),
});

export const baseModelRegistry = createDIRegistry<BaseModelDeps>({
  getAdDescription: () => null,
  imagePreloadTimeout: 3000,
  counter: mustBeSupplied('counter'),
  callbacks: {},
});

export const notifyModelRegistry = createDIRegistry<NotifyModelDeps>({
  getNotifyContainer: mustBeSupplied('getNotifyContainer'),
});

export const componentRendererRegistry = createDIRegistry<ComponentRendererDeps>({
  renderComponent: mustBeSupplied('renderComponent'),
  unmountComponent: mustBeSupplied('unmountComponent'),
});

const storageDefaults: StorageDeps = {
  // The id `shared` becomes the key `3promo:shared`. With another prefix the records already
  // stored would no longer be found, and their counts would start again from zero.
  keyPattern: (key) => `3promo:${key}`,
  getAsJSON: mustBeSupplied('getAsJSON'),
  setAsJSON: mustBeSupplied('setAsJSON'),
  removeItem: mustBeSupplied('removeItem'),
};
/**
 * Both registries start from the same defaults object, so a change to `storageDefaults` reaches
 * both.
 */
export const localStorageRegistry = createDIRegistry(storageDefaults);
export const asyncStorageRegistry = createDIRegistry(storageDefaults);

/**
 * Only `get` is needed of the collection, yet the error names `flags`, since that is the entry to
 * supply.
 */
export const mailFlagsRegistry = createDIRegistry<FlagsDeps>({ flags: { get: mustBeSupplied('flags') } });
