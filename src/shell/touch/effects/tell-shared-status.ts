/*
 * Shows the toast for the outcome of following a link to a shared calendar: an error for
 * "already", a success for any other status.
 */
import type { consumeSharedStatusParam } from '@/client/page';
import { EM_DASH, formatMessage, NEWLINE } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { notifyStack } from '@/ui/toasts';
import { messages } from './messages';

export function tellSharedStatus(status: NonNullable<ReturnType<typeof consumeSharedStatusParam>>): void {
  if (status === 'already') {
    notifyStack.showError({
      error: formatMessage(messages.calendarKnown),
      testId: 'already-shared-calendar',
      withButton: false,
    });
    return;
  }
  notifyStack.showSuccess({
    comment: formatMessage(messages.calendarImported, { mdash: EM_DASH, lsep: NEWLINE }),
    testId: 'success-shared-calendar',
  });
  // Not reached for "already", which returns above, so a calendar that the user had before sends
  // no import event.
  getVexor().send('import_sharing_calendar');
}
