/*
 * Draws one calendar row: a checkbox for showing its events, the title, and the share and edit
 * buttons where they apply. The row holds no state of its own. A click changes the shared state of
 * hidden calendars, and the new value returns through isHidden.
 */
import { memo } from 'react';
import type { ListedCalendar } from '@/client/models';
import { CalendarType } from '@/config';
import { SHARED_CLND } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { classNames, IconButton, Text } from '@/kit';
import { Icon16Done, Icon24Edit } from '@/kit/icons';
import { hideCalendar, showCalendar } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { SharePopover } from '../sharing/share-popover';
import styles from './calendar-field.module.css';

/**
 * Rows are memoised with a shallow comparison, so a fresh object or function passed on each render
 * makes the row draw again.
 */
interface CalendarFieldProps {
  calendar: ListedCalendar;
  /**
   * Comes ready from the list and is used as it is in the labels, the share popover and most test
   * ids. Holiday calendars use their uid in the row's test id instead.
   */
  title: string;
  /**
   * Showing and hiding go by the type of the group the row stands in, while editing and sharing go
   * by the calendar's own type. Keep the two apart when changing the handlers.
   */
  groupType: CalendarType;
  /**
   * The checkbox is the inverse of this: true means unticked, and a change then calls
   * showCalendar.
   */
  isHidden: boolean;
  /** Without it the calendar cannot be edited. */
  onEdit?: (uid: string, type: CalendarType) => void;
}

export const CalendarField = memo(function CalendarField({
  calendar,
  title,
  groupType,
  isHidden,
  onEdit,
}: CalendarFieldProps) {
  const { uid, type, color } = calendar;

  return (
    <div
      className={styles.row}
      data-hidden={Number(isHidden)}
      data-color={color}
      {...getTestIdProps(`calendar-field:${type === CalendarType.HOLIDAYS ? uid : title}`)}
    >
      <label className={classNames(styles.choice, isHidden && styles.hidden)}>
        <input
          type="checkbox"
          className={styles.input}
          checked={!isHidden}
          onChange={() => void (isHidden ? showCalendar : hideCalendar)({ uid, type: groupType })}
        />
        <span
          aria-hidden
          className={styles.box}
          style={{ color: color ?? undefined }}
          {...getTestIdProps('checkbox')}
        >
          {!isHidden && <Icon16Done className={styles.mark} />}
        </span>
        <Text Component="span" className={styles.title}>
          {title}
        </Text>
      </label>
      {SHARED_CLND && type === CalendarType.PERSONAL && (
        <SharePopover uid={uid} title={title} isShared={Boolean(calendar.sharingToken?.token)} />
      )}
      {onEdit && (
        <IconButton
          label={formatMessage(messages.editCalendar, { title })}
          onClick={() => onEdit(uid, type)}
          {...getTestIdProps('edit-calendar')}
        >
          <Icon24Edit width={18} height={18} />
        </IconButton>
      )}
    </div>
  );
});
