/*
 * Lays out the note button and the board button under the description, showing either, both or
 * neither as the two flags say.
 */
import { classNames } from '@/kit';
import { EventBoardSelect } from './event-board-select';
import { EventNoteSelect } from './event-note-select';
import styles from './notes.module.css';
import type { EventNoteProps } from './use-event-note-props';

interface EventNoteBoardSelectProps {
  /**
   * Without these props the note button is not drawn, even when `isEventNoteShown` is true. An
   * attached `formNote` also switches the row to the stacked style.
   */
  eventNoteProps?: EventNoteProps;
  isEventNoteShown: boolean;
  isEventBoardShown: boolean;
  onRemoveNote: () => void;
}

export function EventNoteBoardSelect({
  eventNoteProps,
  isEventNoteShown,
  isEventBoardShown,
  onRemoveNote,
}: EventNoteBoardSelectProps) {
  return (
    <div className={classNames(styles.buttons, eventNoteProps?.formNote && styles.stacked)}>
      {isEventNoteShown && eventNoteProps && (
        <EventNoteSelect {...eventNoteProps} onRemoveNote={onRemoveNote} />
      )}
      {isEventBoardShown && <EventBoardSelect />}
    </div>
  );
}
