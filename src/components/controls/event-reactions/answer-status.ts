/*
 * Narrows the attendee statuses to the ones that can be given as an answer, and holds a popup
 * title for each, formatted once as the module loads.
 */
import { AttendeeStatus } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';

/** What a user can answer. */
export type AnswerStatus = Exclude<AttendeeStatus, typeof AttendeeStatus.NEEDS_ACTION>;

export const REACT_STATUS_POPUP_TITLES: Readonly<Record<AnswerStatus, string>> = {
  [AttendeeStatus.ACCEPTED]: formatMessage(messages.acceptTitle),
  [AttendeeStatus.DECLINED]: formatMessage(messages.declineTitle),
  [AttendeeStatus.TENTATIVE]: formatMessage(messages.maybeTitle),
};
