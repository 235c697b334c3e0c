import { getApolloClient } from '@/client/graphql';
import { refetchActiveQueries } from '@/client/models';
import { notifyStack } from '@/client/toasts';
import { logSharedError } from '@/components/services';
import { sleep } from '@/foundation/async';
import { formatMessage, type Message } from '@/foundation/messages';
import { Spinner } from '@/kit';
import { INTRANET_ERROR_CATEGORY } from './booking-actions';

/** Those of whichever view is on the screen by now: the form has gone. */
async function refetchViewEvents(): Promise<void> {
  await refetchActiveQueries(await getApolloClient(), ['FetchEvents', 'FetchEventsLite']);
}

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
    await refetchViewEvents();
  } catch (error) {
    logSharedError(INTRANET_ERROR_CATEGORY, error);
    return;
  } finally {
    notifyStack.removeNotify(toastId);
  }
  notifyStack.showSuccess({ comment: formatMessage(texts.done) });
}
