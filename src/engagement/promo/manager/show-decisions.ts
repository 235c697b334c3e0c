/*
 * Decides whether an item may be shown and whether the active one may stay. A show has to pass the
 * stored limits, the global test, the item's data, its own test and its pictures, in this order;
 * after a refusal the remaining steps are skipped. Staying is judged by completion, the target and
 * the item's test, without a look at the limits. Both log the reasons they find.
 */
import { managerLog } from '../debug-logger';
import { type PromoItem, runItemTest } from '../promo-item';
import { getCurrentTimestamp } from '../promo-time';
import { debugRegisty, globalSettingsRegisty } from '../registries';
import { findReachedLimits } from './show-limits';

export function isPageVisible(): boolean {
  return document.visibilityState !== 'hidden';
}

/** Every store is read: after a reload, or a show in another web view, the others' times are not known here. */
async function readLastShowOfAny(items: readonly PromoItem[]): Promise<number> {
  const readShowTime = async (item: PromoItem) => {
    await item.fetchStore();
    return item.getShowTime();
  };
  // A store that cannot be read counts as never shown. The leading 0 covers an empty list, for
  // which `Math.max` would give -Infinity.
  return Math.max(0, ...(await Promise.all(items.map((item) => readShowTime(item).catch(() => 0)))));
}

/** Soft reasons give way to an item that is forced for debugging; hard ones never do. */
export async function canItemShow(item: PromoItem, items: readonly PromoItem[]): Promise<boolean> {
  // A failure here is passed on, unlike one in the stores of other items: without its own counters
  // the item cannot be judged.
  await item.fetchStore();
  const lastShowOfOthers = await readLastShowOfAny(items.filter((other) => other !== item));
  const isForced = debugRegisty.get('FORCE_SHOW') && item.id === debugRegisty.get('SHOW_ID');
  const hard = item.getParent() ? [] : ['no_parent'];
  const soft = findReachedLimits(item, {
    now: getCurrentTimestamp(),
    lastShowOfAny: Math.max(lastShowOfOthers, item.getShowTime()),
    globalShowInterval: globalSettingsRegisty.get('SHOW_INTERVAL'),
    isPageVisible: isPageVisible(),
    debug: {
      IGNORE_SHOW_INTERVAL: debugRegisty.get('IGNORE_SHOW_INTERVAL'),
      IGNORE_GLOBAL_SHOW_INTERVAL: debugRegisty.get('IGNORE_GLOBAL_SHOW_INTERVAL'),
      IGNORE_SHOW_LIMIT: debugRegisty.get('IGNORE_SHOW_LIMIT'),
    },
  });
  // Worked out anew at each call, since the steps below add reasons. A forced item whose data
  // failed to load goes on; one that failed its own test does not.
  const isAllowed = () => hard.length === 0 && (isForced || soft.length === 0);

  async function check(reason: string, reasons: string[], step: () => Promise<unknown>): Promise<void> {
    // Keeps an item that is already refused from sending requests.
    if (!isAllowed()) return;
    try {
      await step();
    } catch (error) {
      reasons.push(reason);
      managerLog.error('canItemShow', reason, item.id, error);
    }
  }
  await check('global_test', hard, () => runItemTest(globalSettingsRegisty.get('test'), item));
  // Has to precede the test and the preload, because fetching may change the item's properties and
  // its list of pictures.
  await check('fetch_data', soft, () => item.fetch());
  await check('item_test', hard, () => item.test());
  await check('image_preload', soft, () => item.preload());

  for (const reason of isForced ? hard : [...hard, ...soft]) managerLog.info('canItemShow', reason, item.id);
  if (isForced) managerLog.info('canItemShow', 'debug FORCE_SHOW');
  return isAllowed();
}

async function findReasonToLeave(item: PromoItem): Promise<string | undefined> {
  // Applies only to an item that has been shown; one still waiting for its first show is not
  // refused for it.
  if (item.get('hideOnRedraw') && item.isBeShowen()) return 'hide_on_redraw';
  if (item.isComplete()) return 'done';
  if (!item.isTargetVisible()) return 'target_invisible';
  // Spares the item its own test only; a target that is out of sight has already ended the matter
  // above.
  if (item.get('ignoreTestOnRedraw')) return undefined;
  return item.test().then(
    () => undefined,
    () => 'item_test',
  );
}

export async function canItemRedraw(item: PromoItem): Promise<boolean> {
  // The first reason found decides, so at most one is logged.
  const reason = await findReasonToLeave(item);
  if (reason) managerLog.info('canItemRedraw', reason, item.id);
  return !reason;
}
