import { getApolloClient } from '@/client/graphql';
import { refetchActiveQueries } from '@/client/models';
import { sleep } from '@/foundation/async';
import { formatMessage, type Message } from '@/foundation/messages';
import { Spinner } from '@/kit';
import { notifyStack } from '@/ui/toasts';
import { INTRANET_ERROR_CATEGORY } from './booking-actions';
import { logSharedError } from './booking-errors';

/** Shows what the intranet has done to the calendar. Never rejects. */
export async function refreshAfterBooking(
  texts: Record<'refreshing' | 'done', Message>,
  delayMs = 0,
): Promise<void> {
  const toastId = notifyStack.showCustom({
    text: formatMessage(texts.refreshing),
    icon: <Spinner size="regular" />,
  });
  try {
    await sleep(delayMs);
    // The form has closed: these are the queries of whichever view shows by now.
    await refetchActiveQueries(await getApolloClient(), ['FetchEvents', 'FetchEventsLite']);
  } catch (error) {
    logSharedError(INTRANET_ERROR_CATEGORY, error);
    return;
  } finally {
    notifyStack.removeNotify(toastId);
  }
  notifyStack.showSuccess({ comment: formatMessage(texts.done) });
}
