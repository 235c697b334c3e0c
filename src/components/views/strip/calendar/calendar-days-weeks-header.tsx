/*
 * Draws the weekday names above the weeks. It is memoised and takes no props, so the parent's
 * renders pass it by. Screen readers skip it, since the label of each named day already begins
 * with its weekday.
 */
import { memo } from 'react';
import { Caption, getWeekdayNames, useConfigProvider } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './calendar-days.module.css';

export const CalendarDaysWeeksHeader = memo(function CalendarDaysWeeksHeader() {
  const { locale } = useConfigProvider();
  return (
    <div className={styles.weekdays} aria-hidden="true" {...getTestIdProps('calendar-days-weeks-header')}>
      {getWeekdayNames(locale).map((name, index) => (
        <Caption
          key={name}
          level="2"
          weight="1"
          className={styles.weekday}
          {...getTestIdProps(`calendar-days-weeks-header-day-${index}`)}
        >
          {name.toUpperCase()}
        </Caption>
      ))}
    </div>
  );
});
