/*
 * Collects the names of the limits that hold a promo back at a given moment, from its own rules,
 * its counts and the situation around it. An empty list means that nothing here stands in its way.
 * The item is only read, so calling this twice changes nothing.
 */
import type { PromoItem } from '../promo-item';
import type { DebugSettings } from '../registries';

export interface ShowSituation {
  /** Seconds, as are the next two. */
  now: number;
  lastShowOfAny: number;
  globalShowInterval: number;
  isPageVisible: boolean;
  debug: Pick<DebugSettings, 'IGNORE_SHOW_INTERVAL' | 'IGNORE_GLOBAL_SHOW_INTERVAL' | 'IGNORE_SHOW_LIMIT'>;
}

/** Why an item, whose store has been read, must wait or is over. */
export function findReachedLimits(item: PromoItem, { now, debug, ...situation }: ShowSituation): string[] {
  const isTimed = !item.ignoreTimeLimit();
  const globalInterval = debug.IGNORE_GLOBAL_SHOW_INTERVAL ? 0 : situation.globalShowInterval;
  // An interval of 0 lets any show up to now pass, since the comparison below is strict. At now =
  // 100, a show at 90 blocks with an interval of 20 (90 > 80), but not with one of 10.
  const ownInterval = debug.IGNORE_SHOW_INTERVAL ? 0 : item.get('showInterval');
  const limits = {
    done: item.get('markAsCompleted') && item.isComplete(),
    close_limit: item.getCloseCount() >= item.get('closeLimit'),
    show_limit: isTimed && !debug.IGNORE_SHOW_LIMIT && item.getShowCount() >= item.get('showLimit'),
    target_invisible: !item.isTargetVisible(),
    tab_inactive: item.get('showInActiveTabOnly') && !situation.isPageVisible,
    global_time_limit:
      isTimed && !item.get('ignorePromoShowInterval') && situation.lastShowOfAny > now - globalInterval,
    time_limit: isTimed && item.getShowTime() > now - ownInterval,
  };
  return Object.entries(limits).flatMap(([reason, isReached]) => (isReached ? [reason] : []));
}
