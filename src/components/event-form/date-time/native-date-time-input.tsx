/*
 * Lays out the range as two lines, start and end, followed by a full-day switch, using the
 * system's date and time pickers. Each line chooses its value, handler and radar by its `end`, and
 * adds a time control unless the event lasts the full day. Where the system's time picker is not
 * to be used, the typed one with a list takes its place. Values pass to the pickers as text and
 * are turned back into dates before they reach `controls`.
 */
import { set } from 'date-fns';
import { useId } from 'react';
import { parseIsoDay } from '@/components/controls';
import { formatTime } from '@/components/form-model';
import { IS_NATIVE_TIME_PICKER } from '@/config/constants';
import { formatShortDate } from '@/config/date-texts';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames, Switch } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './date-time.module.css';
import type { DateTimeInputProps } from './date-time-input-props';
import { NativeDateTimePicker } from './native-date-time-picker';

/**
 * Fetched only when the typed time picker is drawn, so devices with a native one do not load it.
 */
const RangeTimePicker = lazyComponent(() =>
  import('./range-time-picker').then((code) => code.RangeTimePicker),
);

/**
 * "09:30" sets hours 9 and minutes 30 on a copy and keeps the day and seconds of `date`. The text
 * must not be empty, which holds because the picker does not report a cleared input.
 */
function withTime(date: Date, time: string): Date {
  const [hours, minutes] = time.split(':').map(Number);
  return set(date, { hours, minutes });
}

function TimeControl(props: DateTimeInputProps & { end: 'start' | 'end' }) {
  // This check must stay ahead of the native branch: the fallback takes the same props and works
  // out its own value and handlers from `end`.
  if (!IS_NATIVE_TIME_PICKER) return <RangeTimePicker {...props} menuLeft />;
  const { end, controls, radars, readOnly } = props;
  const { from, to } = controls.currentDateValues;
  const isStart = end === 'start';
  const date = isStart ? from : to;
  const onPick = isStart ? controls.handleTimeFrom : controls.handleTimeTo;
  return (
    <NativeDateTimePicker
      type="time"
      testId={`time-native-${end}`}
      aria-label={formatMessage(isStart ? messages.startTime : messages.endTime)}
      text={formatTime(date)}
      value={formatTime(date)}
      disabled={readOnly}
      onClick={isStart ? radars.clickTimeFrom : radars.clickTimeTo}
      onChange={(time) => onPick(withTime(date, time))}
    />
  );
}

/**
 * The label and the switch are tied by a generated id, so a press on the text toggles the switch
 * too. Tasks and events get different wording.
 */
function FullDaySwitch({ controls, readOnly, isTask }: DateTimeInputProps) {
  const { fullDay } = controls.currentDateValues;
  const label = formatMessage(isTask ? messages.fullDayTask : messages.fullDayEvent);
  const id = useId();
  return (
    <div
      className={styles.line}
      {...getTestIdProps('fullday-switch')}
      {...getTestDataProps({ 'data-checked': fullDay })}
    >
      <label htmlFor={id} className={styles.label}>
        {label}
      </label>
      <Switch
        id={id}
        checked={fullDay}
        disabled={readOnly}
        onChange={(event) => controls.handleFullDayChange(event.target.checked)}
        {...getTestIdProps('fullday-switch-input')}
      />
    </div>
  );
}

/**
 * Draws either end of the range. Only the end line gets a `min`, the start day, so that the system
 * picker does not offer an earlier one; only the start line may take the focus on opening.
 */
function MomentLine(props: DateTimeInputProps & { end: 'start' | 'end' }) {
  const { end, controls, radars, readOnly, autoFocus } = props;
  const isStart = end === 'start';
  const first = controls.localStart;
  // The dates shown come from `controls`, not straight from the range, whereas the time control
  // reads `from` and `to` of the current values.
  const date = isStart ? first : controls.dateToPlaceholder;
  const onPick = isStart ? controls.handleDateFrom : controls.handleDateTo;
  const { fullDay } = controls.currentDateValues;
  return (
    <div className={classNames(styles.line, !fullDay && styles.timed)}>
      <span className={styles.label}>{formatMessage(isStart ? messages.start : messages.end)}</span>
      <span className={styles.values}>
        <NativeDateTimePicker
          type="date"
          testId={`date-native-${end}`}
          aria-label={formatMessage(isStart ? messages.startDate : messages.endDate)}
          text={formatShortDate(date)}
          value={toIsoDate(date)}
          min={isStart ? undefined : toIsoDate(first)}
          disabled={readOnly}
          autoFocus={isStart && autoFocus}
          onClick={isStart ? radars.clickDateFrom : radars.clickDateTo}
          onChange={(day) => onPick(parseIsoDay(date, day))}
        />
        {!fullDay && <TimeControl {...props} />}
      </span>
    </div>
  );
}

/**
 * A read-only timed event gets no switch, as there is nothing to tell or change; a read-only
 * full-day event shows it disabled.
 */
export function NativeDateTimeInput(props: DateTimeInputProps) {
  return (
    <>
      <MomentLine {...props} end="start" />
      <MomentLine {...props} end="end" />
      {(!props.readOnly || props.controls.currentDateValues.fullDay) && <FullDaySwitch {...props} />}
    </>
  );
}
