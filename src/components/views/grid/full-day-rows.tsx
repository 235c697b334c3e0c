import { type ReactNode, useEffect, useRef, useState } from 'react';
import { listen } from '@/foundation/functions';
import styles from './full-day-rows.module.css';

/** With the two steps after it, more than a tablet has room for. */
const ROWS_IN_STEP = 40;

interface FullDayRowsProps<Row> {
  rows: readonly Row[];
  children: (row: Row) => ReactNode;
}

/** An odd import may hold thousands of long events. What lies far out of sight is only room. */
export function FullDayRows<Row>({ rows, children }: FullDayRowsProps<Row>) {
  const ref = useRef<HTMLDivElement>(null);
  const [step, setStep] = useState(0);
  const isLong = rows.length > ROWS_IN_STEP;

  useEffect(() => {
    if (!isLong) return;
    const follow = () => {
      const { top = 0, height = 1 } = ref.current?.getBoundingClientRect() ?? {};
      setStep(Math.max(Math.floor(((-top / height) * rows.length) / ROWS_IN_STEP), 0));
    };
    // Whatever scrolls around them: the page in the day, their own area in the week.
    return listen(document, 'scroll', follow, { capture: true, passive: true });
  }, [isLong, rows.length]);

  const first = isLong ? Math.max(step - 1, 0) * ROWS_IN_STEP : 0;
  const sizes = {
    height: `calc(${rows.length} * var(--full-day-row-height))`,
    paddingTop: `calc(${first} * var(--full-day-row-height))`,
  };
  return (
    <div ref={ref} className={styles.rows} style={sizes}>
      {rows.slice(first, (step + 3) * ROWS_IN_STEP).map(children)}
    </div>
  );
}
