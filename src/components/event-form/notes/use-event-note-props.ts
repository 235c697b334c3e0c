/*
 * Gathers from the form's state and the caller's rights the props that an event's note field
 * needs. The caller hands in the current form state with its setter, useEventFormState adds the
 * mode, the opened event and the initial state, and the result is memoized, so it keeps its
 * identity until one of the listed dependencies changes. Edits go back through onChange into the
 * same form state.
 */
import { useMemo } from 'react';
import type { EventURI } from '@/client/graphql/documents';
import type { EventFormState, SetEventFormState } from '@/components/form-model';
import { markFieldGroupUsed, useEventFormState } from '@/components/form-services';
import { Access } from '@/config';
import { EVENT_NOTE_ENABLED, EVENT_NOTE_READ_ENABLED } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';

export type EventNote = NonNullable<EventFormState['note']>;

export interface EventNoteProps {
  isEditable: boolean;
  isEventNoteEnabled: boolean;
  isOrganizer: boolean;
  canShowPromo: boolean;
  initialFormNote: EventNote | null;
  formNote: EventNote | null;
  /** Null while the event is being created. */
  initialEventUri: EventURI | null;
  /** Asked when a note is made, so that typing the title leaves the description at rest. */
  getEventTitle: () => string;
  onChange: (note: EventNote | null) => void;
}

interface NoteSource {
  currentFormState: EventFormState;
  setCurrentFormState: SetEventFormState;
  isEditable: boolean;
  access: Access;
}

export function useEventNoteProps({
  currentFormState,
  setCurrentFormState,
  isEditable,
  access,
}: NoteSource): EventNoteProps {
  const { mode, openEvent, initialFormState } = useEventFormState();
  const { note: formNote, description, title } = currentFormState;
  const getEventTitle = useLatestCallback(() => title);
  const canCreate = EVENT_NOTE_ENABLED && isEditable;
  // A note that has no uid yet still counts as none here, while a description of a single space
  // already hides the promo.
  const canShowPromo = canCreate && description === '' && !formNote?.uid;

  return useMemo(() => {
    return {
      isEditable,
      isEventNoteEnabled: canCreate || (EVENT_NOTE_READ_ENABLED && Boolean(formNote?.uid)),
      isOrganizer: access === Access.FULL,
      canShowPromo,
      initialFormNote: initialFormState.note,
      formNote,
      initialEventUri: mode === 'edit' ? openEvent.getUri() : null,
      getEventTitle,
      onChange: (next) => {
        markFieldGroupUsed('description');
        // The updater builds on the state at the time of the call, so edits made to other fields
        // since the last render are kept.
        setCurrentFormState((state) => ({ ...state, note: next }));
      },
    };
  }, [
    mode,
    openEvent,
    initialFormState,
    formNote,
    isEditable,
    access,
    canCreate,
    canShowPromo,
    getEventTitle,
    setCurrentFormState,
  ]);
}
