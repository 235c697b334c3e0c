import type { Operation } from '@apollo/client/core';
import { Calendar, FetchEvent } from '@/client/graphql/documents';
import { getNewestEventVariables } from '@/client/models';
import type { ExecuteOffline } from '../link/local-executor';
import { getEventUri, getOperationSubject } from './change-subject';

/** How the local copy calls what is about to be changed: an answer, a deletion or a new time names it only by the uid. */
export async function findTitle(
  executeOffline: ExecuteOffline,
  change: Operation,
): Promise<string | undefined> {
  const { calendars, calendarPart } = getOperationSubject(change);
  const question =
    calendarPart === 'none'
      ? {
          operationName: 'FetchEvent',
          query: FetchEvent,
          variables: getNewestEventVariables(getEventUri(change.variables)),
        }
      : { operationName: 'Calendar', query: Calendar, variables: { uid: calendars[0] } };
  const { data } = await executeOffline(question);
  return (data?.event ?? data?.calendar)?.title;
}
