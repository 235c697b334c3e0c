/*
 * Asks for a reminder time as a number and a unit and hands it back in seconds. The starting
 * interval is split by toAmountAndUnit into two states, time and unit, which the number input and
 * the select then change on their own. Nothing leaves the popup until save multiplies them and
 * passes the product to setInterval; cancel just closes.
 */
import { useState } from 'react';
import { FixedObjectSelect } from '@/components/controls';
import { getUnitNoun, SECONDS_BY_UNIT, toAmountAndUnit } from '@/components/form-model';
import { IS_TOUCH } from '@/config/constants';
import { TimeUnit } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { AppTitle, SecondaryButton } from '@/ui/elements';
import { useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { NumberInput } from '../custom-recurrence/number-input';
import { messages } from './messages';
import styles from './reminders.module.css';

interface CustomRemindersPopupProps {
  /** Seconds before the start, as are those that are handed back. */
  initInterval: number;
  setInterval: (seconds: number) => void;
}

/**
 * Declaration merging adds this popup's props to the shared interface, under the id
 * custom_reminders_popup.
 */
declare module '@/ui/modals' {
  interface ModalPropsById {
    custom_reminders_popup: CustomRemindersPopupProps;
  }
}

const MAX_AMOUNT = 999;

export function CustomRemindersPopup({ initInterval, setInterval }: CustomRemindersPopupProps) {
  const modals = useModalManager();
  const initial = toAmountAndUnit(initInterval);
  // Null stands for an amount that can't be used: it marks the input invalid and disables saving.
  // Zero is a valid amount and means the start itself.
  const [time, setTime] = useState<number | null>(initial.amount);
  const [unit, setUnit] = useState(initial.unit);
  // The labels are built anew on each render because the noun depends on the amount, as in 1 hour
  // and 2 hours; null is counted as 0 here.
  const units = Object.values(TimeUnit).map((value) => ({ value, label: getUnitNoun(time ?? 0, value) }));

  const close = () => modals?.closeActiveModal();
  const save = () => {
    // Keeps null out of the product, where JavaScript would count it as 0. An amount of 2 with a
    // unit of 3600 seconds gives 7200.
    if (time === null) return;
    setInterval(time * SECONDS_BY_UNIT[unit]);
    close();
  };

  return (
    <div className={styles.dialog} {...getTestIdProps('custom-reminders-popup')}>
      <AppTitle level="1" Component="h2" className={styles.dialogTitle}>
        {formatMessage(messages.time)}
      </AppTitle>
      <div className={styles.sentence}>
        {formatMessage(messages.before)}
        <NumberInput
          initialValue={initial.amount}
          min={0}
          max={MAX_AMOUNT}
          isInvalid={time === null}
          label={formatMessage(messages.amount)}
          testId="interval-time-input"
          onChange={setTime}
        />
        <FixedObjectSelect
          isFlush
          forceDropdownPortal
          noMaxHeight
          aria-label={formatMessage(messages.unit)}
          options={units}
          value={units.find(({ value }) => value === unit)}
          getOptionValue={({ value }) => value}
          onChange={({ value }) => setUnit(value)}
          containerTestId="interval-units-select"
          optionsTestIdPrefix="reminder-interval"
          {...getTestIdProps('interval-units-select')}
        />
      </div>
      <div className={styles.buttons}>
        <Button
          size="l"
          appearance="accent-invariable"
          stretched={IS_TOUCH}
          disabled={time === null}
          onClick={save}
          {...getTestIdProps('submit')}
        >
          {formatMessage(messages.save)}
        </Button>
        {!IS_TOUCH && (
          <SecondaryButton onClick={close} {...getTestIdProps('cancel')}>
            {formatMessage(messages.cancel)}
          </SecondaryButton>
        )}
      </div>
    </div>
  );
}
