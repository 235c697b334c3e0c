import { Calendar, CalendarsListQuery, CalendarsQuery } from '@/client/graphql/documents';
import { getGlobalVexorSync } from '@/foundation/page';
import { getMessage } from '../errors/gql-error-messages';
import { defineModel, defineQuery } from '../query-kit/define-model';

export const calendarModel = defineModel({
  one: {
    params: { uid: 'UID' },
    query: defineQuery(Calendar, [], {
      onSuccess: () => getGlobalVexorSync()?.send('calendar_fetch_success'),
      onError(error) {
        const reason = getMessage(error).includes('no_access') ? 'no_access' : 'unknown';
        getGlobalVexorSync()?.send(`calendar_fetch_failed_${reason}`);
      },
    }),
  },
  list: {
    query: {
      base: defineQuery(CalendarsListQuery),
      detailed: defineQuery(CalendarsQuery, [CalendarsListQuery]),
    },
  },
});
