import { type GraphqlClient, getApolloClient } from '@/client/graphql';
import { CalendarsListQuery } from '@/client/graphql/documents';
import { buildPublicCalendarsBatch } from '@/client/models';
import { NOTIFY_COMMON_TEXTS, NOTIFY_ERROR_TEST_IDS, notifyStack } from '@/client/toasts';
import { TutorialState } from '@/config';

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

export function showSubscriptionError(): void {
  notifyStack.showError({
    error: NOTIFY_COMMON_TEXTS.Error,
    testId: NOTIFY_ERROR_TEST_IDS.SomethingWrong,
    withButton: false,
  });
}
