import type { ApolloClient } from '@apollo/client/core';
import { getApolloClient } from '@/client/graphql';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { buildPublicCalendarsBatch, refetchActiveQueries } from '@/client/models';
import { TutorialState } from '@/config';
import { noop } from '@/foundation/functions';
import { showCalendar } from '@/ui/state';

/** Whatever is saved, even nothing, also completes the tutorial. */
export async function completeTutorial(
  client: ApolloClient<unknown>,
  { added = [], removed = [], refetchesCalendars = false }: TutorialUpdate = {},
): Promise<void> {
  const request = client.mutate({
    mutation: buildPublicCalendarsBatch(added, removed),
    variables: { tutorial: TutorialState.COMPLETED },
    refetchQueries: refetchesCalendars ? [{ query: CalendarsListQuery }, 'FetchEvents'] : [],
  });
  await request.catch((error: unknown) => {
    // Only the answer may be lost: the ticks are to differ from what the user has by now.
    refetchActiveQueries(client, ['CalendarsListQuery']).catch(noop);
    throw error;
  });
  // One that was hidden before it was removed would come back unseen.
  for (const uid of added) void showCalendar({ uid });
}

interface TutorialUpdate {
  added?: readonly string[];
  removed?: readonly string[];
  refetchesCalendars?: boolean;
}

export async function savePublicCalendarsBatch(
  added: readonly string[],
  removed: readonly string[],
): Promise<void> {
  await completeTutorial(await getApolloClient(), { added, removed, refetchesCalendars: true });
}
