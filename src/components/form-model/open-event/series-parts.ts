import type { EventURI } from '@/client/graphql/documents';
import type { RecurrenceRange } from '@/config';
import { getReach, isInside } from '@/ui/changes';
import type { EventFormState } from '../event-form-state';
import { isIn, type Place, toTime } from './event-save';

export interface OwnSave {
  base: EventFormState;
  /** What it has made of that, under its name from then on. */
  saved: EventFormState;
  isForOthers: boolean;
  sentAt: number;
  answeredAt: number;
}

/** Of this page, the newest first. */
export const ownSaves: OwnSave[] = [];

export function noteSave(save: Omit<OwnSave, 'answeredAt'>): void {
  ownSaves.unshift({ ...save, answeredAt: Date.now() });
}

/**
 * Those that have put times of a series elsewhere: all into another calendar, or the later ones into a series of their own. The
 * oldest is the first.
 */
const listMoves = () => ownSaves.filter(({ base, saved }) => !isIn(saved, base)).reverse();

/** The series to which a save has put a time that still goes by its former name. */
const findSeries = (open: Place): string =>
  // The first one that fits: each split leaves the series with earlier times only.
  listMoves().find(
    ({ base, saved }) => base.uid !== saved.uid && isIn(open, base) && toTime(base) <= toTime(open),
  )?.saved.uid ?? open.uid;

/**
 * To be called when a person is asked which times they mean. Until their change is made, saves here or others may make
 * series of their own of some of these.
 */
export function followSeries(asked: EventFormState) {
  const known = listMoves().length;
  /** Those that saves here have made, and that the change is about beside the one with the open time. */
  const listOwnParts = (open: Place, range: RecurrenceRange | null | undefined): EventURI[] => {
    const reach = getReach(open, range);
    const own = findSeries(open);
    const parts: { place: Place; first: number }[] = [{ place: asked, first: Number.NEGATIVE_INFINITY }];
    for (const { base, saved } of listMoves().slice(known)) {
      const part = parts.find(({ place }) => isIn(place, base));
      if (part && base.uid !== saved.uid) parts.push({ place: saved, first: toTime(base) });
      else if (part) part.place = saved;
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
