/*
 * Wraps one day's grid in the scrolling element and puts the loading notice after it. Props meant
 * for the grid pass straight through, while the notice takes its view from the grid's day.
 */
import type { ComponentProps, Ref, TouchEventHandler } from 'react';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { classNames } from '@/kit';
import { SCROLL_ELEMENT_ID } from '@/ui/screen';
import { LoadNotice } from '../../frame';
import { DAY_VIEW_TEST_IDS } from '../grid-test-ids';
import styles from './day-sheet.module.css';
import { GridDay, type GridDayProps } from './grid-day';

interface DaySheetProps extends GridDayProps {
  /**
   * The view is left out because the sheet fills it in with the day on show.
   */
  notice: Omit<ComponentProps<typeof LoadNotice>, 'view'>;
  scrollerRef: Ref<HTMLDivElement>;
  swipeHandlers?: { onTouchStart: TouchEventHandler };
}

/** The grid of a day as it fills a page: it scrolls, below the notice of its loading. */
export function DaySheet({ notice, scrollerRef, swipeHandlers, className, ...grid }: DaySheetProps) {
  // The grid props are spread after the defaults, so a caller can override the touch mode or a
  // test id by passing its own.
  return (
    <div className={classNames(styles.sheet, className)}>
      <div {...swipeHandlers} id={SCROLL_ELEMENT_ID} ref={scrollerRef} className={styles.scroller}>
        <GridDay
          isTouch={!IS_IFRAME_IN_SILVANO}
          isMonthView={IS_IFRAME_IN_SILVANO}
          testId={DAY_VIEW_TEST_IDS.container}
          eventTestId={DAY_VIEW_TEST_IDS.event}
          currentTimeTestId={DAY_VIEW_TEST_IDS.currentTime}
          fullDayHeaderTestId={DAY_VIEW_TEST_IDS.fullDayHeader}
          {...grid}
        />
      </div>
      <LoadNotice {...notice} view={grid.day} />
    </div>
  );
}
