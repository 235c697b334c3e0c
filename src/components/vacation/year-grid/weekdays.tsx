import { type CSSProperties, useMemo } from 'react';
import { classNames, getWeekdayNames, useConfigProvider } from '@/kit';
import styles from './grid-year.module.css';

const namesByLocale = new Map<string, string[]>();

export function WeekdayNames({ className, style }: { className?: string; style?: CSSProperties }) {
  const { locale } = useConfigProvider();
  // A year has thirteen of these rows, and a date format is slow to make.
  const names = namesByLocale.get(locale) ?? getWeekdayNames(locale);
  namesByLocale.set(locale, names);

  return (
    <div aria-hidden className={classNames(styles.weekdayNames, className)} style={style}>
      {names.map((name) => (
        <span key={name}>{name}</span>
      ))}
    </div>
  );
}

/** The one row over all months, where they stand in a single column. `isCollapsed`: no list of years is above it. */
export function Weekdays({ isCollapsed }: { isCollapsed: boolean }) {
  const style = useMemo(
    () => ({ top: 'var(--years-line)', '--years-line': isCollapsed ? '0' : '52px' }),
    [isCollapsed],
  );
  return <WeekdayNames className={styles.weekdays} style={style} />;
}
