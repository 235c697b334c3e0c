import type { ComponentProps, Ref } from 'react';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { classNames } from '@/kit';
import { DAY_VIEW_TEST_IDS } from '../grid-test-ids';
import { GridLoadNotice } from '../load-notice/grid-load-notice';
import styles from './day-sheet.module.css';
import { GridDay, type GridDayProps } from './grid-day';

interface DaySheetProps extends GridDayProps {
  notice: ComponentProps<typeof GridLoadNotice>;
  scrollerId?: string;
  scrollerRef: Ref<HTMLDivElement>;
}

/** The grid of a day as it fills a page: it scrolls, under the notice of its loading. */
export function DaySheet({ notice, scrollerId, scrollerRef, className, ...grid }: DaySheetProps) {
  return (
    <div className={classNames(styles.sheet, className)}>
      <div className={styles.notices}>
        <GridLoadNotice {...notice} />
      </div>
      <div id={scrollerId} ref={scrollerRef} className={styles.scroller}>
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
    </div>
  );
}
