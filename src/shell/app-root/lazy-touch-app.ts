/*
 * Loads the touch app on demand; in the two excluded builds the load rejects before the import.
 */
import { IS_BRALDEN_SUPERAPP, IS_ROZIR } from '@/config/constants';
import { lazyScreen } from '@/shell/lazy';

export const LazyTouchApp = lazyScreen(async () => {
  if (IS_ROZIR || IS_BRALDEN_SUPERAPP)
    throw new Error("Cannot find module 'ZuntalApp': it is not part of this build");
  return (await import('../touch/touch-app')).TouchApp;
});
