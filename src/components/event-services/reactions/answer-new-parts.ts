import type { ApolloClient } from '@apollo/client/core';
import { ReactEvent, type ReactEventWithStatusInput } from '@/client/graphql/documents';
import { isSeriesAnswer, refetchActiveEvents } from '@/client/models';
import { markOnlineOnly } from '@/offline/backend/operations';
import type { ShownTimes } from '@/offline/moved-events';

/** Others may just have made series of their own of times that the screens still showed in the one that was answered. */
export async function answerNewParts(
  client: ApolloClient<object>,
  given: { input: ReactEventWithStatusInput },
  { shown, answered }: { shown: ShownTimes; answered: string | undefined },
): Promise<void> {
  if (!given.input.recurrenceID || !isSeriesAnswer(given)) return;
  const { listNewParts } = await import('@/offline/moved-events');
  const parts = await listNewParts(client, given, given.input, shown);
  const rest = parts.filter(({ input }) => input.uid !== answered);
  for (const variables of rest)
    await client.mutate({ mutation: ReactEvent, variables: markOnlineOnly(variables) });
  if (rest.length > 0) refetchActiveEvents(client);
}
