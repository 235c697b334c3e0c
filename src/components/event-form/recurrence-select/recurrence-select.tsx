/*
 * Lets the user pick how an event repeats, or shows the current rule as plain text when the form
 * can't be edited. RecurrenceSelect is the memoized frame with the icon and the loading state;
 * RecurrenceEvent inside it asks getRecurrenceSelectOptions for the choices and then renders one
 * of three things: text, a button that opens the custom popup, or a select. A rule chosen in the
 * select and one set in the popup both reach the form through the same onChange.
 */
import { memo } from 'react';
import { FixedObjectSelect, FormField, FormFieldText } from '@/components/controls';
import {
  EVENT_FORM_TEST_IDS,
  type EventFormMode,
  type EventFormState,
  followMovedTime,
  getLocalStart,
} from '@/components/form-model';
import {
  type FormRecurrence,
  getRecurrenceOptionTestId,
  getRecurrenceSelectOptions,
  RecurrenceOption,
} from '@/components/recurrence';
import { CUSTOM_RECURRENCE, IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { Icon20Dropdown, Icon24Repeat } from '@/kit/icons';
import { ModalId, useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';

interface RecurrenceSelectProps {
  isLoading?: boolean;
  mode: EventFormMode;
  from: Date;
  fullDay: boolean;
  recurrence: FormRecurrence;
  /** The event as the form opened. */
  opened: EventFormState;
  isEditable: boolean;
  autoFocus: boolean;
  onChange: (recurrence: FormRecurrence) => void;
  onOptionClick: (key: string) => void;
  onScrollChange: (isScrollEnabled: boolean) => void;
}

/** One without a rule leads to the dialog. */
interface Choice {
  label: string;
  value?: FormRecurrence;
  testId?: string;
}

/**
 * Two choices may share a freq, so it serves as the key only where there is no test id.
 */
const getChoiceKey = ({ testId, value }: Choice) => testId ?? value?.freq ?? '';

interface OpenPopupButtonProps {
  testId: string;
  onClick: () => void;
  children: string;
}

function OpenPopupButton({ testId, onClick, children }: OpenPopupButtonProps) {
  return (
    <Button
      type="button"
      size="l"
      align="left"
      mode="tertiary"
      appearance="neutral"
      after={<Icon20Dropdown />}
      onClick={onClick}
      {...getTestIdProps(testId)}
    >
      {children}
    </Button>
  );
}

function RecurrenceEvent({
  mode,
  from,
  fullDay,
  recurrence,
  opened,
  isEditable,
  autoFocus,
  ...on
}: RecurrenceSelectProps) {
  const modals = useModalManager();
  const start = getLocalStart({ from, fullDay });
  const isPopupOffered = CUSTOM_RECURRENCE && !IS_TOUCH;
  const { options, activeOption } = getRecurrenceSelectOptions(
    recurrence,
    start,
    isPopupOffered,
    followMovedTime(opened, { from, fullDay }),
  );
  // Comes after the modal hook, since React needs the same hooks in the same order on each render,
  // even if isEditable changes.
  if (!isEditable) return <FormFieldText>{activeOption.label}</FormFieldText>;

  const openPopup = () => {
    on.onOptionClick('custom');
    modals?.showModal(ModalId.CUSTOM_RECURRENCE_POPUP, {
      initialState: recurrence,
      date: start,
      setRecurrenceValue: on.onChange,
      radarPrefix: `${mode}_rec_popup`,
    });
  };

  // With no list to choose from, the button carries the label of the current rule and leads
  // straight to the popup.
  if (!options) {
    return (
      <OpenPopupButton testId={EVENT_FORM_TEST_IDS.RECURRENCE_DROPDOWN} onClick={openPopup}>
        {activeOption.label}
      </OpenPopupButton>
    );
  }

  const custom: Choice = {
    label: formatMessage(messages.customRecurrence),
    testId: getRecurrenceOptionTestId(RecurrenceOption.CUSTOM),
  };
  const choices: Choice[] = isPopupOffered ? [...options, custom] : options;
  // A choice without a value is the way into the popup and changes nothing by itself: the rule
  // stays as it is until the popup calls setRecurrenceValue. For the others the click is reported
  // before the change, and one without a test id goes unreported.
  const choose = ({ value, testId }: Choice) => {
    if (!value) return openPopup();
    if (testId) on.onOptionClick(testId);
    on.onChange(value);
  };

  return (
    <FixedObjectSelect<Choice>
      isFlush
      multiline
      noMaxHeight
      aria-label={formatMessage(messages.recurrence)}
      options={choices}
      value={activeOption}
      getOptionValue={getChoiceKey}
      optionsStyle="large"
      dropdownHrLastElement={isPopupOffered || options.some((option) => !option.testId)}
      autoFocus={autoFocus}
      containerTestId={EVENT_FORM_TEST_IDS.RECURRENCE_DROPDOWN}
      optionsTestIdPrefix="recurrence"
      onChange={choose}
      handleScrollChange={on.onScrollChange}
      {...getTestIdProps(activeOption.testId)}
    />
  );
}

export const RecurrenceSelect = memo(function RecurrenceSelect({
  isLoading,
  ...props
}: RecurrenceSelectProps) {
  return (
    <FormField icon={<Icon24Repeat />} isLoading={isLoading}>
      <RecurrenceEvent {...props} />
    </FormField>
  );
});
