/*
 * Offers a button that opens the page for creating a board. Its appearance is reported to
 * telemetry on mount, and a click is reported before the link is opened.
 */
import { type MouseEvent, useEffect } from 'react';
import { CREATE_BOARD_SOURCE } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Icon24Board } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { openLink } from '@/ui/links';
import { getTestIdProps } from '@/ui/test-attributes';
import { EventNoteButton } from './event-note-button';
import { messages } from './messages';

/**
 * The default action of the click is cancelled first, so opening the link is left to `openLink`
 * alone.
 */
function openBoards(event: MouseEvent): void {
  event.preventDefault();
  getVexor().send('click_create_board_from_event');
  openLink(CREATE_BOARD_SOURCE);
}

export function EventBoardSelect() {
  useEffect(() => getVexor().send('show_create_board_from_event'), []);
  return (
    <EventNoteButton
      icon={<Icon24Board />}
      caption={formatMessage(messages.createBoard)}
      onClick={openBoards}
      {...getTestIdProps('create-event-board-button')}
    />
  );
}
