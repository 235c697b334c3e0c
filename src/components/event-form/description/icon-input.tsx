/*
 * Draws the description row, alone or wrapped by the notes component. The wrapper calls the same
 * row renderer with a focus handler and extra buttons, so both paths share one layout.
 */
import type { ReactNode } from 'react';
import {
  type CounterProps,
  FormField,
  type MultilineInputProps,
  MultilineInputWithCounter,
} from '@/components/controls';
import { DESCRIPTION_INPUT_TEST_ID } from '@/config';
import { DescriptionWithNotes, HAS_NOTES } from '../flagged-parts';
import type { NoteBlockProps, NoteParts } from '../notes/description-with-notes';

interface IconInputProps extends MultilineInputProps, CounterProps, NoteBlockProps {
  icon: ReactNode;
  handleInputClick?: () => void;
}

/** The row of a description: an icon and a growing input with a counter. */
export function IconInput({
  icon,
  handleInputClick,
  eventNoteProps,
  isEventBoardEnabled,
  isDescriptionVisible = true,
  ...input
}: IconInputProps) {
  // With `isDescriptionVisible` false the input goes but `buttons` stay. The props after the
  // spread win over those of the same name in `input`.
  const renderRow = ({ onFocus, buttons }: Partial<NoteParts>) => (
    <FormField icon={icon}>
      {isDescriptionVisible && (
        <MultilineInputWithCounter
          {...input}
          id={DESCRIPTION_INPUT_TEST_ID}
          onClick={handleInputClick}
          onFocus={onFocus}
        />
      )}
      {buttons}
    </FormField>
  );
  // An empty object leaves `onFocus` and `buttons` undefined, and the lazy notes code is not
  // rendered.
  if (!HAS_NOTES) return renderRow({});

  return (
    <DescriptionWithNotes
      eventNoteProps={eventNoteProps}
      isEventBoardEnabled={isEventBoardEnabled}
      isDescriptionVisible={isDescriptionVisible}
    >
      {renderRow}
    </DescriptionWithNotes>
  );
}
