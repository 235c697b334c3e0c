/*
 * Prepares the popup that lists the warnings about an event. The warnings are worked out on each
 * render from the state given, with the limits taken from the constants, and the same statistics
 * go along with showing the popup and with saving from it.
 */
import type { EventFormMode, EventFormState } from '@/components/form-model';
import {
  EVENT_WARNING_POPUP_ATTENDEES_MAX_COUNT,
  SHOW_EVENT_WARNING_POPUP,
  SHOW_EVENT_WARNING_POPUP_DESCRIPTION_EMPTY_MESSAGE,
  SHOW_EVENT_WARNING_POPUP_TITLE_EMPTY_MESSAGE,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { useConfirmationPopup } from '@/ui/modals';
import { messages } from '../messages';
import { getEventWarnings } from './get-event-warnings';
import styles from './warnings.module.css';

/**
 * The text is the key of its item, so the warnings in one list must differ from each other.
 */
function EventWarningList({ warnings }: { warnings: readonly string[] }) {
  return (
    <ul className={styles.list}>
      {warnings.map((warning) => (
        <li key={warning}>{warning}</li>
      ))}
    </ul>
  );
}

/** Give it the newest state there is: a title typed a moment ago is not missing. */
export function useEventWarnings(mode: EventFormMode | null, state: EventFormState) {
  const { warningMessages, statistics } = getEventWarnings(state, mode, {
    warnsOfEmptyTitle: SHOW_EVENT_WARNING_POPUP_TITLE_EMPTY_MESSAGE,
    warnsOfEmptyDescription: SHOW_EVENT_WARNING_POPUP_DESCRIPTION_EMPTY_MESSAGE,
    attendeesMaxCount: EVENT_WARNING_POPUP_ATTENDEES_MAX_COUNT,
  });
  const popup = useConfirmationPopup({
    popupName: 'event_warning_changes',
    title: formatMessage(messages.warningsTitle),
    content: <EventWarningList warnings={warningMessages} />,
    saveText: formatMessage(messages.save),
    cancelText: formatMessage(messages.cancel),
    showVexorPayload: { dwh: statistics },
    saveVexorPayload: { dwh: statistics },
  });
  // The popup is set up even when there is nothing to warn of, so the caller has to look at
  // hasWarnings before opening it. The flag is false whenever the constant is off, whatever the
  // messages.
  return { ...popup, hasWarnings: SHOW_EVENT_WARNING_POPUP && warningMessages.length > 0 };
}
