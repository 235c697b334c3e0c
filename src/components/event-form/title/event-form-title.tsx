/*
 * Draws the title field of a form together with its emoji picker. The parent holds the title as
 * one string; on each render it is split into emoji and text, and an edit of either part is joined
 * with the other and sent up whole through onChange. Validation sees the text without the emoji,
 * and a chosen emoji lifts the demand for a text. Opening times and clicks are reported from here
 * as well.
 */
import { memo, useCallback, useEffect, useState } from 'react';
import { FormFieldHint } from '@/components/controls';
import {
  EVENT_FORM_PLACEHOLDERS,
  EVENT_FORM_TEST_IDS,
  type EventFormMode,
  type FormKind,
} from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/form-services';
import { EventFormError, FORM_TITLE_TEST_ID } from '@/config';
import { EMOJI_DROPDOWN, EVENT_TITLE_MAX_L } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import {
  endOpenFormCreate,
  endOpenFormEdit,
  endUrlOpenFormCreate,
  endUrlOpenFormEdit,
} from '@/telemetry/keeper';
import { getEventTitle } from '@/ui/text';
import { DropdownEmoji } from '../flagged-parts';
import type { ReportValidity } from '../frame/use-validity-report';
import { trimValueEnd } from '../layout/trim-value';
import { messages } from '../messages';
import { joinEmojiTitle, parseEmojiTitle, toEmojiCode } from './emoji-title';
import styles from './title.module.css';
import { isTitleRequired, validateTitle } from './validate-title';
import { ValidatedInput } from './validated-input';

interface EventFormTitleProps {
  mode: EventFormMode;
  formKind: FormKind;
  value: string;
  placeholder?: string;
  autoFocus: boolean;
  isEditable: boolean;
  isConfroom?: boolean;
  /** The person may choose the emoji. One that the title has already is shown without it too. */
  isShowEmoji?: boolean;
  onChange: (title: string) => void;
  onEnter: () => void;
  onSymbolCounterValidStateChange: ReportValidity;
}

/**
 * The returned function changes when one of the three flags does, so the check can be run anew as
 * soon as the field is touched or the form asks for its errors to be shown.
 */
function useTitleValidation(validateEmpty: boolean, isTouched: boolean) {
  const { isShowErrors } = useEventFormState();
  return useCallback(
    (value: string) =>
      validateTitle({
        value,
        maxByteLength: EVENT_TITLE_MAX_L,
        testId: EVENT_FORM_TEST_IDS.TITLE,
        validateEmpty,
        isTouched,
        isShowErrors,
      }),
    [validateEmpty, isTouched, isShowErrors],
  );
}

/** The form counts as open once its title has been painted. */
function useOpeningTimings(mode: EventFormMode): void {
  useEffect(() => {
    // Two measurements end together for either mode, and any mode but "create" counts as editing.
    const ends =
      mode === 'create' ? [endOpenFormCreate, endUrlOpenFormCreate] : [endOpenFormEdit, endUrlOpenFormEdit];
    const frame = requestAnimationFrame(() => {
      for (const end of ends) end();
    });
    // A form that closes or changes its mode before the frame comes does not end the measurement.
    return () => cancelAnimationFrame(frame);
  }, [mode]);
}

/**
 * The props not named here (isEditable, autoFocus, onEnter) travel in input straight to
 * ValidatedInput.
 */
export const EventFormTitle = memo(function EventFormTitle({
  mode,
  formKind,
  value,
  placeholder = EVENT_FORM_PLACEHOLDERS.title,
  isConfroom = false,
  isShowEmoji = false,
  onChange,
  onSymbolCounterValidStateChange,
  ...input
}: EventFormTitleProps) {
  const { radars } = useEventFormRadars(mode);
  // Set by the first edit of text or emoji and not reset while the field is mounted. Until then an
  // empty title brings no error unless the form state asks for errors.
  const [isTouched, setIsTouched] = useState(false);
  const canChooseEmoji = isShowEmoji && input.isEditable;
  // One that is typed where no list is offered stays in the text: taken out of it, it could never be deleted.
  const [hadEmoji] = useState(() => parseEmojiTitle(value).emoji !== null);
  // Suppose the list is not offered, and the constant is on. A form opened with "🔴 Срочно" has
  // hadEmoji true, so the emoji moves to the picker. One opened with "Срочно" keeps hadEmoji
  // false, and a 🔴 typed later stays in the text.
  const mayHaveEmoji = EMOJI_DROPDOWN && !isConfroom && (canChooseEmoji || hadEmoji);
  const { emoji, title } = mayHaveEmoji ? parseEmojiTitle(value) : { emoji: null, title: value };
  // An emoji alone is a title.
  const validate = useTitleValidation(isTitleRequired(formKind) && !emoji, isTouched);
  useOpeningTimings(mode);

  const change = (text: string) => {
    setIsTouched(true);
    onChange(text);
  };
  const changeEmoji = (symbol: string | null) => {
    radars.choiceEmoji(symbol ? toEmojiCode(symbol) : undefined);
    // Choosing 🔵 for "🔴 Срочно" joins "🔵" and "Срочно" to "🔵Срочно"; the next parse gives the
    // emoji back as "🔵 " with its blank. Null leaves "Срочно" alone.
    change(joinEmojiTitle({ emoji: symbol, title }));
  };
  // Without a picker this must be undefined, not null or false: only undefined lets ValidatedInput
  // fall back to its own default, the door icon of a confroom.
  const picker =
    mayHaveEmoji && (emoji || canChooseEmoji) ? (
      <DropdownEmoji
        emoji={emoji}
        isOrganizer={canChooseEmoji}
        onChangeEmoji={changeEmoji}
        clickEmoji={radars.clickEmoji}
      />
    ) : undefined;

  // A field that cannot be edited shows the text for an untitled event in place of the prompt to
  // type.
  return (
    <div className={styles.block}>
      <ValidatedInput
        {...input}
        id={FORM_TITLE_TEST_ID}
        testId={EVENT_FORM_TEST_IDS.TITLE}
        value={title}
        placeholder={input.isEditable ? placeholder : getEventTitle('')}
        isConfroom={isConfroom}
        before={picker}
        formatOnBlur={trimValueEnd}
        validate={validate}
        onValidStateChange={(isValid) => onSymbolCounterValidStateChange(isValid, EventFormError.TITLE_LIMIT)}
        onChange={(text) => change(joinEmojiTitle({ emoji, title: text }))}
        onClick={radars.clickTitle}
      />
      {isConfroom && (
        <FormFieldHint className={styles.origin}>{formatMessage(messages.fromIntranet)}</FormFieldHint>
      )}
    </div>
  );
});
