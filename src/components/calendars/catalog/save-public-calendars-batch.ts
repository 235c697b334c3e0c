import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { buildPublicCalendarsBatch } from '@/client/models';
import { TutorialState } from '@/config';
import { showCalendar } from '@/ui/state';

/** Whatever is saved, even nothing, also completes the tutorial. */
export async function completeTutorial(
  client: Pick<GraphqlClient, 'mutate'>,
  { added = [], removed = [], refetchesCalendars = false }: TutorialUpdate = {},
): Promise<void> {
  await client.mutate({
    mutation: buildPublicCalendarsBatch(added, removed),
    variables: { tutorial: TutorialState.COMPLETED },
    refetchQueries: refetchesCalendars ? [{ query: CalendarsListQuery }] : [],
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
