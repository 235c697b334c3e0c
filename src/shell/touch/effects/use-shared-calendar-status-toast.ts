import { useEffect } from 'react';
import { consumeSharedStatusParam } from '@/client/page';
import { notifyStack } from '@/client/toasts';
import { EM_DASH, formatMessage, NEWLINE } from '@/foundation/messages';
import { getVexor } from '@/telemetry/radar';
import { messages } from './messages';

let isTold = false;

/** The server sends a user here who has followed the link to a shared calendar, and says how that went. */
export function useSharedCalendarStatusToast(): void {
  useEffect(() => {
    // The router is drawn anew after a failure.
    if (isTold) return;
    isTold = true;
    const status = consumeSharedStatusParam();
    if (status === 'ok') {
      notifyStack.showSuccess({
        comment: formatMessage(messages.calendarImported, { mdash: EM_DASH, lsep: NEWLINE }),
        testId: 'success-shared-calendar',
      });
      getVexor().send('import_sharing_calendar');
    } else if (status === 'already') {
      notifyStack.showError({
        error: formatMessage(messages.calendarKnown),
        testId: 'already-shared-calendar',
        withButton: false,
      });
    }
  }, []);
}
