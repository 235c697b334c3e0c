/*
 * Draws the top of the year page: the weekdays and, unless folded away, a sideways list of years
 * in rows. The first frame draws just the row with the active year; the others follow in a
 * deferred render, and then the list scrolls to that row.
 */
import { useDeferredValue, useLayoutEffect, useRef } from 'react';
import { useYearSelector, Weekdays } from '@/components/vacation';
import { IS_TABLET_YEAR_VIEW } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { queueScroll } from '@/ui/screen';
import { useWindowSize } from '@/ui/state';
import { messages } from './messages';
import styles from './year-page.module.css';

export function YearPageHeader({ isCollapsed }: { isCollapsed: boolean }) {
  return (
    <>
      {!isCollapsed && <YearSelector />}
      <Weekdays isCollapsed={isCollapsed} />
    </>
  );
}

function YearSelector() {
  const { listOfYears, activeYear, handleYearSelect } = useYearSelector();
  const { width, height, documentVisibility } = useWindowSize();
  const listRef = useRef<HTMLElement>(null);
  // Is -1 when no row has the active year; then no element is found below and nothing scrolls.
  const activeRow = listOfYears.findIndex((row) => row.includes(activeYear));
  // The active row and its neighbours stay reachable: with row 5 active, rows 4 to 6 are near and
  // row 7 is far.
  const isFar = (index: number) => Math.abs(index - activeRow) > 1;
  // The first frame has only the row in sight.
  const isComplete = useDeferredValue(true, false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a row is as wide as the window.
  useLayoutEffect(() => {
    const list = listRef.current;
    // Child numbers match row numbers only when the full list is drawn; before that the active row
    // is the sole child.
    const row = isComplete && list?.children[activeRow];
    // A hidden window without height gives no usable offsets. Visibility and height are
    // dependencies, so the scroll is made up for when the page is shown.
    if (!list || !(row instanceof HTMLElement) || (height === 0 && documentVisibility === 'hidden')) return;
    void queueScroll({ element: list, method: 'scrollTo', options: { left: row.offsetLeft } });
  }, [isComplete, activeRow, activeYear, width, height, documentVisibility]);

  return (
    <nav ref={listRef} className={styles.years} aria-label={formatMessage(messages.years)}>
      {listOfYears.map(
        (row, index) =>
          (isComplete || index === activeRow) && (
            <div
              key={row[0]}
              className={classNames(styles.row, IS_TABLET_YEAR_VIEW && styles.tabletRow)}
              // Four hundred years are too many to go through one by one, with the keyboard or a screen reader.
              aria-hidden={isFar(index) || undefined}
            >
              {row.map((year) => (
                <button
                  key={year}
                  type="button"
                  className={classNames(styles.year, year === activeYear && styles.activeYear)}
                  tabIndex={isFar(index) ? -1 : undefined}
                  aria-current={year === activeYear || undefined}
                  onClick={() => handleYearSelect(year)}
                >
                  {year}
                </button>
              ))}
            </div>
          ),
      )}
    </nav>
  );
}
