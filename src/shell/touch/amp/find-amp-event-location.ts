import { print } from 'graphql';
import { AmpEvent } from '@/client/graphql/documents';
import { getRestProxy } from '@/client/http';
import { OAUTH_URL } from '@/config/constants';
import { toIsoDate } from '@/foundation/dates';
import { hasKey, isString, matchesShape } from '@/foundation/guards';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';

interface AmpEventReference {
  uid: string;
  calendar: { uid: string };
  from: string;
  recurrenceID?: unknown;
}

function isAmpEvent(value: unknown): value is AmpEventReference {
  return matchesShape(value, { uid: isString, from: isString, calendar: { uid: isString } });
}

/** The page of the event, or the one that says that there is none. */
export async function findAmpEventLocation(token: string): Promise<string> {
  const event = await fetchAmpEvent(token);
  if (!event) return routes.notFound.getLocation();
  return routes.edit.getLocation({
    uid: event.uid,
    calendar: event.calendar.uid,
    recurrenceId: event.recurrenceID,
    selectedDate: toIsoDate(new Date(event.from)),
  });
}

/** Nothing when the event cannot be had, for whatever reason: the statistics tell them apart. */
async function fetchAmpEvent(token: string): Promise<AmpEventReference | undefined> {
  const vexor = getVexor();
  vexor.send('ampev__start');
  const result = await getRestProxy().call('gql', {
    method: 'POST',
    url: `${OAUTH_URL}/calendar/graphql?ampToken=${encodeURIComponent(token)}`,
    headers: { 'Content-Type': 'application/json' },
    data: JSON.stringify({ query: print(AmpEvent) }),
  });
  if (!result.ok) {
    vexor.send('ampev__has_axios_error');
    return undefined;
  }
  const answer = result.response.data;
  if (hasKey(answer, 'errors') && answer.errors) {
    vexor.send('ampev__has_gql_error');
    return undefined;
  }
  const found = hasKey(answer, 'data') && hasKey(answer.data, 'ampEvent') ? answer.data.ampEvent : undefined;
  const event = isAmpEvent(found) ? found : undefined;
  vexor.send(event ? 'ampev__found' : 'ampev__not_found');
  return event;
}
