import { memo } from 'react';
import { IS_EMBEDDED } from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { classNames } from '@/kit';
import { startOpenFormCreate } from '@/telemetry/keeper';
import type { WeekDay } from '../week-days';
import styles from './all-day.module.css';

interface GridWeekBackdropColumnsProps {
  week: readonly WeekDay[];
  onColumnClick: (day: CalendarDate) => void;
}

/** Behind the events: the lines between the days, and what takes a tap beside an event. */
export const GridWeekBackdropColumns = memo(function GridWeekBackdropColumns({
  week,
  onColumnClick,
}: GridWeekBackdropColumnsProps) {
  return (
    // Keys and screen readers do the same with the day's caption.
    <div aria-hidden className={classNames(styles.backdrop, IS_EMBEDDED && styles.bordered)}>
      {week.map(({ day }) => (
        // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: see above.
        <div
          key={String(day)}
          className={styles.backdropColumn}
          onClick={() => {
            startOpenFormCreate();
            onColumnClick(day);
          }}
        />
      ))}
    </div>
  );
});
