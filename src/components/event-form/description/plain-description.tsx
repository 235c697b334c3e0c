/*
 * Supplies the plain description input with its fixed label, placeholder, test ids and length
 * limits. The value, the callbacks and the note settings pass straight through to `IconInput`,
 * which decides about the notes.
 */
import { memo } from 'react';
import {
  EVENT_FORM_PLACEHOLDERS,
  EVENT_FORM_TEST_IDS,
  REST_SYMBOLS_FOR_SHOW_COUNTER,
} from '@/components/form-model';
import { EVENT_DESCRIPTION_MAX_INPUT_LENGTH, LINKIFY_EVENT_DESCRIPTION } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Icon24Description } from '@/kit/icons';
import { messages } from '../messages';
import type { NoteBlockProps } from '../notes/description-with-notes';
import { IconInput } from './icon-input';

interface PlainDescriptionProps extends NoteBlockProps {
  value: string;
  isEditable: boolean;
  onChange: (description: string) => void;
  formatOnBlur: (description: string) => string;
  onInputClick: () => void;
  onValidStateChange: (isValid: boolean) => void;
}

/**
 * `memo` compares props shallowly, so a callback created anew by the parent would redraw this row
 * on its every render.
 */
export const PlainDescription = memo(function PlainDescription({
  onInputClick,
  ...input
}: PlainDescriptionProps) {
  // `onInputClick` is taken out of the rest because `IconInput` knows it as `handleInputClick`.
  return (
    <IconInput
      {...input}
      icon={<Icon24Description />}
      name="event-description"
      aria-label={formatMessage(messages.description)}
      placeholder={EVENT_FORM_PLACEHOLDERS.description}
      testId={EVENT_FORM_TEST_IDS.DESCRIPTION}
      symbolCounterTestId={EVENT_FORM_TEST_IDS.DESCRIPTION}
      maxInputValueLength={EVENT_DESCRIPTION_MAX_INPUT_LENGTH}
      restSymbolsForShowCounter={REST_SYMBOLS_FOR_SHOW_COUNTER}
      needShowLinks={LINKIFY_EVENT_DESCRIPTION}
      handleInputClick={onInputClick}
    />
  );
});
