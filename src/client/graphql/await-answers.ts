// biome-ignore-all lint/complexity/useLiteralKeys: only so can be reached what the library keeps to itself.
import { NetworkStatus, ObservableQuery } from '@apollo/client/core';
import { once } from 'es-toolkit';
import { noop } from '@/foundation/functions';

/**
 * The answer to a lighter question often comes first, with a part of what a screen waits for. The library would then ask
 * for the whole once more and drop the answer that is on its way: on a slow network the longest one would begin anew.
 * Instead, what that answer leaves open is asked for when it is there.
 */
export const awaitAnswers = once((): void => {
  const query = ObservableQuery.prototype;
  const reobserve = query['reobserveCacheFirst'];
  query['reobserveCacheFirst'] = function () {
    const answer = this['concast'];
    const info = this['queryInfo'];
    const isAsked =
      info.networkStatus === NetworkStatus.loading || info.networkStatus === NetworkStatus.setVariables;
    if (!answer || !isAsked || info.getDiff().complete) return reobserve.call(this);
    answer.promise.then(() => {
      const isLatest = this['concast'] === answer && this.hasObservers();
      if (isLatest && !info.getDiff().complete) reobserve.call(this);
    }, noop);
  };
});
