/*
 * Gives a component three callbacks that close, snooze or complete the active promo of one id
 * through its manager.
 */
import { useMemo } from 'react';
import type { PromoManager } from './promo-manager';

type ManagerSource = PromoManager | (() => PromoManager | Promise<PromoManager>);

/** For a promo that is drawn by a component of ours. */
export function useModelActions(source: ManagerSource, id: string) {
  // A source function written inline is new at each render, and would make new callbacks each
  // time.
  return useMemo(() => {
    const getManager = async () => (typeof source === 'function' ? source() : source);
    return {
      closePromo: async () => (await getManager()).closeActivePromo(id),
      snoozePromo: async () => (await getManager()).snoozeActivePromo(id),
      completePromo: async () => (await getManager()).completeActivePromo(id),
    };
  }, [source, id]);
}
