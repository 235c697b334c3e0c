/*
 * Joins the formatted description to the event form. The hooks supply the change, focus and
 * validity handlers, and the build constants together with the caller's flags decide which note
 * and board parts appear. Everything is then handed to the description editor, which is locked
 * while the form is being saved.
 */
import { memo } from 'react';
import {
  EVENT_FORM_TEST_IDS,
  type EventFormMode,
  getDescriptionPlaceholder,
  REST_SYMBOLS_FOR_SHOW_COUNTER,
  type SetEventFormState,
} from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import {
  EVENT_BOARD_ENABLED,
  EVENT_NOTE_ENABLED,
  FORMATTED_EVENT_DESCRIPTION_MAX_LENGTH,
} from '@/config/constants';
import type { EventNoteProps } from '../notes/use-event-note-props';
import styles from './description.module.css';
import {
  useDescriptionChangeHandlers,
  useDescriptionFocusRadar,
  useDescriptionValidity,
  useDescriptionVisibility,
} from './description-hooks';
import { FormattedDescription } from './formatted-description';

interface FormattedDescriptionFieldProps {
  mode: EventFormMode;
  /** HTML. */
  description: string;
  setCurrentFormState: SetEventFormState;
  isEditable: boolean;
  /**
   * Passed on only while `visibleNoteBlock` is set, so hiding the block also withholds its data.
   */
  eventNoteProps?: EventNoteProps;
  visibleNoteBlock?: boolean;
  /**
   * The board also needs its constant and an editable form. The placeholder checks the constant
   * and this flag, but not whether the form is editable.
   */
  visibleBoardBlock?: boolean;
  isToolbarEnabled?: boolean;
}

/**
 * Skips renders when its own props are unchanged, so callers gain from passing a stable
 * `setCurrentFormState` and `eventNoteProps`.
 */
export const FormattedDescriptionField = memo(function FormattedDescriptionField({
  mode,
  description,
  setCurrentFormState,
  isEditable,
  eventNoteProps,
  visibleNoteBlock = true,
  visibleBoardBlock = true,
  isToolbarEnabled = true,
}: FormattedDescriptionFieldProps) {
  // Read here and not taken as a prop, so the saving state comes from the shared form state and
  // not from each caller.
  const shared = useEventFormState();
  const { handleDescriptionChange } = useDescriptionChangeHandlers(setCurrentFormState);
  const { handleDescriptionFocus } = useDescriptionFocusRadar(mode);
  const { handleDescriptionValidStateChange } = useDescriptionValidity(mode);
  // Takes `isEditable` as given, without regard to saving. Otherwise a field that was empty when
  // the form opened would vanish during the save.
  const { isDescriptionVisible } = useDescriptionVisibility(isEditable);

  return (
    <FormattedDescription
      value={description}
      placeholder={getDescriptionPlaceholder(
        EVENT_NOTE_ENABLED && visibleNoteBlock,
        EVENT_BOARD_ENABLED && visibleBoardBlock,
      )}
      // No fieldset locks an editor.
      isEditable={isEditable && !shared.submitBlocks.saving}
      isDescriptionVisible={isDescriptionVisible}
      isToolbarEnabled={isToolbarEnabled}
      eventNoteProps={visibleNoteBlock ? eventNoteProps : undefined}
      isEventBoardEnabled={visibleBoardBlock && EVENT_BOARD_ENABLED && isEditable}
      maxInputValueLength={FORMATTED_EVENT_DESCRIPTION_MAX_LENGTH}
      restSymbolsForShowCounter={REST_SYMBOLS_FOR_SHOW_COUNTER}
      symbolCounterTestId={EVENT_FORM_TEST_IDS.DESCRIPTION}
      symbolCounterClassName={styles.counter}
      onChange={handleDescriptionChange}
      onFocus={handleDescriptionFocus}
      onValidStateChange={handleDescriptionValidStateChange}
    />
  );
});
