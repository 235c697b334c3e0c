import type { GraphqlClient } from '@/client/graphql';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { findOtherCalendar, type ListedCalendar } from '@/client/models';
import { getMemberText } from '@/foundation/guards';
import { createUuid } from '@/foundation/ids';
import { markBackendSync } from '@/offline/backend/operations';
import type { Clock } from '../clock';
import { renameCalendar } from './change-subject';
import type { HttpQueueItem } from './http-queue';
import { callInTime } from './send-change';
import { getItemSubject } from './sending-plan';

type Change = Omit<HttpQueueItem, 'ts'>;

/** The one that the person has chosen for a new event. Empty for other changes. */
export function getChosenCalendar({ actionName, params }: Change): string {
  return actionName === 'CreateEvent' ? getMemberText(params.variables.input, 'calendar') : '';
}

/** Where a new event can go that the server has refused: nowhere, unless its calendar is the reason. */
export async function fetchOtherCalendar(
  client: GraphqlClient,
  clock: Clock,
  change: Change,
): Promise<ListedCalendar | undefined> {
  const chosen = getChosenCalendar(change);
  if (!chosen) return undefined;
  const { data } = await callInTime(clock, (context) =>
    client.query({
      query: CalendarsListQuery,
      variables: markBackendSync({}),
      fetchPolicy: 'no-cache',
      context,
    }),
  );
  return findOtherCalendar(data.calendars, chosen);
}

/** The queue with that new event in another calendar, and with it all that was done to the event since. */
export function moveNewEvent(
  items: readonly HttpQueueItem[],
  created: HttpQueueItem,
  calendar: string,
): HttpQueueItem[] {
  const chosen = getChosenCalendar(created);
  const moved = new Set(getItemSubject(created).events);
  return items.map((item) => {
    const { events } = getItemSubject(item);
    if (!events.some((uid) => moved.has(uid))) return item;
    // A series that was split goes on under another uid.
    for (const uid of events) moved.add(uid);
    const variables = renameCalendar(item.params.variables, chosen, calendar);
    // What the copy had of it lies in the former calendar.
    const params = { ...item.params, variables, former: undefined };
    return {
      ...item,
      // To the old id the server would repeat its refusal.
      uid: item.uid === created.uid ? createUuid() : item.uid,
      params,
    };
  });
}
