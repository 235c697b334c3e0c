/*
 * Offers three ways to repeat an event monthly: on the start date's number, on its weekday within
 * the month, or on several chosen numbers. Each option carries a ready action that is dispatched
 * when it is pressed. Which option is lit is local state, set once from the recurrence, and the
 * last option also opens the grid of month days.
 */
import { useState } from 'react';
import {
  getWeekdayOccurrence,
  getWeekdayOfDate,
  ORDINAL_WORDS,
  RecurrenceOption,
  WEEKDAY_GENDER,
  WEEKDAY_WORD_FORMS,
} from '@/components/recurrence';
import { formatMessage } from '@/foundation/messages';
import { capitalize } from '@/foundation/text';
import styles from './custom-recurrence.module.css';
import { actions, type CustomRecurrenceState, type EditorProps } from './custom-recurrence-state';
import { messages } from './messages';
import { MonthDaysSelect } from './month-days-select';
import { RoundedButton } from './rounded-button';

function getOptions(date: Date) {
  const day = getWeekdayOfDate(date);
  const offset = getWeekdayOccurrence(date);
  // The first and the last option share this action, so choosing one's own days begins with the
  // start day alone: an event on the 15th gives [15].
  const onStartDay = actions.setMonthDays([date.getDate()]);
  return [
    {
      key: RecurrenceOption.EVERYMONTH,
      label: formatMessage(messages.onMonthDay, { day: date.getDate() }),
      action: onStartDay,
    },
    {
      key: RecurrenceOption.EVERYMONTHWEEKDAY,
      label: `${capitalize(ORDINAL_WORDS[offset]?.[WEEKDAY_GENDER[day]] ?? '')} ${WEEKDAY_WORD_FORMS[day].nominativeSingle}`,
      action: actions.setWeekdays([{ day, offset }]),
    },
    {
      key: RecurrenceOption.EVERYMONTHCUSTOM,
      label: formatMessage(messages.onChosenDays),
      action: onStartDay,
    },
  ];
}

/**
 * Weekdays win over month days, and an empty list counts as none. Month days [10] open the first
 * option, while [10, 20] open the one with the grid.
 */
function getOpeningOption({ recurrence: { weekdays, monthdays } }: CustomRecurrenceState): RecurrenceOption {
  if (weekdays?.length) return RecurrenceOption.EVERYMONTHWEEKDAY;
  return monthdays && monthdays.length > 1 ? RecurrenceOption.EVERYMONTHCUSTOM : RecurrenceOption.EVERYMONTH;
}

export function MonthlyRecurrenceSelect(props: EditorProps) {
  const { state, dispatch, report } = props;
  // Not worked out from the rule: one chosen day looks the same under the first option and the last.
  const [activeKey, setActiveKey] = useState(() => getOpeningOption(state));

  return (
    <>
      <div className={styles.options}>
        {getOptions(state.date).map(({ key, label, action }) => (
          <RoundedButton
            key={key}
            shape="ellipse"
            isActive={key === activeKey}
            testId={key}
            onClick={() => {
              // Dispatching again for the lit option would put the start day back as the only one
              // and lose the days picked in the grid.
              if (key === activeKey) return;
              setActiveKey(key);
              report(`_select_${key}`);
              dispatch(action);
            }}
          >
            {label}
          </RoundedButton>
        ))}
      </div>
      {activeKey === RecurrenceOption.EVERYMONTHCUSTOM && <MonthDaysSelect {...props} />}
    </>
  );
}
