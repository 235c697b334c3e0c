import { getApolloClient } from '@/client/graphql';
import {
  createModelFetcher,
  defineModel,
  defineQuery,
  enqueueModelFetch,
  publicCalendars,
} from '@/client/models';
import { PUBLIC_CALENDARS_NET_ONLY } from '@/config/constants';
import type { PublicCalendar } from './catalog-node';

const publicCalendarsModel = defineModel({
  list: {
    query: defineQuery(publicCalendars),
    params: { extendedList: 'Boolean' },
    fetchPolicy: PUBLIC_CALENDARS_NET_ONLY ? 'network-only' : 'cache-and-network',
    cachePolicy: 'network-first',
  },
});

/** The whole catalogue; empty when it cannot be had, which the screen tells. */
export async function fetchPublicCalendars(): Promise<PublicCalendar[]> {
  try {
    const client = await getApolloClient();
    const query = publicCalendarsModel.list({ extendedList: true });
    await enqueueModelFetch(query, createModelFetcher(client, query));
    // The queue knows no types; the answer is in the cache by now.
    return client.readQuery({ query: publicCalendars, variables: query.params })?.publicCalendars ?? [];
  } catch {
    return [];
  }
}
