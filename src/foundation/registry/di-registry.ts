/** Values for some of the keys; empty ones leave the default in place. */
export type RegistryValues<D extends object> = { readonly [K in keyof D]?: D[K] | null };

/** What a module needs from outside, with defaults. Nothing is kept: the caller holds the record. */
export interface DIRegistry<D extends object> {
  setup: (values: RegistryValues<D>) => D;
  setupAll: (values: RegistryValues<D>) => D;
}

/** Keeps the record of the last set-up, so that any code of the module can read a key later. */
export interface GlobalDIRegistry<D extends object> {
  setup: (values: RegistryValues<D>) => void;
  setupAll: (values: RegistryValues<D>) => void;
  get: <K extends keyof D>(key: K) => D[K];
}

export function createDIRegistry<D extends object>(defaults: D): DIRegistry<D> {
  function setup(values: RegistryValues<D>): D {
    const supplied = Object.entries(values).filter(([, value]) => value !== null && value !== undefined);
    return { ...defaults, ...Object.fromEntries(supplied) };
  }
  return { setup, setupAll: setup };
}

function createGlobalDIRegistryFrom<D extends object>(registry: DIRegistry<D>): GlobalDIRegistry<D> {
  let record: D | undefined;
  return {
    setup(values) {
      record = registry.setup(values);
    },
    setupAll(values) {
      record = registry.setupAll(values);
    },
    get(key) {
      if (!record) throw new Error('DIRegistry has not benn initialized');
      return record[key];
    },
  };
}

export function createGlobalDIRegistry<D extends object>(defaults: D): GlobalDIRegistry<D> {
  return createGlobalDIRegistryFrom(createDIRegistry(defaults));
}
