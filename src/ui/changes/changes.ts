import { partition } from 'es-toolkit';
import { NOTIFY_ERROR_TEST_IDS, notifyStack, withTitles } from '@/ui/toasts';
import { messages } from './messages';
import { areSame, doMeet, isInside, type Reach } from './reach';

export interface Change {
  /** Changes of different kinds never undo each other. */
  kind: 'event' | 'answer' | 'calendar';
  /** Whose change it is. A newer one of its same times does all that is still wanted of the older one. */
  subject: unknown;
  getTitle: () => string;
  /** The person has gone on from what had failed of its subject for other times, and still wants that for these. */
  isApart?: boolean;
  /** Asked late: another change may have moved it. */
  getReach: () => Reach;
  /** May be called again. It repeats a request whose answer was lost under that one's id. */
  send: () => Promise<void>;
  /** Gets each attempt as its work, and sees to it that the change is made even if the page ends meanwhile. */
  keep?: (work: () => Promise<void>) => Promise<void>;
  /** Nobody has looked at it, and the same may succeed later. */
  isNotYet: (error: unknown) => boolean;
  /** The server may have made it all the same. */
  isUnanswered?: () => boolean;
  /** The person has gone on, and only a toast still offers another attempt: it stays until they have chosen. */
  isLeft: () => boolean;
  /** Shows a toast and gives its id. A change without one is given up. */
  tell: (error: unknown, retry?: () => void) => number | undefined;
  /** It has left the list: it is made, a newer one has taken it over, or the person does without it. */
  release?: (isTakenOver: boolean) => void;
}

/** What a change was about has gone. The reason is told, and no other attempt is offered. */
export class ChangeOver extends Error {
  constructor(readonly reason: unknown) {
    super('The change is over');
  }
}

interface Entry {
  readonly change: Change;
  /** The present attempt. It never rejects. */
  running?: Promise<void> | undefined;
  failure?: { error: unknown; isOver?: boolean } | undefined;
  /** The person knows that it has failed before. */
  isRepeated?: boolean;
  toast?: number | undefined;
  /** Its toast stays until the person has chosen. */
  isToldToStay?: boolean;
  /** A form shows what is still to be saved, and no toast need say so. */
  isInForm?: boolean;
}

/** What is on its way or has failed, oldest first. */
let entries: readonly Entry[] = [];

/** Its toast goes, also for those who share it: what it says is no longer so. */
function withdraw({ toast }: Entry): void {
  if (toast === undefined) return;
  // Before it goes: nobody has given them up.
  for (const entry of entries) if (entry.toast === toast) entry.toast = undefined;
  notifyStack.removeNotify(toast);
}

/** The one way out of the list, whether a change was made or given up. */
function forget(ended: readonly Entry[], isTakenOver = false): void {
  for (const entry of ended) withdraw(entry);
  entries = entries.filter((entry) => !ended.includes(entry));
  for (const { change } of ended) change.release?.(isTakenOver);
}

function end(refused: Entry): void {
  const { change, failure } = refused;
  if (failure?.isOver) change.tell(failure.error);
  else tellTogether([refused]);
  forget([refused]);
}

/** A newer change of the same times waits for this one, which would undo it if it were tried again later. */
async function letGoFirst(older: Entry): Promise<void> {
  if (!entries.includes(older)) return;
  await run(older);
  const { failure, change, isRepeated } = older;
  if (!failure || !entries.includes(older)) return;
  if (!failure.isOver && (!isRepeated || change.isNotYet(failure.error))) throw failure.error;
  end(older);
}

const toFailure = (error: unknown): Entry['failure'] =>
  error instanceof ChangeOver ? { error: error.reason, isOver: true } : { error };

async function send(entry: Entry): Promise<void> {
  const { change } = entry;
  const isOfSameTimes = ({ change: other }: Entry) =>
    other.kind === change.kind && doMeet(other.getReach(), change.getReach());
  const older = entries.slice(0, entries.indexOf(entry)).filter(isOfSameTimes);
  for (const other of older) await letGoFirst(other);
  await change.send();
  forget([entry]);
}

function fail(entry: Entry, error: unknown): void {
  entry.failure = toFailure(error);
  const { subject, getReach } = entry.change;
  const newer = entries.slice(entries.indexOf(entry) + 1).find(({ change }) => change.subject === subject);
  if (newer && areSame(newer.change.getReach(), getReach())) forget([entry], true);
}

function run(entry: Entry): Promise<void> {
  const { keep = (work) => work() } = entry.change;
  withdraw(entry);
  entry.isRepeated ||= Boolean(entry.failure);
  entry.failure = undefined;
  entry.running ??= keep(() => send(entry))
    .catch((error: unknown) => fail(entry, error))
    .finally(() => {
      entry.running = undefined;
    });
  return entry.running;
}

async function attempt(tried: readonly Entry[]): Promise<void> {
  await Promise.all(tried.map(run));
  tellFailures();
}

function tellTogether(failed: readonly Entry[], retry?: () => void): number {
  const titles = new Set(failed.map(({ change }) => change.getTitle()));
  const isUnanswered = failed.some(({ change }) => change.isUnanswered?.());
  return notifyStack.showError({
    error: withTitles(isUnanswered ? messages.unanswered : messages.unsaved, [...titles].filter(Boolean)),
    testId: NOTIFY_ERROR_TEST_IDS.ChangeEventError,
    withButton: retry !== undefined,
    onRetryClick: retry,
    autohide: false,
  });
}

function show(failed: readonly Entry[]): void {
  const [first] = failed;
  if (!first?.failure) return;
  // Beside a form that has something to save, or is saving it, it would seem to tell of that.
  const isInForm = (entry: Entry) => entry.isInForm || (entry.running && !entry.change.isLeft());
  const isNamed = failed.length > 1 || entries.some(isInForm);
  const retry = () => {
    // A newer toast may tell of more by the time of the tap.
    const told = entries.filter(({ toast }) => toast !== undefined && toast === first.toast);
    void attempt(told.length > 0 ? told : failed);
  };
  const toast = isNamed ? tellTogether(failed, retry) : first.change.tell(first.failure.error, retry);
  for (const entry of failed) Object.assign(entry, { toast, isToldToStay: first.change.isLeft() });
  // However it has gone: a retry has taken it from them before that.
  if (toast === undefined) forget(failed);
  else notifyStack.whenGone(toast, () => forget(entries.filter((entry) => entry.toast === toast)));
}

/** Those of the open page share a toast, and those that were left another one, which stays. */
function tellFailures(): void {
  for (const entry of entries) if (entry.failure?.isOver) end(entry);
  const failures = entries.filter(({ failure, isInForm }) => failure && !isInForm);
  for (const failed of partition(failures, ({ change }) => change.isLeft())) {
    const isTold = ({ toast, isToldToStay, change }: Entry) =>
      toast !== undefined && toast === failed[0]?.toast && isToldToStay === change.isLeft();
    if (failed.every(isTold)) continue;
    for (const entry of failed) withdraw(entry);
    show(failed);
  }
}

/** What is on its way goes on. */
const listFailed = (subject: unknown) =>
  entries.filter(({ change, running }) => change.subject === subject && !running);

/** The person does without what has failed. */
export function giveUpFailed(subject: unknown): void {
  forget(listFailed(subject));
  tellFailures();
}

/**
 * Makes a change, after the older ones that are still to be made of the same times. A failure is told, and can be tried
 * again from its toast, also when the page has been left. True when the change is made.
 */
export async function submitChange(change: Change): Promise<boolean> {
  const entry: Entry = { change };
  const failed = listFailed(change.subject).filter(
    (older) => !change.isApart || areSame(older.change.getReach(), change.getReach()),
  );
  entries = [...entries, entry];
  forget(failed, true);
  await attempt([entry]);
  return !entry.failure;
}

/** For a change that had passed for made, and is refused after all. */
export function tellLateRefusal(change: Change, error: unknown): void {
  entries = [...entries, { change, failure: toFailure(error) }];
  tellFailures();
}

/** A form shows the subject. If a save of it has failed before, its toast stands aside until the returned function is called. */
export function standAside(subject: unknown): () => void {
  const failed = entries.filter(({ change, failure }) => failure && change.subject === subject);
  // What has failed in the form itself joins the others.
  if (failed.length === 0) return tellFailures;
  const setInForm = (isInForm: boolean) => {
    for (const entry of failed) entry.isInForm = isInForm;
    // The others have to be named now, or need not be any more.
    for (const other of entries) withdraw(other);
    tellFailures();
  };
  setInForm(true);
  return () => setInForm(false);
}

/** The times that they are about have been deleted. */
export function endChanges(deleted: Reach): void {
  forget(entries.filter(({ change }) => isInside(change.getReach(), deleted)));
  tellFailures();
}

/** What a change on its way, or a failed one, is about. Whoever opens the same goes on with it. */
export const findSubject = <Subject>(
  isMeant: (subject: unknown) => subject is Subject,
): Subject | undefined => entries.map(({ change }) => change.subject).find(isMeant);
