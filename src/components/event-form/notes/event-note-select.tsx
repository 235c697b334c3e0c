/*
 * Shows one of two buttons, depending on whether the form has a note: one that creates a note, or
 * one that opens it, with a cross to detach it if the note is editable. The note itself lives in
 * the form; this component changes it through `onChange`, and the new `uid` then switches the
 * button. While a note is being created, saving the form is blocked.
 */
import { type MouseEvent, useEffect } from 'react';
import { ExtendedIconButton } from '@/components/controls';
import { useEventFormState } from '@/components/form-services';
import { formatMessage } from '@/foundation/messages';
import { coreLoggerDispatchKnownError } from '@/foundation/page';
import { useSingleRun } from '@/foundation/state/react';
import { Icon16Cancel } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { notifyStack } from '@/ui/toasts';
import { EventNoteButton } from './event-note-button';
import { EventNoteService } from './event-note-service';
import { messages } from './messages';
import styles from './notes.module.css';
import type { EventNoteProps } from './use-event-note-props';

/** A silent notes service must not keep the event from being saved. */
const LONGEST_BLOCK_MS = 20_000;

/** The description around the buttons must not take the tap for its own. */
const onOwnTap = (act: () => unknown) => (event: MouseEvent) => {
  event.preventDefault();
  event.stopPropagation();
  act();
};

export function EventNoteSelect({ onRemoveNote, ...note }: EventNoteProps & { onRemoveNote: () => void }) {
  const { openEvent, setSubmitBlock } = useEventFormState();
  const [isLoading, run] = useSingleRun();
  // The presence of a uid selects the branch: without one the create button is drawn, with one the
  // open button.
  const uid = note.formNote?.uid;
  const who = note.isOrganizer ? 'organizer' : 'attendee';

  // Reports which button is shown, and does so again when the uid changes, for instance right
  // after a note has been created or detached.
  useEffect(() => {
    if (uid) getVexor().send('show_note_from_event', { dwh: { who } });
    else getVexor().send('show_create_note_from_event');
  }, [uid, who]);

  // A save meanwhile would make the event without its note.
  useEffect(() => {
    // The block ends when loading ends, when the component unmounts or after 20 seconds, whichever
    // is first. The cleanup releases it too, so a form that outlives this button is not left
    // blocked.
    if (!isLoading) return;
    const release = () => setSubmitBlock('note', false);
    setSubmitBlock('note', true);
    const timer = setTimeout(release, LONGEST_BLOCK_MS);
    return () => {
      clearTimeout(timer);
      release();
    };
  }, [isLoading, setSubmitBlock]);

  // Failures arrive as a result and not as an exception. On one, the form's note stays unset and
  // the create button remains, so another tap can continue the attempt kept by the service.
  async function create(): Promise<void> {
    getVexor().send('click_create_note_from_event');
    const service = EventNoteService.get();
    const result = await service.createNote(note.getEventTitle(), note.initialEventUri, openEvent);
    if (!result.ok) {
      coreLoggerDispatchKnownError('note_create', result.error);
      notifyStack.showError({ error: formatMessage(messages.notCreated), withButton: false });
      return;
    }
    notifyStack.showSuccess({
      comment: formatMessage(messages.created),
      testId: 'event-note-create-success-message',
    });
    // Puts the note into the form; the uid that comes back through the props turns this into the
    // open button.
    note.onChange(result.data);
  }

  if (!uid) {
    return (
      <EventNoteButton
        caption={formatMessage(messages.create)}
        isLoading={isLoading}
        onClick={onOwnTap(() => run(create))}
        {...getTestIdProps('create-event-note-button')}
      />
    );
  }

  const open = () => {
    // `saved` tells whether the note is the one the form started with: an initial uid `a` and a
    // current uid `b` give false.
    getVexor().send('click_note_from_event', { dwh: { who, saved: uid === note.initialFormNote?.uid } });
    EventNoteService.get().openNoteByUid(uid);
  };
  const remove = () => {
    getVexor().send('click_delete_note_from_event');
    // A time of a series has it already, though a save has not said yet which others get it.
    if (note.initialEventUri) openEvent.restate((state) => ({ ...state, note: note.formNote }));
    // Lets the parent withdraw the offer before the note is cleared. `DescriptionWithNotes` then
    // hides the note button unless the board button is shown, in which case the create button
    // takes its place.
    onRemoveNote();
    note.onChange(null);
  };

  return (
    <EventNoteButton
      className={styles.active}
      caption={formatMessage(messages.open)}
      onClick={onOwnTap(open)}
      {...getTestIdProps('open-event-note-button')}
      {...getTestDataProps({ 'data-event-note-uid': uid })}
    >
      {note.isEditable && (
        <ExtendedIconButton
          type="button"
          className={styles.cross}
          icon={<Icon16Cancel />}
          aria-label={formatMessage(messages.remove)}
          dataTestId="delete-event-note-button"
          onClick={onOwnTap(remove)}
        />
      )}
    </EventNoteButton>
  );
}
