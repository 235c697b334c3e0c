import type { GraphqlClient } from '@/client/graphql';
import { FetchEvent } from '@/client/graphql/documents';
import type { EventUpdate, EventUpdateInput } from '@/components/event-form';
import { DescType, RecurrenceRange } from '@/config';
import { FORMATTED_EVENT_DESCRIPTION_ENABLED } from '@/config/constants';
import { hasKey } from '@/foundation/guards';

/**
 * A rule that only follows its start to another weekday still has the count of the whole series. Sent like that to
 * the part after a split, it would give back the occurrences that are already past.
 */
export async function continueCount(
  client: Pick<GraphqlClient, 'query'>,
  { event: input, updatedFields }: EventUpdate,
  timezone: string,
): Promise<EventUpdateInput> {
  const { uri, recurrence: rule } = input;
  const count = hasKey(rule, 'count') ? Number(rule.count) : 0;
  const isSplit = input.recurrenceRange === RecurrenceRange.FOLLOWING;
  if (!isSplit || !uri.recurrenceID || !count || updatedFields?.includes('recurrence')) return input;

  const [{ data }, { getRemainingCount }] = await Promise.all([
    client.query({
      query: FetchEvent,
      variables: {
        eventUID: uri.uid,
        calendarUID: uri.calendar,
        recurrentID: null,
        firstAttendees: 1,
        ...(FORMATTED_EVENT_DESCRIPTION_ENABLED && { descType: DescType.HTML }),
      },
      fetchPolicy: 'no-cache',
    }),
    import('@/offline/backend/recurrence/remaining-count'),
  ]);
  const series = data.event;
  if (!series?.recurrence) return input;
  // An attempt whose answer was lost may have cut the series already, and with that taken its count.
  const whole = { ...series, recurrence: { ...series.recurrence, count } };
  const remaining = getRemainingCount(whole, Date.parse(uri.recurrenceID), timezone);
  return { ...input, recurrence: { ...rule, count: remaining || count } };
}
