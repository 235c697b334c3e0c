import type { ApolloCache } from '@apollo/client/core';
import type { LocalState as FullLocalState } from '@apollo/client/core/LocalState';

type Needed = 'clientQuery' | 'shouldForceResolvers' | 'prepareContext';

/** No query has fields that the page itself answers. Each document would be searched for them. */
export class LocalState<Shape> implements Pick<FullLocalState<Shape>, Needed> {
  private readonly cache: ApolloCache<Shape>;

  constructor({ cache }: { cache: ApolloCache<Shape> }) {
    this.cache = cache;
  }

  clientQuery(): null {
    return null;
  }

  shouldForceResolvers(): boolean {
    return false;
  }

  prepareContext(context?: Record<string, unknown>): ReturnType<FullLocalState<Shape>['prepareContext']> {
    const { cache } = this;
    return { ...context, cache, getCacheKey: (object) => cache.identify(object) };
  }
}
