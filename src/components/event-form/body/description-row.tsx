/*
 * Chooses one of two editors for the event's description and feeds it the form state, the setter
 * and the props of the event's note. Nothing is drawn when the description is hidden and the note
 * is off as well. A constant flag then decides between the formatted field, which gets the state
 * setter itself, and the plain one, which gets ready-made handlers for change, click, blur and
 * validity. The form state comes from a hook, not from the props.
 */
import type { EventFormMode, SetEventFormState } from '@/components/form-model';
import type { Access } from '@/config';
import { EVENT_BOARD_ENABLED, FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import {
  useDescriptionChangeHandlers,
  useDescriptionFocusRadar,
  useDescriptionTidying,
  useDescriptionValidity,
  useDescriptionVisibility,
} from '../description/description-hooks';
import { PlainDescription } from '../description/plain-description';
import { FormattedDescriptionField } from '../flagged-parts';
import { useTypedState } from '../frame/use-form-fields';
import { useEventNoteProps } from '../notes/use-event-note-props';

interface DescriptionRowProps {
  mode: EventFormMode;
  access: Access;
  isEditable: boolean;
  setState: SetEventFormState;
}

/** The description in the editor that the user has, with the event's note, which may also stand here alone. */
export function DescriptionRow({ mode, access, isEditable, setState }: DescriptionRowProps) {
  const state = useTypedState();
  const { isDescriptionVisible } = useDescriptionVisibility(isEditable);
  const { handleDescriptionChange } = useDescriptionChangeHandlers(setState);
  const { handleDescriptionFocus } = useDescriptionFocusRadar(mode);
  const { handleDescriptionValidStateChange } = useDescriptionValidity(mode);
  const tidy = useDescriptionTidying();
  const eventNoteProps = useEventNoteProps({
    currentFormState: state,
    setCurrentFormState: setState,
    isEditable,
    access,
  });

  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // each render and visibility can change between renders. A hidden description with an enabled
  // note passes on to the editors.
  if (!isDescriptionVisible && !eventNoteProps.isEventNoteEnabled) return null;
  if (FORMATTED_EVENT_DESCRIPTION_ENABLED) {
    return (
      <FormattedDescriptionField
        eventNoteProps={eventNoteProps}
        mode={mode}
        description={state.description}
        setCurrentFormState={setState}
        isEditable={isEditable}
      />
    );
  }
  // The event board needs both its flag and an editable form, so a form that is only read passes
  // false even with the flag on.
  return (
    <PlainDescription
      eventNoteProps={eventNoteProps}
      isEventBoardEnabled={EVENT_BOARD_ENABLED && isEditable}
      isDescriptionVisible={isDescriptionVisible}
      value={state.description}
      isEditable={isEditable}
      onChange={handleDescriptionChange}
      formatOnBlur={tidy}
      onInputClick={handleDescriptionFocus}
      onValidStateChange={handleDescriptionValidStateChange}
    />
  );
}
