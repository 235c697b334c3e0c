import { RecurrenceRange } from '@/config';

/** The times of an event that a change is about: the starts of the first and the last one, in milliseconds. */
export interface Reach {
  uid: string;
  first: number;
  last: number;
}

/** Where nobody was asked for a range, only the named time changes. */
export function getReach(
  { uid, recurrenceID }: { uid: string; recurrenceID?: string | null },
  range?: RecurrenceRange | null,
): Reach {
  const isWhole = !recurrenceID || range === RecurrenceRange.ALL;
  const first = isWhole ? Number.NEGATIVE_INFINITY : Date.parse(recurrenceID);
  return {
    uid,
    first,
    last: isWhole || range === RecurrenceRange.FOLLOWING ? Number.POSITIVE_INFINITY : first,
  };
}

export const doMeet = (one: Reach, other: Reach): boolean =>
  one.uid === other.uid && one.first <= other.last && other.first <= one.last;

export const isInside = (one: Reach, other: Reach): boolean =>
  one.uid === other.uid && other.first <= one.first && one.last <= other.last;

export const areSame = (one: Reach, other: Reach): boolean => isInside(one, other) && isInside(other, one);
