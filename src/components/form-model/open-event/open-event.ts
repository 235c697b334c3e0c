import { pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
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
}

const apply = (update: Update, state: EventFormState) =>
  typeof update === 'function' ? update(state) : update;

/** The same, done to the event as it is now. */
const redo = ({ seen, shown }: EventEdit, current: EventFormState): EventEdit => ({
  seen: current,
  shown: mergeChanges(seen, shown, current),
});

const SENT_WHOLE = ['reminders', 'confrooms'] as const;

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
    const newest = withKnownAttendees({ ...this.newest, ...apply(update, this.newest) }, this.newest);
    if (isEqual(newest, this.newest)) return;
    if (lacksRule(this.newest) && !lacksRule(newest)) this.takeRule(newest);
    this.newest = newest;
    this.isBehind = true;
    this.rest();
  };

  /** Says the same in another way, such as the times by another clock. Nobody has changed anything by that. */
  readonly restate = (update: (state: EventFormState) => EventFormState): void => {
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
   * Another form of this event has saved what it made of it, and maybe moved it elsewhere. What the person has done here
   * is done to the event as it is since.
   */
  readonly follow = (base: EventFormState, saved: EventFormState): void => {
    const update = (edit: EventEdit) => redo(edit, mergeChanges(base, saved, edit.seen));
    this.newest = mergeChanges(base, saved, this.newest);
    if (this.unanswered) {
      const { seen, shown, recurrenceRange, saveId } = this.unanswered;
      // If the server has it, that form may not have known, and taken out again what this one had put into a list. Called
      // as before, it would not be done a second time. The later part of a series is made only once.
      const isUndone =
        recurrenceRange !== RecurrenceRange.FOLLOWING &&
        SENT_WHOLE.some((list) => !isEqual(base[list], saved[list]) && !isEqual(seen[list], shown[list]));
      const newId = isUndone ? createUuid() : saveId;
      this.unanswered = { ...this.unanswered, ...update(this.unanswered), saveId: newId };
    }
    this.set(update(this.edit));
    this.rest();
  };

  /**
   * The server has `newer`, and a save would replace it as a whole: what the person has done is done to that, also in a
   * save that is sent again. `redoFields` gives the fields in which both have a part.
   */
  readonly rebase = (
    newer: Partial<EventFormState>,
    redoFields?: (shown: EventFormState) => Partial<EventFormState>,
  ): void => {
    const take = ({ seen, shown }: EventEdit): EventEdit => {
      const current = { ...seen, ...newer };
      return { seen: current, shown: { ...mergeChanges(seen, shown, current), ...redoFields?.(shown) } };
    };
    if (this.unanswered) {
      const taken = take(this.unanswered);
      // As it was, it is sent again as the same request.
      if (hasFormChanges(this.unanswered.shown, taken.shown))
        this.unanswered = { ...this.unanswered, ...taken };
    }
    this.newest = { ...this.newest, ...newer };
    this.set(take(this.edit));
    this.rest();
  };

  /** Takes back what the person has done since then, and what is overtaken. */
  readonly returnTo = (edit: EventEdit): void => {
    const overtaken = [...(this.overtaken ?? [])];
    const reduce = ({ seen, shown }: EventEdit) => ({ seen, shown: { ...shown, ...pick(seen, overtaken) } });
    if (this.unanswered && overtaken.length > 0)
      this.unanswered = { ...this.unanswered, ...reduce(this.unanswered) };
    this.set(redo(reduce(edit), this.edit.seen));
  };

  /** Shows the present state to all. A value that was put back as it was may be the newest one from now on. */
  readonly rest = (): void => {
    if (this.isBehind) this.takeNewest();
    if (this.rested === this.edit) return;
    this.rested = this.edit;
    this.announce();
  };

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
    if (!isEqual(kept, seen)) this.set({ seen: kept, shown: mergeChanges(seen, shown, this.newest) });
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
