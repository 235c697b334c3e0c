import type { EventURI } from '@/client/graphql/documents';
import type { RecurrenceRange } from '@/config';
import { getReach, isInside } from '@/ui/changes';
import type { EventFormState } from '../event-form-state';

type Place = Pick<EventFormState, 'uid' | 'calendar' | 'recurrenceID'>;

/** Saves that have put times of a series elsewhere: all into another calendar, or the later ones into a series of their own. */
const moves: { from: Place; to: Place }[] = [];

export const toTime = ({ recurrenceID }: Pick<Place, 'recurrenceID'>) =>
  recurrenceID ? Date.parse(recurrenceID) : 0;

export const isIn = ({ uid, calendar }: Place, series: Place) =>
  uid === series.uid && calendar.uid === series.calendar.uid;

export function noteMove(from: Place, to: Place): void {
  if (!isIn(to, from)) moves.push({ from, to });
}

/** The series to which a save has put a time that still goes by its former name. */
const findSeries = (open: Place): string =>
  // The first one that fits: each split leaves the series with earlier times only.
  moves.find(({ from, to }) => from.uid !== to.uid && isIn(open, from) && toTime(from) <= toTime(open))?.to
    .uid ?? open.uid;

/**
 * To be called when a person is asked which times they mean. Until their change is made, saves here or others may make
 * series of their own of some of these.
 */
export function followSeries(asked: EventFormState) {
  const known = moves.length;
  /** Those that saves here have made, and that the change is about beside the one with the open time. */
  const listOwnParts = (open: Place, range: RecurrenceRange | null | undefined): EventURI[] => {
    const reach = getReach(open, range);
    const own = findSeries(open);
    const parts: { place: Place; first: number }[] = [{ place: asked, first: Number.NEGATIVE_INFINITY }];
    for (const { from, to } of moves.slice(known)) {
      const part = parts.find(({ place }) => isIn(place, from));
      if (part && from.uid !== to.uid) parts.push({ place: to, first: toTime(from) });
      else if (part) part.place = to;
    }
    // Others have made the one with the open time, and it takes more to find what belongs to it.
    if (!parts.some(({ place }) => place.uid === own)) return [];
    return parts
      .filter(({ place, first }) => {
        const part = { uid: reach.uid, first, last: Number.POSITIVE_INFINITY };
        return place.uid !== own && isInside(part, reach);
      })
      .map(({ place }) => ({ uid: place.uid, calendar: place.calendar.uid }));
  };
  return { seen: asked, listOwnParts };
}
