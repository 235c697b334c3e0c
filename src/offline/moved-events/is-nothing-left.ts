import { getMainDefinition } from '@apollo/client/utilities';
import { leaveOutFields, type SentChange } from '@/client/graphql';

/** These only make the event that the rest is for. */
const PREPARING = ['split', 'override'];

/** Whether a change has given way as a whole: a series is split only for what its later part is to get. */
export function isNothingLeft({ mutation, variables }: SentChange): boolean {
  const isBodyEmpty = Object.values(variables.event ?? {}).every((value) => value === undefined);
  const others = leaveOutFields(mutation, [...PREPARING, 'event']);
  return isBodyEmpty && getMainDefinition(others).selectionSet.selections.length === 0;
}
