/*
 * Draws the attendees as a scrollable box, with one extra row for people not loaded yet. Short
 * lists are rendered whole, and long ones go through VirtualRows, which calls the same renderRow.
 */
import { range } from 'es-toolkit';
import { memo, type RefObject } from 'react';
import { customScroll } from '@/components/controls';
import type { FormAttendee } from '@/components/form-model';
import { classNames } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import { AttendeeRow, type StateChipProps } from './attendee-row';
import styles from './picker.module.css';

/** More than these have to be scrolled. */
const ROWS_IN_SIGHT = 5;
/** Rows kept beyond the visible ones. */
const OVERSCAN_ROWS = 50;
/** A list no longer than this is drawn whole. */
const SHORT_LIST_ROWS = 12;

/**
 * The module is imported on demand, so short lists do without it.
 */
const VirtualRows = lazyComponent(async () => (await import('./virtual-rows')).VirtualRows);

interface AttendeesChipsProps extends Omit<StateChipProps, 'attendee'> {
  chips: readonly FormAttendee[];
  /** One more than the chips while their rest loads or has failed. */
  rowCount: number;
  listRef: RefObject<HTMLDivElement | null>;
  hasThinScrollbar?: boolean;
  hasFailed: boolean;
  onRetry: () => void;
}

export const AttendeesChips = memo(function AttendeesChips({
  chips,
  rowCount,
  listRef,
  hasThinScrollbar,
  ...row
}: AttendeesChipsProps) {
  // The inner list takes this full height, while the box is capped at --list-height, so the scroll
  // range fits all rows even if few are rendered.
  const height = `calc(${rowCount} * var(--row-height))`;
  // Twelve rows are still drawn whole; the thirteenth makes the list virtual.
  const isLong = rowCount > SHORT_LIST_ROWS;
  // Called through an arrow in the short list, because map would otherwise pass its own second
  // argument as isPassing.
  const renderRow = (index: number, isPassing = false) => {
    // With 3 chips and a rowCount of 4, index 3 finds nobody and becomes the rest row, while index
    // 2 is marked as the last attendee.
    const attendee = chips[index];
    const key = attendee ? attendee.id + attendee.email : 'rest';
    return (
      <AttendeeRow
        key={key}
        {...row}
        index={index}
        isPassing={isPassing}
        attendee={attendee}
        isLastAttendee={index === chips.length - 1}
      />
    );
  };

  return (
    <div
      ref={listRef}
      className={classNames(styles.chips, isLong && styles.long, hasThinScrollbar && customScroll)}
      style={{ height: `min(${height}, var(--list-height))` }}
      tabIndex={rowCount > ROWS_IN_SIGHT ? 0 : undefined}
      data-show-attendees-count={chips.length}
      {...getTestIdProps('attendees-container')}
    >
      <ul className={styles.rows} style={{ height }}>
        {isLong ? (
          <VirtualRows
            count={rowCount}
            overscan={OVERSCAN_ROWS}
            mayFollow={row.state === 'inviteFocused'}
            listRef={listRef}
            renderRow={renderRow}
          />
        ) : (
          range(rowCount).map((index) => renderRow(index))
        )}
      </ul>
    </div>
  );
});
