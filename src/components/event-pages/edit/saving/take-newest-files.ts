import type { GraphqlClient } from '@/client/graphql';
import { descriptionFormat, FetchEvent } from '@/client/graphql/documents';
import { IS_SERVER_FIRST_FLAG } from '@/client/http';
import type { OpenEvent } from '@/components/form-model';
import { AppLogger } from '@/telemetry/logger';

/** The files of an event travel as one list: without one that somebody has just attached, a save would take it away. */
export async function takeNewestFiles(
  client: Pick<GraphqlClient, 'query'>,
  openEvent: OpenEvent,
): Promise<void> {
  const { uid, calendar, recurrenceID } = openEvent.getEdit().seen;
  try {
    const { data } = await client.query({
      query: FetchEvent,
      variables: {
        eventUID: uid,
        calendarUID: calendar.uid,
        recurrentID: recurrenceID || null,
        firstAttendees: 1,
        ...descriptionFormat,
      },
      fetchPolicy: 'no-cache',
      context: { [IS_SERVER_FIRST_FLAG]: true },
    });
    const attaches = data.event?.attaches;
    if (attaches) openEvent.receive((state) => ({ ...state, attaches }));
  } catch (error) {
    // The save itself will tell of a network that is gone.
    AppLogger.get().warn('[takeNewestFiles] saving with the files known', { error });
  }
}
