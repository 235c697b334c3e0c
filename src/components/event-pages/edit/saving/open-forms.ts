import type { EventURI } from '@/client/graphql/documents';
import type { EventFormState, OpenEvent } from '@/components/form-model';

/** Also those that were left: the retry of a failed save is still in reach. */
const forms = new Set<WeakRef<OpenEvent>>();

export function addOpenForm(openEvent: OpenEvent): void {
  forms.add(new WeakRef(openEvent));
}

/** The saves that have made a series of its own of the later times. */
const splits: { base: EventFormState; saved: EventFormState }[] = [];

const toTime = ({ recurrenceID }: Pick<EventURI, 'recurrenceID'>) =>
  recurrenceID ? Date.parse(recurrenceID) : 0;

const isIn = (place: EventFormState, { uid, calendar }: EventFormState) =>
  uid === place.uid && calendar.uid === place.calendar.uid;

/** Whether an event is still where it was, or has been moved by another form. */
const isInPlace = (before: EventFormState, now: EventFormState): boolean =>
  isIn(before, now) && toTime(before) === toTime(now);

/** Where a save has put a time that the agenda may still show, and open, by its former name. */
export function findSplitOff(uri: EventURI): EventURI | undefined {
  // The first one that fits: each split leaves the series with earlier times only.
  const split = splits.find(
    ({ base }) => base.uid === uri.uid && base.calendar.uid === uri.calendar && toTime(base) <= toTime(uri),
  );
  return split && { ...uri, uid: split.saved.uid, calendar: split.saved.calendar.uid };
}

/**
 * An event may be open a second time while a slow save is on its way. That form would look for it where it was, and send
 * its lists without what has been added.
 */
export function tellOtherForms(sender: OpenEvent, base: EventFormState, saved: EventFormState): void {
  if (saved.uid !== base.uid) splits.push({ base, saved });
  for (const form of forms) {
    const other = form.deref();
    if (!other) forms.delete(form);
    if (!other || other === sender) continue;
    const { seen } = other.getEdit();
    if (!isIn(base, seen)) continue;
    const { uid, calendar } = saved;
    if (isInPlace(base, seen)) other.follow(base, saved);
    // Of a series that was split, the earlier times stay where they were.
    else if (uid === base.uid || toTime(seen) > toTime(base)) other.follow(seen, { ...seen, uid, calendar });
  }
}
