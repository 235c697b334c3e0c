/*
 * Shows a list of reminders and turns each edit into a new whole list for onChange. Every render
 * filters out the reminders that aren't shown, then pairs the rest with the rows of the last
 * render, so a row keeps its React key while the list changes around it. An edit goes through
 * dispatch, which runs the reducer on the shown ones and puts the hidden ones back. The ref holds
 * just keys and last values; the list itself belongs to the caller.
 */
import { subSeconds } from 'date-fns';
import { memo, useRef } from 'react';
import { FormField } from '@/components/controls';
import {
  DEFAULT_REMINDERS,
  filterFormReminders,
  isReminderShown,
  type Reminder,
} from '@/components/form-model';
import { isPastDate } from '@/config/user-time';
import { createUuid } from '@/foundation/ids';
import { formatMessage } from '@/foundation/messages';
import { omitTypename } from '@/foundation/plain-data';
import { useLatestCallback } from '@/foundation/state/react';
import { Icon24Add } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import { buildReminderIntervalOptions, buildReminderTypeOptions } from './reminder-options';
import { type ReminderRadars, ReminderRow } from './reminder-row';
import styles from './reminders.module.css';
import { RemindersHeader, type RemindersHeaderProps } from './reminders-header';
import {
  addReminder,
  changeReminder,
  deleteReminder,
  type RemindersAction,
  remindersReducer,
} from './reminders-reducer';

/**
 * Only takes the add button away; a longer list that comes in is still rendered in full.
 */
const MAX_REMINDERS = 6;

interface Row {
  readonly key: string;
  reminder: Reminder;
}

/**
 * A reminder has no identity but its values, and two may be equal. Not its place: when another device adds or deletes
 * one, what is being chosen for a reminder must not go to its neighbour.
 */
function followReminders(rows: readonly Row[], reminders: readonly Reminder[]): Row[] {
  const left = [...rows];
  return reminders.map((reminder) => {
    const index = left.findIndex(
      (row) => row.reminder.type === reminder.type && row.reminder.interval === reminder.interval,
    );
    // Taking the row out lets two equal reminders get two different rows. With rows of 900 and
    // 3600 seconds on one channel and a new list of just 3600, the second row is matched and keeps
    // its key, though its place is now 0.
    const [known] = index < 0 ? [] : left.splice(index, 1);
    return known ?? { key: createUuid(), reminder };
  });
}

export interface RemindersProps extends RemindersHeaderProps {
  reminders?: readonly Reminder[] | null;
  /** Gets the whole list, with the reminders that are not shown. */
  onChange: (reminders: Reminder[]) => void;
  /** The event's start, by which a reminder counts as sent. */
  eventTime?: Date;
  /** Their intervals are offered too. */
  calendarReminders?: readonly Reminder[] | null;
  isTitleShown?: boolean;
  showReminderList?: boolean;
  reminderTestId?: string;
  addButtonTestId?: string;
  handleScrollChange?: (isScrollEnabled: boolean) => void;
  radars?: ReminderRadars;
}

/** The reminders of an event, or those that a calendar gives to its new events. */
export const Reminders = memo(function Reminders({
  reminders,
  onChange,
  eventTime,
  calendarReminders,
  isTitleShown = true,
  showReminderList = true,
  reminderTestId,
  addButtonTestId,
  handleScrollChange,
  radars,
  ...header
}: RemindersProps) {
  const shown = filterFormReminders(reminders ?? []);
  const typeOptions = buildReminderTypeOptions(shown);
  const intervalOptions = buildReminderIntervalOptions([...shown, ...(calendarReminders ?? [])]);

  const rowsRef = useRef<Row[]>([]);
  // The rows come out in the order of shown, so an index in one is an index in the other.
  rowsRef.current = followReminders(rowsRef.current, shown);

  const dispatch = (action: RemindersAction) => {
    const hidden = reminders?.filter((reminder) => !isReminderShown(reminder)) ?? [];
    // The hidden ones go behind the shown ones, wherever they stood before.
    onChange([...remindersReducer(shown, action), ...omitTypename(hidden)]);
  };
  const change = useLatestCallback((row: Row, reminder: Reminder) => {
    const index = rowsRef.current.indexOf(row);
    // Written before the list goes up, so that when it comes back the next render finds this row
    // by its new values; otherwise it would get a new key and React would mount it afresh, losing
    // the focus.
    row.reminder = reminder;
    // It may have been deleted elsewhere while its time was being typed.
    dispatch(index < 0 ? addReminder(reminder) : changeReminder({ index, reminder }));
  });
  const add = () => {
    radars?.clickReminderAdd?.();
    // Repeats the last shown reminder, or takes the first default if there is none, so equal
    // reminders are to be expected.
    dispatch(addReminder(shown[shown.length - 1] ?? DEFAULT_REMINDERS[0]));
  };

  // A reminder is past once the start less its interval is: with a start at 12:00 and 900 seconds,
  // that moment is 11:45. Without eventTime none counts as past.
  const rows = rowsRef.current.map((row, index) => (
    <ReminderRow
      key={row.key}
      reminder={row.reminder}
      typeOptions={typeOptions}
      intervalOptions={intervalOptions}
      isEditable={header.isEditable}
      isPast={eventTime !== undefined && isPastDate(subSeconds(eventTime, row.reminder.interval))}
      testId={reminderTestId && `${reminderTestId}-${row.reminder.interval}-${row.reminder.type}`}
      reminderRadars={radars}
      handleScrollChange={handleScrollChange}
      onChange={(changed) => change(row, changed)}
      onDelete={() => {
        radars?.clickReminderDelete?.();
        // Drops this very row before the new list arrives. Matching by value alone would, after
        // the first of two equal reminders is deleted, leave its key with the second.
        rowsRef.current = rowsRef.current.filter((other) => other !== row);
        dispatch(deleteReminder(index));
      }}
    />
  ));

  return (
    <section aria-label={formatMessage(messages.title)}>
      {isTitleShown && <RemindersHeader {...header} />}
      {showReminderList && rows}
      {showReminderList && header.isEditable && shown.length < MAX_REMINDERS && (
        <FormField icon={<Icon24Add />}>
          <button
            type="button"
            className={styles.add}
            onClick={add}
            {...getTestIdProps(addButtonTestId && `${addButtonTestId}-button`)}
          >
            {formatMessage(messages.add)}
          </button>
        </FormField>
      )}
    </section>
  );
});
