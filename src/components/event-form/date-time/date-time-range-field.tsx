/*
 * Connects the date and time row to the event form. The outer field picks the state to show and
 * hands its range down as separate props; the memoized inner one builds the controls and radars,
 * then draws the layout for touch or for a pointer. A change travels back through `onChange`,
 * which moves the calendar's date if needed and merges the range into the form state.
 */
import { isSameDay } from 'date-fns';
import { memo } from 'react';
import { FormField, type FormFieldProps } from '@/components/controls';
import {
  type DateTimeRange,
  type EventFormMode,
  type EventFormState,
  getLocalStart,
  type SetEventFormState,
  useDateTimeRange,
} from '@/components/form-model';
import { useDateTimeRadars, useEventFormRadars, useEventFormState } from '@/components/form-services';
import { CalendarType, EventFormFocusField } from '@/config';
import { IS_TOUCH } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { classNames } from '@/kit';
import { Icon24Clock } from '@/kit/icons';
import { lazyComponent } from '@/shell/lazy';
import { useViewContext } from '@/ui/view-state';
import styles from './date-time.module.css';
import { NativeDateTimeInput } from './native-date-time-input';

/**
 * Loaded on demand, since a touch device draws the native layout and never needs this one.
 */
const DateTimeInput = lazyComponent(() => import('./date-time-input').then((code) => code.DateTimeInput));

/**
 * `readOnly` only changes the styling of the content here; the inputs inside must be locked by
 * their own prop.
 */
export function DateTimeFormField({ readOnly = false, ...rest }: FormFieldProps & { readOnly?: boolean }) {
  return (
    <FormField icon={<Icon24Clock />} classNameContent={classNames(readOnly && styles.readOnly)} {...rest} />
  );
}

interface DateTimeRangeFieldProps {
  /** Without it the row shows the event as the form opened. */
  currentFormState?: EventFormState;
  setCurrentFormState?: SetEventFormState;
  readOnly?: boolean;
  handleScrollChange?: (isScrollEnabled: boolean) => void;
}

interface DateTimeRangeInputsProps extends DateTimeRange, Omit<DateTimeRangeFieldProps, 'currentFormState'> {
  mode: EventFormMode | null;
  autoFocus: boolean;
  isTask: boolean;
}

/**
 * Getting the range, mode and flags as single props lets memo skip a render when another field of
 * the form changes. Passing the whole form state would defeat that.
 */
const DateTimeRangeInputs = memo(function DateTimeRangeInputs({
  from,
  to,
  fullDay,
  mode,
  readOnly = false,
  setCurrentFormState = noop,
  ...layout
}: DateTimeRangeInputsProps) {
  const { setSelectedAndViewDate } = useViewContext();
  const radars = useDateTimeRadars(mode, useEventFormRadars(mode).sendRadar);
  const range = { from, to, fullDay };

  const onChange = (next: DateTimeRange) => {
    // For a calendar that stands behind the form. On a phone none does, and nobody hears it.
    if (!isSameDay(getLocalStart(next), getLocalStart(range))) setSelectedAndViewDate(getLocalStart(next));
    // Merges into the latest state, so edits to other fields survive. Without a setter the default
    // `noop` drops the change.
    setCurrentFormState((state) => ({ ...state, ...next }));
  };
  const controls = useDateTimeRange({ range, onChange, radars });

  const Layout = IS_TOUCH ? NativeDateTimeInput : DateTimeInput;
  return <Layout {...layout} controls={controls} radars={radars} readOnly={readOnly} />;
});

export function DateTimeRangeField({ currentFormState, ...rest }: DateTimeRangeFieldProps) {
  const { initialFormState, autoFocusField, mode } = useEventFormState();
  // The form's opening state stands in when no current one is passed, and the calendar type is
  // read from the same state as the range.
  const { from, to, fullDay, calendar } = currentFormState ?? initialFormState;
  return (
    <DateTimeRangeInputs
      {...rest}
      from={from}
      to={to}
      fullDay={fullDay}
      mode={mode}
      autoFocus={autoFocusField === EventFormFocusField.dateStart}
      isTask={calendar.type === CalendarType.TASKS}
    />
  );
}
