/*
 * Shows the editor for a custom rule and hands the result to its caller. The reducer's state feeds
 * the sentence of inputs, the day pickers for weekly and monthly rules, and a summary in words.
 * That summary also decides whether saving has anything to hand back. Saving, cancelling and
 * removing the rule each report a statistic and close the modal, and only after saving a changed
 * rule or removing it does the caller get a rule.
 */
import { useReducer } from 'react';
import { type FormRecurrence, recurrenceToText, withRecurrenceDefaults } from '@/components/recurrence';
import { RecurrenceFreq } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import { AppSubhead, AppText, AppTitle, SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './custom-recurrence.module.css';
import { CustomRecurrenceMainSelects } from './custom-recurrence-main-selects';
import {
  type CustomRecurrenceState,
  customRecurrenceReducer,
  getInitialState,
  toFormRecurrence,
} from './custom-recurrence-state';
import { messages } from './messages';
import { MonthlyRecurrenceSelect } from './monthly-recurrence-select';
import { WeekdaysSelect } from './weekdays-select';

interface CustomRecurrencePopupProps {
  /** The start of the event. */
  date: Date;
  /**
   * Left out for an event without a rule. The editor then starts from a weekly one.
   */
  initialState?: FormRecurrence;
  setRecurrenceValue: (recurrence: FormRecurrence) => void;
  /**
   * Stands before each statistic's name: "edit" gives `edit_hide_save` on saving.
   */
  radarPrefix: string;
}

/**
 * Adds this popup's props to the modal module's own interface by declaration merging, under the
 * popup's id.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    custom_recurrence_popup: CustomRecurrencePopupProps;
  }
}

/**
 * An empty field leaves its last number in the rule, so the flags are checked first. Otherwise the
 * summary would describe a number that is no longer on the screen.
 */
function getSummary({ recurrence, date, isIntervalValid, isUntilCountValid }: CustomRecurrenceState): string {
  if (!isIntervalValid)
    return formatMessage(isUntilCountValid ? messages.intervalMissing : messages.bothMissing);
  if (!isUntilCountValid) return formatMessage(messages.countMissing);
  return recurrenceToText(toFormRecurrence(recurrence), date);
}

/** Builds a rule that the form's presets do not offer. */
export function CustomRecurrencePopup({
  date,
  initialState,
  setRecurrenceValue,
  radarPrefix,
}: CustomRecurrencePopupProps) {
  const modals = useModalManager();
  // React runs the initializer on mounting only, so a later change of `initialState` or `date`
  // does not overwrite what the user has edited.
  const [state, dispatch] = useReducer(customRecurrenceReducer, initialState, (rule) =>
    getInitialState(rule, date),
  );
  const report = (suffix: string) => getVexor().send(radarPrefix + suffix);
  const editor = { state, dispatch, report };
  const isValid = state.isIntervalValid && state.isUntilCountValid;
  const summary = getSummary(state);

  const close = (action: 'save' | 'cancel' | 'reset') => {
    report(`_hide_${action}`);
    modals?.closeActiveModal();
  };
  const save = () => {
    // A rule that reads the same is the same, however it is spelled out.
    if (summary !== recurrenceToText(withRecurrenceDefaults(initialState), date)) {
      // Reached only when the texts differ. Opening "every day" and saving it untouched just
      // closes the popup. A missing initial rule is compared as the default one.
      setRecurrenceValue(toFormRecurrence(state.recurrence));
    }
    close('save');
  };
  // Removing hands back the default rule, which means no repetition, and does so without
  // comparing, even if there was no rule before.
  const reset = () => {
    setRecurrenceValue(withRecurrenceDefaults());
    close('reset');
  };

  return (
    <>
      <AppTitle level="1" Component="h2">
        {formatMessage(messages.title)}
      </AppTitle>
      <CustomRecurrenceMainSelects {...editor} />
      {state.recurrence.freq === RecurrenceFreq.WEEKLY && <WeekdaysSelect {...editor} />}
      {state.recurrence.freq === RecurrenceFreq.MONTHLY && <MonthlyRecurrenceSelect {...editor} />}
      <div role="status" className={classNames(styles.result, !isValid && styles.invalid)}>
        <AppSubhead secondary Component="div">
          {formatMessage(messages.result)}
        </AppSubhead>
        <AppText weight="2" Component="div">
          {summary}
        </AppText>
      </div>
      <div className={styles.footer}>
        <Button size="l" disabled={!isValid} onClick={save} {...getTestIdProps('submit')}>
          {formatMessage(messages.save)}
        </Button>
        <SecondaryButton onClick={() => close('cancel')} {...getTestIdProps('cancel')}>
          {formatMessage(messages.cancel)}
        </SecondaryButton>
        <Button
          size="l"
          mode="secondary"
          appearance="negative"
          className={styles.reset}
          onClick={reset}
          {...getTestIdProps('delete')}
        >
          {formatMessage(messages.reset)}
        </Button>
      </div>
    </>
  );
}
