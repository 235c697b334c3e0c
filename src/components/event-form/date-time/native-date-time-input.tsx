import { set } from 'date-fns';
import { useId } from 'react';
import { parseIsoDay } from '@/components/controls';
import { formatTime } from '@/components/form-model';
import { IS_NATIVE_TIME_PICKER } from '@/config/constants';
import { formatShortDate } from '@/config/date-texts';
import { toIsoDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { Switch } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './date-time.module.css';
import type { DateTimeInputProps } from './date-time-input-props';
import { NativeDateTimePicker } from './native-date-time-picker';

const RangeTimePicker = lazyComponent(() =>
  import('./range-time-picker').then((code) => code.RangeTimePicker),
);

function withTime(date: Date, time: string): Date {
  const [hours, minutes] = time.split(':').map(Number);
  return set(date, { hours, minutes });
}

function TimeControl(props: DateTimeInputProps & { end: 'start' | 'end' }) {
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
      // Only the end: a picker that honours the limit would not let the start move earlier.
      min={isStart || controls.showDateTo ? undefined : formatTime(from)}
      disabled={readOnly}
      onClick={isStart ? radars.clickTimeFrom : radars.clickTimeTo}
      onChange={(time) => onPick(withTime(date, time))}
    />
  );
}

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

export function NativeDateTimeInput(props: DateTimeInputProps) {
  const { controls, radars, readOnly, autoFocus } = props;
  const { localStart: start, dateToPlaceholder: end, currentDateValues } = controls;
  const { fullDay } = currentDateValues;

  return (
    <>
      <div className={styles.line}>
        <span className={styles.label}>{formatMessage(messages.start)}</span>
        <span className={styles.values}>
          <NativeDateTimePicker
            type="date"
            testId="date-native-start"
            aria-label={formatMessage(messages.startDate)}
            text={formatShortDate(start)}
            value={toIsoDate(start)}
            disabled={readOnly}
            autoFocus={autoFocus}
            onClick={radars.clickDateFrom}
            onChange={(day) => controls.handleDateFrom(parseIsoDay(start, day))}
          />
          {!fullDay && <TimeControl {...props} end="start" />}
        </span>
      </div>
      <div className={styles.line}>
        <span className={styles.label}>{formatMessage(messages.end)}</span>
        <span className={styles.values}>
          <NativeDateTimePicker
            type="date"
            testId="date-native-end"
            aria-label={formatMessage(messages.endDate)}
            text={formatShortDate(end)}
            value={toIsoDate(end)}
            min={toIsoDate(start)}
            disabled={readOnly}
            onClick={radars.clickDateTo}
            onChange={(day) => controls.handleDateTo(parseIsoDay(end, day))}
          />
          {!fullDay && <TimeControl {...props} end="end" />}
        </span>
      </div>
      {(!readOnly || fullDay) && <FullDaySwitch {...props} />}
    </>
  );
}
