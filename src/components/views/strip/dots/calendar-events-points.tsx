import type { DotCalendar } from './build-day-calendars';
import styles from './calendar-events-points.module.css';

const OTHER_MONTH_COLOR = 'var(--kesto--color_text_tertiary)';

interface CalendarEventsPointsProps {
  eventCalendars?: readonly DotCalendar[];
  isToday: boolean;
  isActive: boolean;
  sameMonth: boolean;
  maxCalendarColorsPoints?: number;
}

export function CalendarEventsPoints({
  eventCalendars = [],
  isToday,
  isActive,
  sameMonth,
  maxCalendarColorsPoints = 2,
}: CalendarEventsPointsProps) {
  const colors = eventCalendars.flatMap(({ color }) => color || []);
  // Today's bar and the chosen day's plate are where the dots would be.
  if (colors.length === 0 || isToday || isActive) return null;

  return (
    // Faint, or the grey of another month would outweigh the colours of the shown one.
    <span className={styles.points} style={{ opacity: sameMonth ? 1 : 0.4 }}>
      {colors.slice(0, maxCalendarColorsPoints).map((color) => (
        <span
          key={color}
          className={styles.point}
          data-dot
          style={{ backgroundColor: sameMonth ? color : OTHER_MONTH_COLOR }}
        />
      ))}
      {colors.length > maxCalendarColorsPoints && (
        <svg className={styles.plus} viewBox="0 0 4 4" aria-hidden="true">
          <path d="M1.5 0h1v1.5H4v1H2.5V4h-1V2.5H0v-1h1.5z" />
        </svg>
      )}
    </span>
  );
}
