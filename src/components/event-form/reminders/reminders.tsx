import { subSeconds } from 'date-fns';
import { memo, useState } from 'react';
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

const MAX_REMINDERS = 6;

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

  // A reminder has no identity but its place, and two may be equal.
  const [keys] = useState<string[]>([]);
  while (keys.length < shown.length) keys.push(createUuid());
  keys.length = shown.length;

  const dispatch = (action: RemindersAction) => {
    const hidden = reminders?.filter((reminder) => !isReminderShown(reminder)) ?? [];
    onChange([...remindersReducer(shown, action), ...omitTypename(hidden)]);
  };
  const add = () => {
    radars?.clickReminderAdd?.();
    dispatch(addReminder(shown[shown.length - 1] ?? DEFAULT_REMINDERS[0]));
  };

  const rows = shown.map((reminder, index) => (
    <ReminderRow
      key={keys[index]}
      reminder={reminder}
      typeOptions={typeOptions}
      intervalOptions={intervalOptions}
      isEditable={header.isEditable}
      isPast={eventTime !== undefined && isPastDate(subSeconds(eventTime, reminder.interval))}
      testId={reminderTestId && `${reminderTestId}-${reminder.interval}-${reminder.type}`}
      reminderRadars={radars}
      handleScrollChange={handleScrollChange}
      onChange={(changed) => dispatch(changeReminder({ index, reminder: changed }))}
      onDelete={() => {
        radars?.clickReminderDelete?.();
        keys.splice(index, 1);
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
