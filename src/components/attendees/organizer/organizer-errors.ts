/*
 * Pairs the server's refusals to change the organizer with texts for the user, next to general
 * texts for lost connection and other failures.
 */
import { GqlErrorMessages } from '@/client/models';
import { formatMessage, type Message } from '@/foundation/messages';
import { NOTIFY_ERROR_TEST_IDS } from '@/ui/toasts';
import { messages } from './messages';

const testId = NOTIFY_ERROR_TEST_IDS.ChangeEventOrganizer;
const refusal = (message: Message) => ({ text: formatMessage(message), testId });

export class ChangeOrganizerErrors extends GqlErrorMessages {
  /**
   * Two keys look alike: external_attendee gives the text about an absent person,
   * external_calendar_attendee the one about an outside person. tellRefusal picks its handler by
   * these texts.
   */
  override readonly gqlMessages = {
    'forbidden due to external_attendee_can_not_become_organizer': refusal(messages.refusedAbsent),
    'forbidden due to attendee_can_not_become_organizer': refusal(messages.refusedUndecided),
    'forbidden due to no_edit_access_to_event': refusal(messages.refusedNoRight),
    'forbidden due to external_calendar_attendee_can_not_become_organizer': refusal(messages.refusedExternal),
  };
  readonly netWorkMessage = formatMessage(messages.changeOffline);
  readonly defaultMessage = formatMessage(messages.changeFailed);
  override readonly defaultTestId = testId;
}
