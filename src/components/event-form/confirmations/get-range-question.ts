import {
  isAttendeesChanged,
  isCalendarChanged,
  isEventBodyChanged,
  isRecurrenceChanged,
} from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import type { EventUpdate } from './event-update';

interface RangeQuestion {
  hideRange?: RecurrenceRange;
}

interface RangeRights {
  canInviteToFollowing: boolean;
  /** A guest cannot split it, and so has all of it in one calendar. */
  canChangeSeries: boolean;
}

/** Null when the save needs no range: it is not an occurrence, or what changed is the user's own affair. */
export function getRangeQuestion(
  { event, updatedFields }: EventUpdate,
  { canInviteToFollowing, canChangeSeries }: RangeRights,
): RangeQuestion | null {
  if (!updatedFields || !event.uri.recurrenceID) return null;
  // One time of a series can neither repeat by itself nor lie in another calendar than the others.
  if (isRecurrenceChanged(updatedFields) || (canChangeSeries && isCalendarChanged(updatedFields)))
    return { hideRange: RecurrenceRange.ONE };
  if (isAttendeesChanged(updatedFields))
    return canInviteToFollowing ? {} : { hideRange: RecurrenceRange.FOLLOWING };
  return isEventBodyChanged(updatedFields) ? {} : null;
}
