/*
 * Draws the frequency, interval and end of a rule as a row of inputs, holding no state of its own.
 * Values come from the editor's state, and each change goes back as an action for the reducer,
 * which keeps the rule and its end type in step. Clicks and choices are also reported as
 * statistics. The field for the end depends on the end type: a date picker, a number or nothing.
 */
import { DatePicker, FixedObjectSelect } from '@/components/controls';
import { RecurrenceFreq } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';
import { actions, type EditorProps, RecurrenceUntilType } from './custom-recurrence-state';
import { messages } from './messages';
import { NumberInput } from './number-input';

/**
 * Shared by the interval and the number of repeats, so both run from 1 to 999.
 */
const numberLimits = { min: 1, max: 999 };
const frequencies = [
  RecurrenceFreq.DAILY,
  RecurrenceFreq.WEEKLY,
  RecurrenceFreq.MONTHLY,
  RecurrenceFreq.YEARLY,
];

/**
 * The key doubles as the name of the message, so a new frequency or end type needs a message under
 * the same key.
 */
function toOption<Key extends RecurrenceFreq | RecurrenceUntilType>(key: Key) {
  return { key, label: formatMessage(messages[key]) };
}

/** The rule as one sentence with its changeable words. */
export function CustomRecurrenceMainSelects({ state, dispatch, report }: EditorProps) {
  const { recurrence, untilType, date } = state;
  const { freq, interval, count, until } = recurrence;
  const freqOptions = frequencies.map(toOption);
  // The menu follows the order in which the constant is declared: COUNT, DATE, INFINITY.
  const untilOptions = Object.values(RecurrenceUntilType).map(toOption);
  // "Every" has to agree with the unit in gender: in Russian the week is feminine, while day,
  // month and year are masculine.
  const every = freq === RecurrenceFreq.WEEKLY ? messages.everyFeminine : messages.everyMasculine;

  // While a number field is empty the reducer keeps the last number in the rule, so `initialValue`
  // does not change and only the validity flag marks the field.
  return (
    <div className={styles.sentence}>
      <span>{`${formatMessage(messages.repeat)} ${formatMessage(every)}`}</span>
      <NumberInput
        {...numberLimits}
        initialValue={interval || 1}
        isInvalid={!state.isIntervalValid}
        label={formatMessage(messages.intervalLabel)}
        testId="interval-input"
        onChange={(value) => dispatch(actions.setInterval(value))}
        onClick={() => report('_click_interval')}
      />
      <FixedObjectSelect
        options={freqOptions}
        value={freqOptions.find(({ key }) => key === freq)}
        getOptionValue={({ key }) => key}
        onChange={({ key }) => {
          // Choosing the current frequency again leaves the state as it is, but is still reported.
          dispatch(actions.setFreq(key));
          report(`_select_freq_${key.toLowerCase()}`);
        }}
        aria-label={formatMessage(messages.freqLabel)}
        containerTestId="freq-select"
        optionsTestIdPrefix="rec-freq"
        {...getTestIdProps(`freq-select:${freq}`)}
      />
      <span className={styles.end}>
        {formatMessage(messages.until)}
        {untilType === RecurrenceUntilType.DATE && until && (
          <DatePicker
            date={until}
            fullDay={false}
            minDate={date}
            onChange={(day) => dispatch(actions.setUntil(day))}
          />
        )}
        {untilType === RecurrenceUntilType.COUNT && (
          <NumberInput
            {...numberLimits}
            initialValue={count || 1}
            isInvalid={!state.isUntilCountValid}
            label={formatMessage(messages.countLabel)}
            testId="count-input"
            onChange={(value) => dispatch(actions.setCount(value))}
            onClick={() => report('_click_count')}
          />
        )}
        <FixedObjectSelect
          options={untilOptions}
          value={untilOptions.find(({ key }) => key === untilType)}
          getOptionValue={({ key }) => key}
          onChange={({ key }) => {
            dispatch(actions.setUntilType(key));
            // The key becomes part of the statistic's name: DATE gives `_select_until_type_date`.
            // Renaming a key would rename the statistic.
            report(`_select_until_type_${key.toLowerCase()}`);
          }}
          aria-label={formatMessage(messages.untilLabel)}
          containerTestId="until-select"
          optionsTestIdPrefix="rec-type"
          {...getTestIdProps(`until-select:${untilType}`)}
        />
      </span>
    </div>
  );
}
