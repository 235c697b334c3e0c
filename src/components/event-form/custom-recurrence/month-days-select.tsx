/*
 * Draws one round button per day of the month and turns a press into a new list of days for the
 * recurrence. It keeps no state: the pressed look comes from `state.recurrence.monthdays`, and a
 * press goes out through `dispatch`.
 */
import { MONTH_DAY_NUMBERS } from '@/components/recurrence';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';
import { actions, type EditorProps } from './custom-recurrence-state';
import { RoundedButton } from './rounded-button';

export function MonthDaysSelect({ state, dispatch, report }: EditorProps) {
  const activeDays = state.recurrence.monthdays ?? [];

  const toggle = (toggled: number) => {
    const isAdded = !activeDays.includes(toggled);
    // Both branches build a new array, so the sorting in place below leaves the one in state
    // alone. With [5, 20], pressing 12 gives [5, 12, 20].
    const days = isAdded ? [...activeDays, toggled] : activeDays.filter((day) => day !== toggled);
    report(`_click_month_day_${toggled}_${isAdded}`);
    dispatch(actions.setMonthDays(days.sort((a, b) => a - b)));
  };

  return (
    <div className={styles.week} {...getTestIdProps('month-days')}>
      {MONTH_DAY_NUMBERS.map((day) => (
        <RoundedButton
          key={day}
          shape="circle"
          isActive={activeDays.includes(day)}
          testId={`day-${day}`}
          onClick={() => toggle(day)}
        >
          {day}
        </RoundedButton>
      ))}
    </div>
  );
}
