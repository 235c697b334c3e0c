import { Calendar, CalendarsListQuery, CalendarsQuery } from '@/client/graphql/documents';
import { getGlobalVexorSync } from '@/foundation/page';
import { getMessage } from '../errors/gql-error-messages';
import { defineModel, defineQuery } from '../query-kit/define-model';

const one = {
  params: { uid: 'UID' },
  query: defineQuery(Calendar, [], {
    onSuccess: () => getGlobalVexorSync()?.send('calendar_fetch_success'),
    onError(error) {
      const reason = getMessage(error).includes('no_access') ? 'no_access' : 'unknown';
      getGlobalVexorSync()?.send(`calendar_fetch_failed_${reason}`);
    },
  }),
} as const;

export const calendarModel = defineModel({
  one,
  /** Loading until the server has answered or failed, whatever the cache knows. */
  latest: { ...one, fetchPolicy: 'cache-and-network', cachePolicy: 'network-first' },
  /** Others change them meanwhile: whoever opens a list asks, whether the cache is kept or not. */
  list: {
    fetchPolicy: 'cache-and-network',
    query: {
      base: defineQuery(CalendarsListQuery),
      detailed: defineQuery(CalendarsQuery, [CalendarsListQuery]),
    },
  },
});
