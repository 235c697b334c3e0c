/*
 * Chooses the grid's scale from the current route. The stretched hour needs both the constant
 * switched on and a today route whose view is the day; anything else gets the default. Nothing is
 * cached.
 */
import { ViewName } from '@/config';
import { ENABLE_NEW_DAY_VIEW_GRID } from '@/config/constants';
import { locationService } from '@/navigation';

export const GridStrategy = { DEFAULT: 'default', EXTENDED_HOUR: 'extendedHour' } as const;
export type GridStrategy = (typeof GridStrategy)[keyof typeof GridStrategy];

/** Decides anew at each call, so that the strategy follows the address. */
export const gridStrategyService = {
  routerService: locationService,

  get activeStrategy(): GridStrategy {
    // Without such a route the optional chain gives undefined, which differs from the day view, so
    // the default is chosen.
    const isTodayView =
      ENABLE_NEW_DAY_VIEW_GRID && this.routerService.isViewTodayInWeb()?.params.view === ViewName.DAY;
    return isTodayView ? GridStrategy.EXTENDED_HOUR : GridStrategy.DEFAULT;
  },

  get isCurrentStrategyDefault(): boolean {
    return this.activeStrategy === GridStrategy.DEFAULT;
  },

  get isCurrentStrategyExtHour(): boolean {
    return this.activeStrategy === GridStrategy.EXTENDED_HOUR;
  },
};
