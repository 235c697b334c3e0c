/*
 * Turns the token of an AMP letter into an address inside the app. It asks the GraphQL endpoint
 * for the event, checks the shape of what comes back and builds the edit route from it. An event,
 * null and undefined stay apart all the way, since a settled "no" leads to the notFound page and
 * an open question leads nowhere.
 */
import { print } from 'graphql';
import { AmpEvent } from '@/client/graphql/documents';
import { getResponseStatus, getRestProxy, isRefusalStatus } from '@/client/http';
import { OAUTH_URL } from '@/config/constants';
import { toIsoDate } from '@/foundation/dates';
import { getMember, hasKey, isString, matchesShape } from '@/foundation/guards';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';

interface AmpEventReference {
  uid: string;
  calendar: { uid: string };
  from: string;
  recurrenceID?: unknown;
}

/**
 * Checks just the three strings that the route is built from. The recurrenceID passes unchecked,
 * which is why its type is unknown.
 */
function isAmpEvent(value: unknown): value is AmpEventReference {
  return matchesShape(value, { uid: isString, from: isString, calendar: { uid: isString } });
}

/** The page of the event, or the one that says that there is none. Nothing when no answer has told which. */
export async function findAmpEventLocation(token: string): Promise<string | undefined> {
  const event = await fetchAmpEvent(token);
  if (event === undefined) return undefined;
  if (event === null) return routes.notFound.getLocation();
  return routes.edit.getLocation({
    uid: event.uid,
    calendar: event.calendar.uid,
    recurrenceId: event.recurrenceID,
    selectedDate: toIsoDate(new Date(event.from)),
  });
}

/** Null when there is no such event, undefined when no answer has told. */
async function fetchAmpEvent(token: string): Promise<AmpEventReference | null | undefined> {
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
    // A refusal settles the matter. Any other failure leaves it open.
    return isRefusalStatus(result.status) ? null : undefined;
  }
  const answer = result.response.data;
  if (hasKey(answer, 'errors') && answer.errors) {
    vexor.send('ampev__has_gql_error');
    const status = getResponseStatus(result.response);
    // Errors that come with status 200 or a refusal mean no event; with any other status they tell
    // nothing.
    return status === 200 || isRefusalStatus(status) ? null : undefined;
  }
  const found = getMember(getMember(answer, 'data'), 'ampEvent');
  // A null or misshapen ampEvent becomes null here. One that is undefined is told apart only at
  // the return, after the same ampev__not_found has been sent.
  const event = isAmpEvent(found) ? found : null;
  vexor.send(event ? 'ampev__found' : 'ampev__not_found');
  // The page of something in between is no answer.
  return found === undefined ? undefined : event;
}
