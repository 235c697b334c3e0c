import { last, pick } from 'es-toolkit';
import isEqual from 'fast-deep-equal';
import { Access, RecurrenceRange } from '@/config';
import { createUuid } from '@/foundation/ids';
import type { ConfroomsState } from '@/ui/state';
import { hasFormChanges } from '../changes/get-changed-form-fields';
import type { EventFormState, SetEventFormState } from '../event-form-state';
import { followRule, isRuleFollowing, withFollowingRule } from '../follow-start';
import { type EventEdit, type EventSave, getWriteTime, PLACE, toTime } from './event-save';
import { keepSeen, lacksRule, mergeChanges } from './merge-changes';
import type { followSeries } from './series-parts';

type Update = Parameters<SetEventFormState>[0];

/** Each allows more than the one before. */
const RIGHTS: readonly (Access | undefined)[] = [Access.READ, Access.WRITE, Access.FULL];

/** What one save takes along, until the server has all of it or the person does without. */
export interface KeptEdit {
  shown: EventFormState;
  /** It brings something beside what another form had left unsaved. */
  readonly isApart: boolean;
  /** When the person has saved it. */
  readonly at: number;
}

const apply = (update: Update, state: EventFormState) =>
  typeof update === 'function' ? update(state) : update;

/** A copy of a large meeting brings its first attendees only; the others are still what they were. */
function withKnownAttendees(newer: EventFormState, known: EventFormState): EventFormState {
  if (!newer.hasMoreAttendees) return newer;
  const listed = new Set(newer.attendees.map(({ email }) => email));
  const others = known.attendees.filter(({ email }) => !listed.has(email));
  return others.length > 0 ? { ...newer, attendees: [...newer.attendees, ...others] } : newer;
}

/**
 * An event that somebody is changing, and its one owner. It has layers: what the server has, what each save that is not over
 * has taken along, and what shows. A newer copy may come at any time: it moves under them and never touches what the person
 * has done.
 */
export class OpenEvent {
  /** Of this event alone. A draft that its form leaves behind is stored under it. */
  readonly id = createUuid();
  /** The last save, if it has ended without an answer: the server may have it. */
  unanswered?: EventSave;
  /** There was a network for it, and the server has not said a word. */
  mayHaveArrived = false;
  /** Sends that one again, as the same request. The event is then known as the server has it. */
  repeatUnanswered?: () => Promise<void>;
  /** Of the series that a save of the later times has made of them. */
  splitUid?: string;
  /** The series as it was when the person was asked which times of it they mean, and what has become of it since. */
  asked?: ReturnType<typeof followSeries>;
  /** A newer value stands in place of one that the last save was to bring, or other times of others beside its own. */
  notice?: 'given way' | 'joined' | undefined;
  /** When the person has saved what is being sent. */
  keptAt = 0;
  /** When they have tapped, while something has to be done before the save: rooms are checked, or an answer is given. */
  tappedAt?: number | undefined;
  /** When its form was opened, or last told what others have made of it. */
  seenAt = Date.now();
  /** A save is on its way. */
  isBeingSaved = false;
  /** What the planner knew of its rooms when the form was left. */
  rooms?: Pick<ConfroomsState, 'confrooms' | 'initialConfrooms' | 'sentConfrooms'>;
  private edit: EventEdit;
  /** Oldest first: that one is being sent, and those after it wait. */
  private kept: readonly KeptEdit[] = [];
  /** Its form was left, and it has been opened again: the save, or the toast that tells of its failure, looks after that. */
  private isLeft = false;
  /** The last one that `rest` has shown to those who do not follow every key. */
  private rested: EventEdit;
  private newest: EventFormState;
  private copy: EventFormState;
  /** Came while a save was on its way, and may have been asked for before it: it holds if that fails. */
  private missed: EventFormState | undefined;
  private isChanged = false;
  /** Else it only follows the start. Only the clock by which the event was moved can tell. */
  private isRuleChosen = false;
  /** What the form has put in by itself. */
  private filled: Partial<EventFormState> = {};
  private isWork = false;
  private access: Access | undefined;
  private isGone = false;
  private readonly listeners = new Set<() => void>();

  constructor(
    event: EventFormState,
    /** A new event has no use for it. */
    private readonly joinHours?: (openEvent: OpenEvent, newest: EventFormState) => void,
  ) {
    this.newest = event;
    this.copy = event;
    this.edit = { seen: event, shown: event };
    this.rested = this.edit;
    this.access = event.access;
  }

  readonly getEdit = (): EventEdit => this.edit;
  readonly getShown = (): EventFormState => this.edit.shown;
  /** Where the server has it now. A save may have moved it. */
  readonly getUri = () => ({ ...pick(this.edit.seen, PLACE), calendar: this.edit.seen.calendar.uid });
  readonly getRested = (): EventEdit => this.rested;
  /** What a save sends: not what is typed after it has begun, nor what an older one brings. */
  readonly getKept = (kept = this.kept[0]): EventEdit => {
    if (!kept) return this.edit;
    const older = this.kept[this.kept.indexOf(kept) - 1];
    return { seen: older?.shown ?? this.edit.seen, shown: kept.shown };
  };
  /** What the last save has taken along. */
  readonly getSaved = (): EventFormState => last(this.kept)?.shown ?? this.edit.shown;
  /** Of the series that a save of the later times may have made. */
  get unansweredUid(): string | undefined {
    const { recurrenceRange, saveId } = this.unanswered ?? {};
    return recurrenceRange === RecurrenceRange.FOLLOWING ? saveId : undefined;
  }
  /** There is something to save. */
  readonly hasChanges = (): boolean => this.isChanged;
  /** The person would lose something by leaving. */
  readonly hasWork = (): boolean => this.isWork;
  /** The server may have more of it than the person is told. */
  readonly isUnanswered = (): boolean =>
    (this.mayHaveArrived && this.unanswered !== undefined) ||
    Boolean(this.getShown().unansweredAttempts?.length);
  readonly isKept = (): boolean => this.kept.length > 0;
  /** What the form lets the person do. */
  readonly getAccess = (): Access => this.access ?? Access.READ;
  /** The server lets them do less, or has it no more, and does not take what they have changed. */
  readonly isClosed = (): boolean => this.isGone || this.access !== this.edit.seen.access;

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
    this.filled = { ...this.filled, ...fields };
    this.change((state) => ({ ...state, ...fields }));
  };

  /** A newer copy has come, or more of it than was known. What it does not name, such as the rooms, stays. */
  readonly receive = (update: Update): void => {
    this.setNewest(withKnownAttendees({ ...this.newest, ...apply(update, this.newest) }, this.newest));
  };

  /** The page has another copy. The answer to a save may have gone into the last one, whose other values are no news. */
  readonly follow = (copy: EventFormState): void => {
    const { copy: before } = this;
    this.copy = copy;
    this.missed = undefined;
    const isLast = copy.updatedAt && copy.updatedAt === before.updatedAt;
    this.receive(isLast ? (state) => ({ ...mergeChanges(before, copy, state), access: copy.access }) : copy);
  };

  /**
   * Says the same in another way, such as the times by another clock, or what the server has been told already. Nothing is
   * to be saved of that.
   */
  readonly restate = (update: (state: EventFormState) => EventFormState): void => {
    const { unanswered, kept, isRuleChosen } = this;
    const { recurrence } = this.edit.shown;
    const seen = update(this.edit.seen);
    const say = (state: EventFormState) => {
      const said = update(state);
      // By another clock, an hour of the same day may be one of the next.
      return isRuleChosen || !isEqual(state.recurrence, recurrence) ? said : followRule(seen, said);
    };
    if (unanswered)
      this.unanswered = { ...unanswered, seen: update(unanswered.seen), shown: say(unanswered.shown) };
    this.newest = update(this.newest);
    for (const save of kept) save.shown = say(save.shown);
    this.set({ seen, shown: say(this.edit.shown) });
    this.rest();
  };

  /** A save takes along what shows now. */
  readonly keep = (): KeptEdit => {
    const { shown } = this.edit;
    const isApart = this.isLeft && hasFormChanges(this.getSaved(), shown);
    const kept = { shown, isApart, at: this.tappedAt ?? Date.now() };
    // The form that shows it looks after this save.
    this.isLeft = false;
    this.setKept([...this.kept, kept]);
    return kept;
  };

  /** Others have deleted it, as far as its page knows. */
  readonly setGone = (isGone: boolean): void => {
    this.isGone = isGone;
    this.announce();
  };

  readonly setBeingSaved = (isBeingSaved: boolean): void => {
    this.isBeingSaved = isBeingSaved;
    const { missed, newest } = this;
    if (missed && !isBeingSaved && getWriteTime(missed) >= getWriteTime(newest)) this.follow(missed);
    this.set(this.edit);
  };

  /**
   * A save is over. What a newer one has not taken over, and the server has not got, is no part of those after it. When none
   * is left to go on with, what is not on the server is the form's alone.
   */
  readonly release = (kept: KeptEdit, isTakenOver = false): void => {
    const index = this.kept.indexOf(kept);
    if (index < 0) return;
    let { seen, shown } = this.edit;
    const later = this.kept.slice(index + 1);
    if (later.length > 0 && !isTakenOver)
      shown = this.carry(kept.shown, this.kept[index - 1]?.shown ?? seen, later);
    this.setKept(this.kept.filter((other) => other !== kept));
    this.isLeft &&= this.isKept();
    this.set({ seen, shown });
  };

  /** For another form. What was typed after the last save, and given up, is gone. */
  readonly reopen = (newer: EventFormState): void => {
    // The page that is being left must not draw in the middle of the new one.
    this.listeners.clear();
    this.seenAt = Date.now();
    this.isLeft = true;
    this.set({ seen: this.edit.seen, shown: this.getSaved() });
    this.missed = newer;
    this.setBeingSaved(this.isBeingSaved);
    this.rest();
  };

  /**
   * The server has what was sent. Anything done since then is still to be saved, under the name that the event has now:
   * "this and the following" makes a series of its own.
   */
  readonly markSaved = ({ seen, shown }: EventEdit, { uid, recurrenceID } = shown): void => {
    const take = (state: EventFormState) => ({
      ...mergeChanges(seen, shown, state),
      uid,
      recurrenceID,
      deletedAttendees: [],
    });
    const isSent = (email: string) => shown.deletedAttendees.includes(email);
    const rename = (state: EventFormState) => ({
      ...state,
      uid,
      recurrenceID,
      deletedAttendees: state.deletedAttendees.filter((email) => !isSent(email)),
    });
    if (uid !== seen.uid) this.splitUid = uid;
    const edit = { seen: take(this.edit.seen), shown: rename(this.edit.shown) };
    this.newest = take(this.newest);
    this.missed = undefined;
    this.filled = {};
    for (const kept of this.kept) kept.shown = rename(kept.shown);
    this.set(edit);
    this.rest();
  };

  /** For a save: the text that others have gone on writing meanwhile is joined with what the person has written. */
  readonly catchUp = (correct: (lost: EventSave, newest: EventFormState) => EventSave): void => {
    const { newest } = this;
    this.rebase({ ...this.edit.seen, description: newest.description });
    this.unanswered &&= correct(this.unanswered, newest);
    this.rest();
  };

  /** Shows the present state to all. A value that was put back as it was may be the newest one from now on. */
  readonly rest = (): void => {
    this.takeNewest();
    if (this.rested === this.edit) return;
    this.rested = this.edit;
    this.announce();
  };

  private setNewest(newest: EventFormState): void {
    if (isEqual(newest, this.newest)) return;
    if (lacksRule(this.newest) && !lacksRule(newest)) this.takeRule(newest);
    // Others have moved it with its series.
    if (toTime(newest) !== toTime(this.newest)) this.joinHours?.(this, newest);
    this.newest = newest;
    this.rest();
  }

  /** Whoever has moved the event before its rule came has not chosen to do without one. */
  private takeRule(newest: EventFormState): void {
    const { recurrence } = newest;
    const take = (state: EventFormState) =>
      lacksRule(state) ? withFollowingRule(newest, newest, { ...state, recurrence }) : state;
    const { seen, shown } = this.edit;
    for (const kept of this.kept) kept.shown = take(kept.shown);
    this.set({ seen: take(seen), shown: take(shown) });
  }

  private takeNewest(): void {
    const { seen, shown } = this.edit;
    const known = keepSeen(seen, [shown, ...this.kept.map((kept) => kept.shown)], this.newest);
    if (!isEqual(known, seen)) this.rebase(known);
  }

  /** Puts a newer copy under what the person has done: first under what a save has taken along, then under the rest. */
  rebase(newer: EventFormState): void {
    const [first, ...later] = this.kept;
    const edit = this.getKept();
    const redone = this.redo(edit, newer);
    if (first) first.shown = redone;
    this.set({ seen: newer, shown: this.carry(edit.shown, redone, later) });
  }

  /** Puts something else in place of what stood `before` these saves, and gives what shows then. */
  private carry(before: EventFormState, after: EventFormState, later: readonly KeptEdit[]): EventFormState {
    let [from, to] = [before, after];
    for (const kept of later) {
      const carried = mergeChanges(from, kept.shown, to);
      [from, to] = [kept.shown, carried];
      kept.shown = carried;
    }
    return mergeChanges(from, this.edit.shown, to);
  }

  private redo({ seen, shown }: EventEdit, newer: EventFormState): EventFormState {
    if (!this.unanswered) return mergeChanges(seen, shown, newer);
    // It may have arrived. What they have put back since is to be put back there, too.
    const sent = mergeChanges(this.unanswered.seen, this.unanswered.shown, seen);
    return mergeChanges(sent, shown, mergeChanges(seen, sent, newer));
  }

  private setKept(kept: readonly KeptEdit[]): void {
    this.kept = kept;
    this.keptAt = kept[0]?.at ?? this.keptAt;
  }

  private set(edit: EventEdit): void {
    const { seen, shown } = edit;
    const left = this.isLeft ? this.getSaved() : undefined;
    this.edit = edit;
    this.isRuleChosen = !isRuleFollowing(seen, shown);
    // Whoever has opened it again need not save what is being saved.
    this.isChanged = hasFormChanges((this.isBeingSaved && left) || seen, shown);
    this.isWork = this.isChanged && hasFormChanges(left ?? { ...seen, ...this.filled }, shown);
    // With fewer rights, the form would show what is unsaved as the event's own, or leave it out.
    const isUnsaved = this.isChanged && (this.isWork || this.isKept());
    if (!isUnsaved || RIGHTS.indexOf(seen.access) > RIGHTS.indexOf(this.access)) this.access = seen.access;
    this.announce();
  }

  private announce(): void {
    for (const listener of [...this.listeners]) listener();
  }
}
