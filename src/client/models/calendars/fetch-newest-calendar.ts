import { FROM_SERVER, type GraphqlClient } from '@/client/graphql';
import { Calendar } from '@/client/graphql/documents';

/** As the server has it now: the cache may have been told something older meanwhile. */
export async function fetchNewestCalendar(client: Pick<GraphqlClient, 'query'>, uid: string) {
  const { data } = await client.query({
    query: Calendar,
    variables: { uid },
    fetchPolicy: 'no-cache',
    context: { ...FROM_SERVER, queryDeduplication: false },
  });
  return data.calendar;
}
