/*
 * Draws one row for each hour from 0 to 23 and, after them in the same container, a layer with the
 * columns that the view hands in. The rows carry only lines and the hour number, and events come
 * solely with the columns.
 */
import { range } from 'es-toolkit';
import { type MouseEventHandler, memo, type ReactNode, type Ref } from 'react';
import { HOURS_IN_DAY } from '@/foundation/dates';
import { classNames } from '@/kit';
import { type CurrentHourProps, NO_CURRENT_HOUR } from './current-hour-props';
import styles from './grid-event-date.module.css';

interface GridEventDateProps {
  /**
   * Compared by reference in the memo, so elements made anew on each render draw the rows again
   * too.
   */
  columns: ReactNode;
  className?: string;
  columnsClassName?: string;
  rowClassName?: string;
  /**
   * Leads to the outer element, which holds both the rows and the columns.
   */
  forwardRef?: Ref<HTMLDivElement>;
  onContextMenu?: MouseEventHandler;
  /**
   * Has to name the same hour as the ruler's, or labels and lines no longer meet.
   */
  currentHourProps?: CurrentHourProps;
}

/** The lines of the hours, with the day columns laid over them. A view sets "--grid-row_height". */
export const GridEventDate = memo(function GridEventDate({
  columns,
  className,
  columnsClassName,
  rowClassName,
  forwardRef,
  onContextMenu,
  currentHourProps = NO_CURRENT_HOUR,
}: GridEventDateProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only replaces the browser's menu.
    <div ref={forwardRef} className={classNames(styles.rows, className)} onContextMenu={onContextMenu}>
      {range(HOURS_IN_DAY).map((hour) => {
        const isCurrent = currentHourProps.isCurrentHour(hour);
        return (
          <div
            key={hour}
            className={classNames(styles.row, rowClassName, isCurrent && currentHourProps.className)}
            data-hour={hour}
            data-is-extended-row={isCurrent}
          />
        );
      })}
      <div className={classNames(styles.columns, columnsClassName)}>{columns}</div>
    </div>
  );
});
