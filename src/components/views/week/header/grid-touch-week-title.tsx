import { memo } from 'react';
import { AllDaysTitle } from '@/components/views/grid';
import { formatDayMonth, formatMonthYearCapitalized } from '@/config/date-texts';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { Caption, VisuallyHidden } from '@/kit';
import { getTestDataProps } from '@/ui/test-attributes';
import { selectFirstDayOnGrid } from '../week-page-state';
import styles from './header.module.css';

/** The corner over the ruler. It watches the first day itself, so that a swipe draws nothing else. */
export const GridTouchWeekTitle = memo(function GridTouchWeekTitle({
  hasFullDayEvents,
}: {
  hasFullDayEvents: boolean;
}) {
  const firstDayOnGrid = useGlobalStateSelector(selectFirstDayOnGrid);
  const [year, month] = String(firstDayOnGrid).split('-');
  return (
    <div className={styles.corner}>
      <Caption
        Component="h1"
        level="2"
        weight="2"
        caps
        className={styles.month}
        {...getTestDataProps({
          'data-current-year': year,
          'data-current-month': month,
        })}
      >
        {formatMonthYearCapitalized(firstDayOnGrid)}
      </Caption>
      {/* A swipe says nothing to those who do not see where it has led. */}
      <VisuallyHidden aria-live="polite">{formatDayMonth(firstDayOnGrid)}</VisuallyHidden>
      {hasFullDayEvents && <AllDaysTitle />}
    </div>
  );
});
