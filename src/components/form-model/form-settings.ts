import { EVENT_BOARD_ENABLED, EVENT_NOTE_ENABLED, IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

/** A counted field says how many symbols are left once they are this few. */
export const REST_SYMBOLS_FOR_SHOW_COUNTER = 15;

export function getDescriptionPlaceholder(isNoteEnabled: boolean, isBoardEnabled: boolean): string {
  if (isNoteEnabled) {
    return formatMessage(isBoardEnabled ? messages.addDescriptionNoteOrBoard : messages.addDescriptionOrNote);
  }
  return formatMessage(isBoardEnabled ? messages.addDescriptionOrBoard : messages.addDescription);
}

export const EVENT_FORM_PLACEHOLDERS = {
  get title() {
    return formatMessage(messages.titlePlaceholder);
  },
  get description() {
    return getDescriptionPlaceholder(EVENT_NOTE_ENABLED, EVENT_BOARD_ENABLED);
  },
};

/** @public */
export function getFormMaxHeight(): string {
  return IS_TOUCH ? 'auto' : 'calc(100vh - 292px)';
}
