/*
 * Draws one row of the attendee list: a chip for a loaded person, otherwise a skeleton or an error
 * with a retry button. Rows are placed by their index and not by the flow of the list, so a
 * virtual list can leave out the others without moving this one.
 */
import { memo } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { Icon24Error } from '@/kit/icons';
import { AppSubhead, SkeletonRow } from '@/ui/elements';
import { withStopPropagation } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { AttendeeChip, type AttendeeChipProps } from '../chip/attendee-chip';
import { messages } from '../messages';
import type { AttendeesSelectState } from './attendees-select-props';
import styles from './picker.module.css';

export interface StateChipProps extends Omit<AttendeeChipProps, 'mode'> {
  state: AttendeesSelectState;
}

/**
 * The retry click is kept from the elements around it, so it doesn't also count as a click on the
 * picker.
 */
function AttendeesLoadingError({ onRetry }: { onRetry: () => void }) {
  return (
    <div role="alert" className={styles.loadError} {...getTestIdProps('attendees-load-error')}>
      <Icon24Error width={20} height={20} className={styles.loadErrorIcon} />
      <AppSubhead Component="span">{formatMessage(messages.loadFailed)}</AppSubhead>
      <Button mode="tertiary" onClick={withStopPropagation(onRetry)}>
        {formatMessage(messages.retry)}
      </Button>
    </div>
  );
}

interface AttendeeRowProps extends Omit<StateChipProps, 'attendee'> {
  index: number;
  /** Without one, the row stands for those who have not been loaded. */
  attendee: StateChipProps['attendee'] | undefined;
  /** The list is scrolling past it: it may never be looked at, so its picture is not loaded yet. */
  isPassing: boolean;
  /**
   * Matters only for a row without an attendee; loaded people keep their chips after a failure.
   */
  hasFailed: boolean;
  onRetry: () => void;
}

export const AttendeeRow = memo(function AttendeeRow({
  index,
  attendee,
  isPassing,
  hasFailed,
  onRetry,
  showDelete,
  state,
  ...chip
}: AttendeeRowProps) {
  // In the collapsed picker the chips are dark and can't take focus. Virtual and editable
  // attendees get a delete button even when showDelete is off.
  const isCollapsed = state === 'initial';
  const rest = hasFailed ? (
    <AttendeesLoadingError onRetry={onRetry} />
  ) : (
    <SkeletonRow withAvatar className={styles.skeleton} />
  );
  // The offset is the index times the row height, so row 3 starts three heights down.
  return (
    <li className={styles.row} style={{ top: `calc(${index} * var(--row-height))` }}>
      {attendee ? (
        <AttendeeChip
          {...chip}
          mode={isCollapsed ? 'dark' : 'light'}
          isFocusable={!isCollapsed}
          attendee={attendee}
          withoutPicture={isPassing}
          showDelete={showDelete || attendee.isVirtual || attendee.isEditable}
          testId={`attendees-chip-${attendee.email}${attendee.isOrganizer ? '-organizer' : ''}`}
          deleteIconTestId="delete"
        />
      ) : (
        rest
      )}
    </li>
  );
});
