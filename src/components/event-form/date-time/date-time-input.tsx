/*
 * Lays out the start and end of an event as one row of date pickers, time pickers and a full-day
 * checkbox. All values and change handlers come from `controls`, so the row holds no state, and
 * `radars` hears the clicks. A full-day event loses both time pickers but always shows its end
 * date.
 */
import { DatePicker } from '@/components/controls';
import { EM_DASH, formatMessage } from '@/foundation/messages';
import { Checkbox } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './date-time.module.css';
import type { DateTimeInputProps } from './date-time-input-props';
import { RangeTimePicker } from './range-time-picker';

/** The range in one line, for a pointer and a keyboard. */
export function DateTimeInput(props: DateTimeInputProps) {
  const { controls, radars, readOnly, autoFocus, handleScrollChange } = props;
  // `localStart` is both the start shown and the earliest day that the end picker offers, so
  // moving the start moves that limit too.
  const { localStart, dateToPlaceholder, showDateTo } = controls;
  const { fullDay } = controls.currentDateValues;
  const picker = { fullDay, readOnly, handleScrollChange };
  // A full-day event keeps its checkbox even when read-only, where it is disabled but still tells
  // the state. A timed one shows it only while editable and without a separate end date.
  const hasCheckbox = fullDay || (!readOnly && !showDateTo);

  return (
    <div className={styles.sentence}>
      <DatePicker
        {...picker}
        testId="date-start"
        date={localStart}
        autoFocus={autoFocus}
        onChange={controls.handleDateFrom}
        onClick={radars.clickDateFrom}
      />
      {!fullDay && <RangeTimePicker {...props} end="start" />}
      {EM_DASH}
      {(showDateTo || fullDay) && (
        <DatePicker
          {...picker}
          testId="date-end"
          date={dateToPlaceholder}
          minDate={localStart}
          onChange={controls.handleDateTo}
          onClick={radars.clickDateTo}
        />
      )}
      {!fullDay && <RangeTimePicker {...props} end="end" />}
      {hasCheckbox && (
        <Checkbox
          checked={fullDay}
          disabled={readOnly}
          hasHover={false}
          hasActive={false}
          onChange={(event) => controls.handleFullDayChange(event.target.checked)}
          {...getTestIdProps('fullday-checkbox')}
        >
          {formatMessage(messages.fullDay)}
        </Checkbox>
      )}
    </div>
  );
}
