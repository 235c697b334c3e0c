/*
 * Holds the busy switch, the description field and the link block of the calendar form, all set in
 * the common frame. They keep no state: values and handlers come from the form, while icons and
 * most settings of the inputs are fixed here.
 */
import type { ComponentProps } from 'react';
import { FormField, LinkPreview, MultilineInputWithCounter } from '@/components/controls';
import { LINKIFY_EVENT_DESCRIPTION } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Icon24Description, Icon24Link } from '@/kit/icons';
import { CALENDAR_DESCRIPTION_MAX_LENGTH, CALENDAR_REST_SYMBOLS_FOR_COUNTER } from './calendar-form-model';
import { FormBlock, SwitchBlock } from './form-block';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { CALENDAR_FORM_TEST_IDS as TEST_IDS } from './test-ids';

export function BusyCheckbox({
  checked,
  onChange,
}: {
  checked: boolean;
  /**
   * Gets the new state rather than the event, which is unpacked here, so the form can pass it
   * straight to its setter.
   */
  onChange: (isChecked: boolean) => void;
}) {
  return (
    <SwitchBlock
      title={formatMessage(messages.busyLabel)}
      description={formatMessage(messages.busyDescription)}
      checked={checked}
      onChange={({ target }) => onChange(target.checked)}
      titleTestId={TEST_IDS.FREEBUSY_TITLE}
      descriptionTestId={TEST_IDS.FREEBUSY_DESCRIPTION}
      switchTestId={TEST_IDS.FREEBUSY_SWITCH}
    />
  );
}

/**
 * Accepts just the four props that the form has to supply; the type keeps limits and test ids out
 * of the caller's hands.
 */
export function DescriptionWithIcon(
  input: Pick<
    ComponentProps<typeof MultilineInputWithCounter>,
    'value' | 'onChange' | 'onClick' | 'onValidStateChange'
  >,
) {
  // The input's props are spread first, so the fixed ones after them would win over a prop of the
  // same name.
  return (
    <FormBlock title={formatMessage(messages.description)} titleTestId={TEST_IDS.DESCRIPTION_TITLE}>
      <FormField icon={<Icon24Description />}>
        <MultilineInputWithCounter
          {...input}
          isEditable
          spellCheck={false}
          placeholder={formatMessage(messages.descriptionPlaceholder)}
          maxInputValueLength={CALENDAR_DESCRIPTION_MAX_LENGTH}
          restSymbolsForShowCounter={CALENDAR_REST_SYMBOLS_FOR_COUNTER}
          needShowLinks={LINKIFY_EVENT_DESCRIPTION}
          testId={TEST_IDS.DESCRIPTION}
        />
      </FormField>
    </FormBlock>
  );
}

interface CalendarLinkBlockProps {
  title: string;
  description?: string;
  /**
   * Not checked for being empty here: CalendarForm leaves the whole block out when it has no link.
   */
  link: string;
  /** The link can be copied, but not opened. */
  disabled?: boolean;
  testId?: string;
  /**
   * Left out for the import link, so copying that one is not reported by the form.
   */
  onCopy?: () => void;
}

export function CalendarLinkBlock({
  title,
  description,
  link,
  disabled,
  testId,
  onCopy,
}: CalendarLinkBlockProps) {
  return (
    <FormBlock title={title} description={description}>
      <FormField icon={<Icon24Link />}>
        <LinkPreview url={link} disabled={disabled} testId={testId} onCopyClick={onCopy} />
      </FormField>
    </FormBlock>
  );
}
