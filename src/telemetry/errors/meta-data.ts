/*
 * Keeps fixed values and provider functions, and merges both into a new object for each error.
 * Providers run at collection, in the order added, and win over fixed values: `{ a: 1 }` with a
 * provider of `{ a: 2 }` gives 2, while the fixed 1 stays.
 */
import { isFunction } from '@/foundation/guards';

type Meta = Record<string, unknown>;
type MetaProvider = () => Meta | undefined;

export interface MetaData {
  add: (meta: Meta | MetaProvider) => void;
  remove: (namesOrProvider: readonly string[] | MetaProvider) => void;
  collect: () => Meta;
}

/** What goes along with every error. Nothing that has no JSON form gets in: it would cost the whole report. */
export function createMetaData(onFailure: (error: unknown, message: string) => void): MetaData {
  const fixed: Meta = {};
  let providers: MetaProvider[] = [];

  const remove = (provider: MetaProvider) => {
    // A new array, so that a loop in `collect` still running over the old one skips no provider.
    providers = providers.filter((known) => known !== provider);
  };

  return {
    add(meta) {
      if (isFunction(meta)) {
        providers.push(meta);
        return;
      }
      try {
        // Only for its throw, on a cycle for instance, before anything is merged.
        JSON.stringify(meta);
        Object.assign(fixed, meta);
      } catch (error) {
        onFailure(error, 'Add meta-data failed');
      }
    },
    remove(namesOrProvider) {
      if (isFunction(namesOrProvider)) remove(namesOrProvider);
      else for (const name of namesOrProvider) delete fixed[name];
    },
    collect() {
      const meta = { ...fixed };
      for (const provider of providers) {
        try {
          const provided = provider();
          JSON.stringify(provided);
          Object.assign(meta, provided);
        } catch (error) {
          // Before the failure is reported, which collects again.
          remove(provider);
          onFailure(error, 'Add dynamic meta-data failed');
        }
      }
      return meta;
    },
  };
}
