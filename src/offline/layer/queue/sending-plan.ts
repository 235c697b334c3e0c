import { getMemberText } from '@/foundation/guards';
import type { ServerEvent } from '@/offline/backend';
import { type ChangeSubject, getEventUri, getOneTime, getSubject, isTied } from './change-subject';
import { getChangeName, type HttpQueueItem } from './http-queue';

/** What is known of a change that got no verdict in several attempts. */
export interface StuckChange {
  /** Each a round of its own. */
  turns: number;
  /** Milliseconds since the epoch. */
  retryAt: number;
}

export type StuckChanges = Readonly<Record<string, StuckChange>>;

export interface SendingPlan {
  /** Their turn is now, in this order. */
  ready: HttpQueueItem[];
  /** Stuck, with all that builds on them, in the order in which they were made. */
  heldBack: HttpQueueItem[];
  /** Those of `heldBack` that build on no other. */
  blockers: HttpQueueItem[];
}

const FIRST_PAUSE_MS = 15_000;
const LONGEST_PAUSE_MS = 900_000;

export function getItemSubject({ actionName, params }: Omit<HttpQueueItem, 'ts'>): ChangeSubject {
  return getSubject({ name: actionName, variables: params.variables, text: params.query });
}

/** Not of one that was split off. */
export const isOfSameEvent = ({ params: one }: HttpQueueItem, { params: other }: HttpQueueItem): boolean =>
  getEventUri(one.variables).uid === getEventUri(other.variables).uid;

/** What only takes back a new event that was given up is no news to anybody. */
export const isPersons = ({ params }: Pick<HttpQueueItem, 'params'>): boolean => !params.isWithdrawal;

/** A change without a verdict holds up only what builds on it. */
export function planSending(items: readonly HttpQueueItem[], known: StuckChanges): SendingPlan {
  const plan: SendingPlan = { ready: [], heldBack: [], blockers: [] };
  const held: ChangeSubject[] = [];
  for (const item of items) {
    const subject = getItemSubject(item);
    const isDependent = held.some((earlier) => isTied(earlier, subject));
    if (!isDependent && !known[item.uid]) {
      plan.ready.push(item);
      continue;
    }
    held.push(subject);
    plan.heldBack.push(item);
    if (!isDependent) plan.blockers.push(item);
  }
  return plan;
}

export function getNextTurn(change: StuckChange | undefined, now: number): StuckChange {
  const turns = (change?.turns ?? 0) + 1;
  return { turns, retryAt: now + Math.min(FIRST_PAUSE_MS * 2 ** (turns - 1), LONGEST_PAUSE_MS) };
}

/** How long until its next turn. */
export function getPauseMs({ retryAt }: StuckChange, now: number): number {
  // A time too far ahead says only that the clock was set back.
  return retryAt > now + LONGEST_PAUSE_MS ? 0 : Math.max(0, retryAt - now);
}

export function isDue(change: StuckChange | undefined, now: number): boolean {
  return !change || getPauseMs(change, now) === 0;
}

/** What the name of a change stands for. One time of a series may have its own, and so may what was split off. */
function getNamed(item: HttpQueueItem): string {
  const { variables } = item.params;
  const { events, calendars } = getItemSubject(item);
  const made = getMemberText(variables, 'newUID');
  const named = made ? [made] : events.length > 0 ? events : calendars;
  return [...new Set(named), getOneTime(variables)].join();
}

/** What has been renamed since is called as the calendar shows it. */
export function getTitles(items: readonly HttpQueueItem[]): string[] {
  const titles = new Map<string, string>();
  for (const item of items) {
    const title = getChangeName(item.params);
    if (title) titles.set(getNamed(item), title);
  }
  return [...new Set(titles.values())];
}

/** What the device shows as the person has made it, whatever the server says of it. */
export class HeldBack {
  private readonly subjects: readonly ChangeSubject[];
  /** Events of which the local copy keeps its own version. */
  readonly events: readonly string[];
  /** The same of calendars. */
  readonly calendars: readonly string[];
  /** Calendars that were made or deleted here: what is in them is the device's affair too. */
  private readonly wholeCalendars: readonly string[];

  /** Of what they change. */
  readonly titles: readonly string[];

  constructor(readonly items: readonly HttpQueueItem[] = []) {
    this.titles = getTitles(items);
    this.subjects = items.map(getItemSubject);
    const ofCalendars = this.subjects.filter(({ calendarPart }) => calendarPart !== 'none');
    this.events = this.subjects.flatMap(({ events }) => events);
    this.calendars = ofCalendars.flatMap(({ calendars }) => calendars);
    this.wholeCalendars = ofCalendars.flatMap(({ calendarPart, calendars }) =>
      calendarPart === 'existence' ? calendars : [],
    );
  }

  get count(): number {
    return this.subjects.length;
  }

  get isEmpty(): boolean {
    return this.count === 0;
  }

  /** What was made here: the server can tell of all else. */
  get ofNew(): HeldBack {
    return new HeldBack(this.items.filter(({ actionName }) => /^Create/.test(actionName)));
  }

  /** Whether the titles of these have told the person of all that the others change. */
  isNaming({ items }: HeldBack): boolean {
    const named = this.items.map(getNamed);
    return items.every((item) => named.includes(getNamed(item)));
  }

  isTiedTo(subject: ChangeSubject): boolean {
    return this.subjects.some((held) => isTied(held, subject));
  }

  hasEvent(uid: string, calendarUid: string): boolean {
    return this.events.includes(uid) || this.wholeCalendars.includes(calendarUid);
  }

  leaveOutEvents<E extends Pick<ServerEvent, 'uid' | 'calendar'>>(events: readonly E[]): readonly E[] {
    return this.isEmpty ? events : events.filter(({ uid, calendar }) => !this.hasEvent(uid, calendar.uid));
  }
}
