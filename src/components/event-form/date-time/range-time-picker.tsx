/*
 * Binds one end of the range to the generic time picker. It selects the text, options, handlers
 * and radar for the start or the end, and turns the list's opening and closing into a message on
 * whether the form may scroll.
 */
import { formatTime, getEndTimeOptions, getStartTimeOptions } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';
import type { DateTimeInputProps } from './date-time-input-props';
import { TimePicker } from './time-picker';

interface RangeTimePickerProps extends DateTimeInputProps {
  end: 'start' | 'end';
  menuLeft?: boolean;
}

/** One end of the range as a typed time with a list, for where the system has no picker to offer. */
export function RangeTimePicker({
  end,
  menuLeft,
  controls,
  radars,
  readOnly,
  handleScrollChange,
}: RangeTimePickerProps) {
  const range = controls.currentDateValues;
  const isStart = end === 'start';
  const text = isStart ? controls.inputFrom : controls.inputTo;
  // The text differs from the stored time until it is committed. With 10:00 stored and "10:3" in
  // the box, no option is marked as selected, so the list also does not scroll to one.
  const isTyping = text !== formatTime(isStart ? range.from : range.to);
  // Start times depend on the start alone, while end times need the whole range.
  const options = isStart ? getStartTimeOptions(range.from) : getEndTimeOptions(range);

  return (
    <TimePicker
      testId={`time-${end}`}
      label={formatMessage(isStart ? messages.startTime : messages.endTime)}
      options={isTyping ? options.map((option) => ({ ...option, selected: false })) : options}
      inputValue={text}
      readOnly={readOnly}
      menuLeft={menuLeft}
      onInputChange={isStart ? controls.handleInputFrom : controls.handleInputTo}
      onInputBlur={isStart ? controls.handleInputFromBlur : controls.handleInputToBlur}
      onOptionChange={isStart ? controls.handleTimeFrom : controls.handleTimeTo}
      onClick={isStart ? radars.clickTimeFrom : radars.clickTimeTo}
      onOpen={() => handleScrollChange?.(false)}
      onClose={() => handleScrollChange?.(true)}
    />
  );
}
