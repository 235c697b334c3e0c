/*
 * Maps attendee statuses to display texts, formatted once when the module is first evaluated; a
 * status without an entry reads as undefined.
 */
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export type StatusLabels = Readonly<Partial<Record<string, string>>>;

export const ATTENDEE_STATUS_LABELS: StatusLabels = {
  accepted: formatMessage(messages.accepted),
  free: formatMessage(messages.free),
  busy: formatMessage(messages.busy),
  declined: formatMessage(messages.declined),
  'needs-action': formatMessage(messages.needsAction),
  tentative: formatMessage(messages.tentative),
};
