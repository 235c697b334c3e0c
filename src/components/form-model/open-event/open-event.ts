import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { WHOLE_PARTS } from '@/client/models';
import { RecurrenceRange } from '@/config';
import { createUuid } from '@/foundation/ids';
import type { Overtaken } from '@/ui/toasts';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import type { EventFormState, SetEventFormState } from '../event-form-state';
import { withFollowingRule } from '../follow-start';
import { keepSeen, lacksRule, mergeChanges } from './merge-changes';

type Update = Parameters<SetEventFormState>[0];

/** An open event at one moment. What the person has done is the difference between the two. */
export interface EventEdit {
  /** What stood there before the person changed it; where they changed nothing, the newest copy. */
  seen: EventFormState;
  shown: EventFormState;
}

export interface EventSave extends EventEdit {
  /** What the person answered to the question about the range; absent when nobody asked. */
  recurrenceRange?: RecurrenceRange | null;
  /** A UUID, chosen before the first attempt and kept for every other one at the same save. */
  saveId: string;
  /** Fetches the views' events again even when there is nothing to send. */
  refetchAnyway?: boolean;
  /** The lost one before it. The server may have that one, too. */
  replaced?: EventSave;
}

const SENT_WHOLE = [...WHOLE_PARTS, 'confrooms'] as const;

const listWholeChanges = (before: EventFormState, after: EventFormState) =>
  SENT_WHOLE.filter((field) => !isEqual(before[field], after[field]));

const apply = (update: Update, state: EventFormState) =>
  typeof update === 'function' ? update(state) : update;

/** Says where the server finds the event. */
export const PLACE = ['uid', 'calendar', 'recurrenceID'] as const;

const undo = ({ seen, shown }: EventEdit, fields: Iterable<keyof EventFormState>): EventEdit => ({
  seen,
  shown: { ...shown, ...pick(seen, [...fields]) },
});

/** A copy of a large meeting brings its first attendees only; the others are still what they were. */
function withKnownAttendees(newer: EventFormState, known: EventFormState): EventFormState {
  if (!newer.hasMoreAttendees) return newer;
  const listed = new Set(newer.attendees.map(({ email }) => email));
  const others = known.attendees.filter(({ email }) => !listed.has(email));
  return others.length > 0 ? { ...newer, attendees: [...newer.attendees, ...others] } : newer;
}

/**
 * The event that is open in a form, and its one owner. A newer copy may come at any time: it never touches what the
 * person has done, and a save takes away exactly what it has sent.
 */
export class OpenEvent {
  /** Of this form alone. A draft that it leaves behind is stored under it. */
  readonly id = createUuid();
  /** Fields that other forms have saved since this one was last saved. */
  overtaken?: Overtaken<keyof EventFormState>;
  /** The last save, if it has ended without an answer: the server may have it. */
  unanswered?: EventSave;
  /** Sends that one again, as the same request. The event is then known as the server has it. */
  repeatUnanswered?: () => Promise<void>;
  /** Of the series that a save of the later times has made of them. */
  splitUid?: string;
  private edit: EventEdit;
  /** The last one that `rest` has shown to those who do not follow every key. */
  private rested: EventEdit;
  private newest: EventFormState;
  /** Somewhere the person's own value stands in place of a newer one. */
  private isBehind = false;
  private isChanged = false;
  /** What the form has put in by itself. */
  private filled: Partial<EventFormState> = {};
  private isWork = false;
  private readonly listeners = new Set<() => void>();

  constructor(event: EventFormState) {
    this.newest = event;
    this.edit = { seen: event, shown: event };
    this.rested = this.edit;
  }

  readonly getEdit = (): EventEdit => this.edit;
  readonly getShown = (): EventFormState => this.edit.shown;
  readonly getRested = (): EventEdit => this.rested;
  /** Of the series that a save of the later times may have made. */
  get unansweredUid(): string | undefined {
    const { recurrenceRange, saveId } = this.unanswered ?? {};
    return recurrenceRange === RecurrenceRange.FOLLOWING ? saveId : undefined;
  }
  /** There is something to save. */
  readonly hasChanges = (): boolean => this.isChanged;
  /** The person would lose something by leaving. */
  readonly hasWork = (): boolean => this.isWork;

  readonly subscribe = (listener: () => void): (() => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** The person, or the form for them, has done something. */
  readonly change = (update: Update): void => {
    const { seen, shown } = this.edit;
    const next = withFollowingRule(seen, shown, apply(update, shown));
    if (next !== shown) this.set({ seen, shown: next });
  };

  /** Saved along with the next thing that the person does, and nothing to keep the form for. */
  readonly fill = (fields: Partial<EventFormState>): void => {
    this.filled = fields;
    this.change((state) => ({ ...state, ...fields }));
  };

  /** A newer copy has come, or more of it than was known. What it does not name, such as the rooms, stays. */
  readonly receive = (update: Update): void => {
    this.setNewest(withKnownAttendees({ ...this.newest, ...apply(update, this.newest) }, this.newest));
  };

  /** Another form of this event has saved what it made of it, and maybe moved it elsewhere. */
  readonly follow = (base: EventFormState, saved: EventFormState): void => {
    const whole = listWholeChanges(base, saved);
    this.setNewest({ ...mergeChanges(base, saved, this.newest), ...pick(saved, whole) });
  };

  /**
   * Says the same in another way, such as the times by another clock, or what the server has been told already. Nothing is
   * to be saved of that.
   */
  readonly restate = (update: (state: EventFormState) => EventFormState): void => {
    const { unanswered } = this;
    if (unanswered)
      this.unanswered = { ...unanswered, seen: update(unanswered.seen), shown: update(unanswered.shown) };
    this.newest = update(this.newest);
    this.set({ seen: update(this.edit.seen), shown: update(this.edit.shown) });
    this.rest();
  };

  /**
   * The server has what was sent. Anything done since then is still to be saved, under the name that the event has now:
   * "this and the following" makes a series of its own.
   */
  readonly markSaved = ({ seen, shown }: EventEdit, { uid, recurrenceID } = shown): void => {
    const take = (state: EventFormState) => ({ ...mergeChanges(seen, shown, state), uid, recurrenceID });
    const isSent = (email: string) => shown.deletedAttendees.includes(email);
    if (uid !== seen.uid) this.splitUid = uid;
    this.newest = { ...take(this.newest), deletedAttendees: [] };
    this.filled = {};
    this.set({
      seen: { ...take(this.edit.seen), deletedAttendees: [] },
      shown: {
        ...this.edit.shown,
        uid,
        recurrenceID,
        deletedAttendees: this.edit.shown.deletedAttendees.filter((email) => !isSent(email)),
      },
    });
    this.rest();
  };

  /**
   * For a save: the text that others have gone on writing meanwhile is joined with what the person has written. Lists and
   * texts that are not what a lost save knew are left out of its repetition. The next save has them, as they are now.
   */
  readonly catchUp = (): void => {
    const { newest, unanswered } = this;
    const current = { ...this.edit.seen, description: newest.description };
    this.set({ seen: current, shown: this.redo(this.edit, current) });
    if (unanswered) {
      const late = listWholeChanges(unanswered.seen, newest);
      const { seen, shown } = undo(unanswered, late);
      const base = { ...seen, ...pick(newest, PLACE) };
      // As it was, it is sent again as the same request.
      if (late.length > 0 || !isEqual(base, seen))
        this.unanswered = { ...unanswered, seen: base, shown: mergeChanges(seen, shown, base) };
    }
    this.rest();
  };

  /** Takes back what the person has done since then, and what is overtaken. */
  readonly returnTo = (edit: EventEdit): void => {
    const { overtaken = new Set(), unanswered } = this;
    if (unanswered && overtaken.size > 0) this.unanswered = { ...unanswered, ...undo(unanswered, overtaken) };
    const { seen } = this.edit;
    this.set({ seen, shown: this.redo(undo(edit, overtaken), seen) });
  };

  /** Shows the present state to all. A value that was put back as it was may be the newest one from now on. */
  readonly rest = (): void => {
    if (this.isBehind) this.takeNewest();
    if (this.rested === this.edit) return;
    this.rested = this.edit;
    this.announce();
  };

  private setNewest(newest: EventFormState): void {
    if (isEqual(newest, this.newest)) return;
    if (lacksRule(this.newest) && !lacksRule(newest)) this.takeRule(newest);
    this.newest = newest;
    this.isBehind = true;
    this.rest();
  }

  /** Whoever has moved the event before its rule came has not chosen to do without one. */
  private takeRule(newest: EventFormState): void {
    const { recurrence } = newest;
    const take = (state: EventFormState) =>
      lacksRule(state) ? withFollowingRule(newest, newest, { ...state, recurrence }) : state;
    const { seen, shown } = this.edit;
    this.set({ seen: take(seen), shown: take(shown) });
  }

  private takeNewest(): void {
    const { seen, shown } = this.edit;
    const kept = keepSeen(seen, shown, this.newest);
    this.isBehind = !isEqual(kept, this.newest);
    if (!isEqual(kept, seen)) this.set({ seen: kept, shown: this.redo(this.edit, kept) });
  }

  /** What the person has done, done to `newer`. */
  private redo({ seen, shown }: EventEdit, newer: EventFormState): EventFormState {
    if (!this.unanswered) return mergeChanges(seen, shown, newer);
    // It may have arrived. What they have put back since is to be put back there, too.
    const sent = mergeChanges(this.unanswered.seen, this.unanswered.shown, seen);
    return mergeChanges(sent, shown, mergeChanges(seen, sent, newer));
  }

  private set(edit: EventEdit): void {
    this.edit = edit;
    this.isChanged = hasFormChanges(edit.seen, edit.shown);
    this.isWork = this.isChanged && hasFormChanges({ ...edit.seen, ...this.filled }, edit.shown);
    this.announce();
  }

  private announce(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
