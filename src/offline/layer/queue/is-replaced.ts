import { gql } from '@apollo/client/core';
import { getMainDefinition, print } from '@apollo/client/utilities';
import { isEqual, isSubset } from 'es-toolkit';
import { getReach, isInside } from '@/ui/changes';
import { getEventUri, getRange, isDeletion } from './change-subject';
import type { HttpQueueItem, HttpQueueParams } from './http-queue';

/** What a change says of its event, whatever it asks for in return. Guests are named in its text. */
const listSaid = ({ query, variables }: HttpQueueParams): string[] => [
  ...getMainDefinition(gql(query)).selectionSet.selections.flatMap((field) =>
    field.kind === 'Field' ? print({ ...field, selectionSet: undefined }) : [],
  ),
  ...Object.keys(variables.event ?? {}),
];

/** Whether a later change says all of it anew, for the same times or more, or deletes these. */
export function isReplaced(older: HttpQueueParams, newer: HttpQueueParams): boolean {
  const [place, newerPlace] = [getEventUri(older.variables), getEventUri(newer.variables)];
  // Changes of calendars name no event.
  if (!place.uid || place.calendar !== newerPlace.calendar) return false;
  const reach = getReach(place, getRange(older.variables));
  if (!isInside(reach, getReach(newerPlace, getRange(newer.variables)))) return false;
  return isDeletion(newer.variables) || isSubset(listSaid(newer), listSaid(older));
}

const omitStatus = ({ input, ...others }: Record<string, unknown>) => ({
  ...others,
  input: Object.assign({}, input, { status: undefined }),
});

/** What an answer to a series leaves of those to single times depends on the one before it. */
const mayBeToSeries = ({ former = [] }: HttpQueueParams) =>
  former.length === 0 || former.some(({ recurrence }) => recurrence);

/** Whether the person has only changed their mind: both answers are to the same event and hours. */
export const isAnsweredAnew = (older: HttpQueueItem, newer: HttpQueueItem): boolean =>
  [older, newer].every(({ actionName }) => actionName === 'ReactEvent') &&
  !mayBeToSeries(older.params) &&
  isEqual(omitStatus(older.params.variables), omitStatus(newer.params.variables));

/** The newer answer in place of both. The older one may have arrived without a word from the server. */
export function replaceAnswer(older: HttpQueueParams, newer: HttpQueueParams): HttpQueueParams {
  const seen = [older, newer].flatMap((answer) => answer.seen ?? answer.former ?? []);
  return { ...newer, former: older.former ?? newer.former, seen };
}
