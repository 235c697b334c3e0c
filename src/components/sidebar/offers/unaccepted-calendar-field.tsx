/*
 * Draws one offered calendar with its owner's avatar, as a checkbox row when a choice is possible
 * and as plain text otherwise.
 */
import type { ListedCalendar } from '@/client/models';
import { Checkbox, Text } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { getCalendarTitle } from '@/ui/text';
import { OwnerAvatar } from './owner-avatar';
import styles from './unaccepted-calendars.module.css';

interface UnacceptedCalendarFieldProps {
  calendar: ListedCalendar;
  /**
   * Has no effect without onToggle. The parent keeps the selection, so the tick changes when this
   * prop does.
   */
  isChecked: boolean;
  /** Without it the row has no checkbox. */
  onToggle?: (uid: string) => void;
}

export function UnacceptedCalendarField({ calendar, isChecked, onToggle }: UnacceptedCalendarFieldProps) {
  const { uid } = calendar;
  const title = getCalendarTitle(calendar.title);
  // Built once for both branches, so the title keeps the same test id with or without a checkbox.
  // The uid in it tells apart calendars with equal titles.
  const titleText = <span {...getTestIdProps(`unaccepted-calendar-title-${title}-${uid}`)}>{title}</span>;

  return (
    <div className={styles.row} data-role="unaccepted-calendar" {...getTestIdProps(uid)}>
      {onToggle ? (
        <Checkbox
          className={styles.choice}
          checked={isChecked}
          onChange={() => onToggle(uid)}
          {...getTestIdProps(`unaccepted-calendar-checkbox-${uid}`)}
        >
          {titleText}
        </Checkbox>
      ) : (
        <Text className={styles.title}>{titleText}</Text>
      )}
      <OwnerAvatar calendar={calendar} />
    </div>
  );
}
