/*
 * Draws the row under the weeks: a button that folds and unfolds the strip and, while it is
 * unfolded, a way back to today and a choice of year. It keeps no state and passes each action up.
 */
import { useDeferredValue } from 'react';
import { ARROW_DOWN_SUPERAPP_MINI_CALENDAR } from '@/config/constants';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames, Headline } from '@/kit';
import { Icon24ChevronDown, Icon24ChevronUp } from '@/kit/icons';
import { lazyComponent } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday } from '@/ui/view-state';
import { messages } from '../messages';
import styles from './calendar.module.css';

const YearSelect = lazyComponent(async () => (await import('./year-select')).YearSelect);

interface CalendarFooterProps {
  viewDate: CalendarDate;
  collapsed: boolean;
  /**
   * Keeps the year select from being drawn in a strip that is out of sight.
   */
  hidden: boolean;
  onToggle: () => void;
  onTodayClick: () => void;
  onYearChange: (year: number) => void;
}

export function CalendarFooter({
  viewDate,
  collapsed,
  hidden,
  onToggle,
  onTodayClick,
  onYearChange,
}: CalendarFooterProps) {
  // Compares the date the strip shows, not the page's day. With the strip on the 18th and today
  // the 17th the button stays enabled, though both lie in one month.
  const isAtToday = useToday() === viewDate;
  // Deferred, so the strip unfolds first and the year select follows in a later render. On
  // folding, the old true lasts a little longer, which is why the markup below checks collapsed as
  // well.
  const hasYear = useDeferredValue(!collapsed && !hidden);
  const handle = ARROW_DOWN_SUPERAPP_MINI_CALENDAR ? (
    <Icon24ChevronDown />
  ) : (
    <span className={styles.handle} />
  );

  return (
    <div className={classNames(styles.footer, collapsed && styles.collapsedFooter)}>
      {!collapsed && (
        <button
          type="button"
          className={styles.today}
          disabled={isAtToday}
          onClick={onTodayClick}
          {...getTestIdProps(`calendar-footer-today-${isAtToday ? 'disabled' : 'active'}`)}
        >
          <Headline level="1" weight="1">
            {formatMessage(messages.today)}
          </Headline>
        </button>
      )}
      <button
        type="button"
        className={styles.toggle}
        aria-label={formatMessage(collapsed ? messages.showMonth : messages.showWeek)}
        onClick={onToggle}
        {...getTestIdProps(collapsed ? 'calendar-footer-toggle-full' : 'calendar-footer-toggle-collapse')}
      >
        {collapsed ? handle : <Icon24ChevronUp />}
      </button>
      {!collapsed && hasYear && (
        <div className={styles.year}>
          <YearSelect year={readDay(viewDate).year} onChange={onYearChange} />
        </div>
      )}
    </div>
  );
}
