import { gql } from '@apollo/client/core';
import { getMainDefinition, print } from '@apollo/client/utilities';
import { isSubset } from 'es-toolkit';
import { getReach, isInside } from '@/ui/changes';
import { getEventUri, getRange, isDeletion } from './change-subject';
import type { HttpQueueParams } from './http-queue';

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
