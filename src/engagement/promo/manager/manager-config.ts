/*
 * Describes what a manager can be configured with, and hands the matching parts to the registries
 * that item factories draw on. Each part may be left out, in which case its registry is set up
 * with an empty object.
 */
import type { PromoItem } from '../promo-item';
import {
  asyncStorageRegistry,
  type BaseModelDeps,
  baseModelRegistry,
  type ComponentRendererDeps,
  componentRendererRegistry,
  type DebugSettings,
  type DefaultChecks,
  type FlagsDeps,
  type GlobalSettings,
  localStorageRegistry,
  mailFlagsRegistry,
  type NotifyModelDeps,
  notifyModelRegistry,
  type StorageDeps,
} from '../registries';

/**
 * The first three parts are not passed to factories: the manager puts them into registries of its
 * own before it makes any item.
 */
export interface ManagerConfig {
  globalSettings?: Partial<GlobalSettings>;
  debug?: Partial<DebugSettings>;
  defaultChecks?: Partial<DefaultChecks>;
  models?: { base?: Partial<BaseModelDeps>; notify?: Partial<NotifyModelDeps> };
  render?: { component?: Partial<ComponentRendererDeps> };
  stores?: {
    flags?: Partial<FlagsDeps>;
    localStorage?: Partial<StorageDeps>;
    asyncStorage?: Partial<StorageDeps>;
  };
}

/**
 * Derived from the function below, so a registry added there reaches the factories' type by
 * itself.
 */
export type ItemDependencies = ReturnType<typeof createItemDependencies>;
export type ItemFactory = (dependencies: ItemDependencies) => PromoItem;

/**
 * The manager calls this anew for each factory with the same configuration, so setting up a
 * registry again must do no harm.
 */
export function createItemDependencies({ models, render, stores }: ManagerConfig) {
  return {
    models: {
      base: baseModelRegistry.setup(models?.base ?? {}),
      notify: notifyModelRegistry.setup(models?.notify ?? {}),
    },
    render: { component: componentRendererRegistry.setup(render?.component ?? {}) },
    stores: {
      flags: mailFlagsRegistry.setup(stores?.flags ?? {}),
      localStorage: localStorageRegistry.setup(stores?.localStorage ?? {}),
      asyncStorage: asyncStorageRegistry.setup(stores?.asyncStorage ?? {}),
    },
  };
}
