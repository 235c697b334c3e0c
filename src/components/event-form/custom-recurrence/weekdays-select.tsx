/*
 * Lets the user pick the weekdays of a weekly recurrence, with one button per day. The chosen days
 * are read from the recurrence state, and each press dispatches the whole new list as weekday
 * entries. The event's own weekday stands in when the recurrence names no days.
 */
import { getWeekdayOfDate, toWeekdayEntries } from '@/components/recurrence';
import type { WeekDayName } from '@/config';
import { WEEKDAYS } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';
import { actions, type EditorProps } from './custom-recurrence-state';
import { messages } from './messages';
import { RoundedButton } from './rounded-button';

export function WeekdaysSelect({ state, dispatch, report }: EditorProps) {
  const startDay = getWeekdayOfDate(state.date);
  const activeDays = state.recurrence.weekdays?.map(({ day }) => day) ?? [startDay];

  const toggle = (toggled: WeekDayName) => {
    const isAdded = !activeDays.includes(toggled);
    // Filtering WEEKDAYS instead of appending keeps the days in that constant's order, whatever
    // the order of presses: MO and FR with WE pressed give MO, WE, FR.
    const days = WEEKDAYS.filter((day) => (day === toggled ? isAdded : activeDays.includes(day)));
    // A week needs a day: taking the last one away brings back the event's own.
    if (days.length > 0) report(`_click_weekday_${toggled.toLowerCase()}_${isAdded}`);
    // Dispatched even when the last day was taken away, though that press is not reported.
    dispatch(actions.setWeekdays(toWeekdayEntries(days.length > 0 ? days : [startDay])));
  };

  return (
    <div className={styles.week} {...getTestIdProps('weekdays')}>
      {WEEKDAYS.map((day) => (
        <RoundedButton
          key={day}
          shape="ellipse"
          isActive={activeDays.includes(day)}
          testId={`weekday-${day}`}
          onClick={() => toggle(day)}
        >
          {formatMessage(messages[day])}
        </RoundedButton>
      ))}
    </div>
  );
}
