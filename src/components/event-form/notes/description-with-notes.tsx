import type { ReactNode } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import { lazyComponent } from '@/shell/lazy';
import { EventNotePromo } from './event-note-promo';
import { useEventBoardVisibility } from './use-event-board-visibility';
import { useEventNotePromo } from './use-event-note-promo';
import type { EventNoteProps } from './use-event-note-props';

const EventNoteBoardSelect = lazyComponent(
  async () => (await import('./event-note-board-select')).EventNoteBoardSelect,
);

export interface NoteBlockProps {
  /** Absent in a form without notes. */
  eventNoteProps?: EventNoteProps;
  isEventBoardEnabled?: boolean;
  isDescriptionVisible?: boolean;
}

export interface NoteParts {
  onFocus: () => void;
  buttons: ReactNode;
}

interface DescriptionWithNotesProps extends NoteBlockProps {
  /** Draws the row: the input, which reports its focus, and the buttons that stand under it. */
  children: (parts: NoteParts) => ReactNode;
}

/** Puts the promo above a description, plain or rich, and the buttons of the note and the board below it. */
export function DescriptionWithNotes({
  eventNoteProps,
  isEventBoardEnabled,
  isDescriptionVisible = true,
  children,
}: DescriptionWithNotesProps) {
  const note = useEventNotePromo(eventNoteProps);
  const board = useEventBoardVisibility(isEventBoardEnabled);
  const onFocus = useLatestCallback(() => {
    note.handleDescriptionFocus();
    board.handleDescriptionFocus();
  });
  const buttons = (note.isEventNoteShown || board.isEventBoardShown) && (
    <EventNoteBoardSelect
      eventNoteProps={eventNoteProps}
      isEventNoteShown={note.isEventNoteShown}
      isEventBoardShown={board.isEventBoardShown}
      onRemoveNote={() => board.isEventBoardShown || note.forceHideEventNoteButton()}
    />
  );

  return (
    <>
      {isDescriptionVisible && note.isVisiblePromo && <EventNotePromo onClosePromo={note.closePromo} />}
      {children({ onFocus, buttons })}
    </>
  );
}
