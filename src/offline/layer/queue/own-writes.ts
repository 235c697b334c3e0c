import { pick } from 'es-toolkit';
import { isWrittenSince } from '@/client/http';
import type { CalendarEvent } from '@/client/models';
import { getOrCreate } from '@/foundation/functions';

/** What others have left there. */
type Left = Pick<CalendarEvent, 'updatedAt' | 'status' | 'color'>;

interface Span {
  sentAt: number;
  answeredAt: number;
}

/** Of the device's clock, as far as the server's answers can prove it wrong. */
const CLOCK_ERROR_MS = 1000;

/**
 * The server says when an event was last written, but not by whom: of two changes that have waited, the first would pass for a
 * newer word of others once it is the second one's turn.
 */
export class OwnWrites {
  private readonly spans = new Map<string, Span[]>();
  /** Of an event, or of a time of a series that has something of its own. */
  private readonly others = new Map<string, Left>();

  /** A change of the event that has just been answered. */
  add(uid: string, sentAt: number): void {
    getOrCreate(this.spans, uid, () => []).push({ sentAt, answeredAt: Date.now() });
  }

  /** Also remembers what others have written by now. What was not looked at before an own change counts as theirs. */
  findTheirs(event: CalendarEvent): Left {
    const { uid, recurrenceID, isVirtual } = event;
    const name = recurrenceID && !isVirtual ? `${uid} ${Date.parse(recurrenceID)}` : uid;
    const isOwn = this.spans
      .get(uid)
      ?.some(
        ({ sentAt, answeredAt }) =>
          isWrittenSince(event, sentAt - CLOCK_ERROR_MS) &&
          !isWrittenSince(event, answeredAt + CLOCK_ERROR_MS),
      );
    if (!isOwn) this.others.set(name, pick(event, ['updatedAt', 'status', 'color']));
    return this.others.get(name) ?? this.others.get(uid) ?? event;
  }
}
