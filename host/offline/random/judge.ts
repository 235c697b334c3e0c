import { CalendarModel, type Change, type Occurrence } from './calendar-model';
import type { Entry, Story } from './story';

export function toLines(occurrences: readonly Occurrence[]): string {
  const lines = occurrences.map(({ uid, day, title, status }) => `  ${uid} day ${day}: ${title} ${status}`);
  return lines.sort().join('\n');
}

/** Whether the server has had its say on the change, or seems to have. */
function isVerdict(entry: Entry, id: number): boolean {
  if (entry.what === 'mishap') return entry.id === id && entry.mishap === 'refusal';
  return entry.what === 'run' && entry.id === id;
}

const hasError = (entry: Entry | undefined) => entry?.what === 'run' && entry.error !== undefined;

/** Two devices may delete the same, and one of them comes second. */
function isDoneBefore(entry: Entry, change: Change): boolean {
  return change.kind === 'delete' && entry.what === 'run' && /not found/.test(entry.error ?? '');
}

/** Of the series that this one was once a part of. */
function getRoot(story: Story, uid: string): string {
  const split = story.changes.find(
    (change) => change.kind === 'rename' && change.range === 'FOLLOWING' && change.newUid === uid,
  );
  return split ? getRoot(story, split.target.uid) : uid;
}

/** The device refuses it by itself: the series has ended before that time. */
function isBeyondSeries(story: Story, { target, ...change }: Change): boolean {
  return (
    'range' in change &&
    change.range === 'ONE' &&
    story.changes.some(
      (other) =>
        'range' in other &&
        other.range === 'FOLLOWING' &&
        getRoot(story, other.target.uid) === getRoot(story, target.uid) &&
        story.indexOf('run', other.id) >= 0,
    )
  );
}

/** The database was silent when the server made it: by the time of the deletion the device still had the name from before. */
function isUnheard({ entries }: Story, rename: Change, deletion: Change): boolean {
  const deleted = entries.findIndex((entry) => entry.what === 'begun' && entry.change === deletion);
  const run = entries.slice(0, deleted).find((entry) => entry.what === 'run' && entry.id === rename.id);
  const wasSilent = entries.some(
    (entry) => run && entry.what === 'silence' && entry.at <= run.at && run.at < entry.at + entry.forMs,
  );
  return wasSilent && deletion.target.title === rename.target.title;
}

/** The device leaves what others have renamed meanwhile, be it another page. */
function isKept(story: Story, deletion: Change): boolean {
  const begun = story.entries.filter((entry) => entry.what === 'begun');
  const by = begun.find(({ change }) => change === deletion)?.by;
  const root = getRoot(story, deletion.target.uid);
  const isRenamed = begun.some(
    ({ change, by: other }) =>
      change.kind === 'rename' &&
      getRoot(story, change.target.uid) === root &&
      (other !== by || isUnheard(story, change, deletion)),
  );
  return deletion.kind === 'delete' && isRenamed;
}

/**
 * The device leaves what the same person has answered on another one, unless they had seen that. The server says only when an
 * event was last changed: once others have changed it since, an older answer looks just like a newer one.
 */
function isAnsweredElsewhere(story: Story, answer: Change): boolean {
  if (answer.kind !== 'answer') return false;
  const { uid, status } = answer.target;
  const root = getRoot(story, uid);
  const begun = story.entries.filter((entry) => entry.what === 'begun');
  const answered = begun.findIndex(({ change }) => change === answer);
  const elsewhere = begun.filter(
    ({ change, by }) => !by.startsWith('tab') && getRoot(story, change.target.uid) === root,
  );
  const isChangedSince = elsewhere.some((entry) => begun.indexOf(entry) > answered);
  return (
    isChangedSince && elsewhere.some(({ change }) => change.kind === 'answer' && change.status !== status)
  );
}

/**
 * The person has done the same anew on the device, or deleted it, for all these times, and hears what became of that: it still
 * waited then, in the queue or in a form.
 */
function isReplaced({ entries }: Story, older: Change, since: readonly Entry[]): boolean {
  const range = 'range' in older ? older.range : 'ALL';
  const begun = entries.filter((entry) => entry.what === 'begun');
  return begun.some(({ change, by }) => {
    if (change === older || !by.startsWith('tab')) return false;
    if (change.kind === 'create' || change.target.uid !== older.target.uid) return false;
    const isWider = change.range === 'FOLLOWING' && change.target.day <= older.target.day && range !== 'ALL';
    const isSame = change.range === range && change.target.day === older.target.day;
    return (
      (change.kind === older.kind || change.kind === 'delete') &&
      (change.range === 'ALL' || !older.target.isSeries || isWider || isSame) &&
      since.some((entry) => 'id' in entry && entry.id === change.id)
    );
  });
}

/** What others have done since is the newer word. */
const isLeft = (story: Story, change: Change) => isKept(story, change) || isAnsweredElsewhere(story, change);

/** The device had given the request up, and may have left the change by itself before that arrived. */
const isLate = (story: Story, { id }: Change) =>
  story.entries.some((entry) => entry.what === 'mishap' && entry.id === id && entry.mishap === 'slow');

/** Whether they have to reach the server in the order in which they were made. */
function isTied(first: Change, second: Change): boolean {
  const [uids, others] = [first, second].map((change) => [
    change.target.uid,
    'newUid' in change ? change.newUid : change.target.uid,
  ]);
  return Boolean(uids?.some((uid) => others?.includes(uid)));
}

/** The person does without a new event, and the device deletes what the server has of it, unless its page ends first. */
const isTakenBack = (story: Story, uid: string) =>
  story.changes.some(
    ({ id, kind, target }) => kind === 'create' && target.uid === uid && story.indexOf('given up', id) >= 0,
  );

/** The server runs nothing twice and refuses nothing without a reason, and ends as the model does. */
function* judgeServer(story: Story, onServer: readonly Occurrence[]): Generator<string> {
  const model = new CalendarModel();
  const seen = new Set<number>();
  for (const entry of story.entries) {
    if (entry.what !== 'run') continue;
    const change = story.changes.find(({ id }) => id === entry.id);
    if (!change || seen.has(entry.id)) yield `change ${entry.id} was run twice`;
    else if (!entry.error) model.apply(change);
    else if (model.isPossible(change)) yield `change ${entry.id} was refused for no reason: ${entry.error}`;
    seen.add(entry.id);
  }
  const [expected, actual] = [model.occurrences, onServer].map((all) =>
    toLines(all.filter(({ uid }) => !model.contested.has(uid) && !isTakenBack(story, uid))),
  );
  if (expected !== actual) yield `the server has\n${actual}\nin place of\n${expected}`;
}

/**
 * A confirmed change is made, unless the server itself would not have it; then the person hears of that. Or the person
 * has given it up.
 */
function* judgeConfirmed(story: Story): Generator<string> {
  const { entries } = story;
  for (const change of story.changes) {
    const { id } = change;
    if (story.indexOf('confirmed', id) < 0 || story.indexOf('given up', id) >= 0) continue;
    const about = entries.filter((entry) => 'id' in entry && entry.id === id);
    if (about.some((entry) => entry.what === 'run' && !entry.error)) continue;
    const verdict = about.find((entry) => isVerdict(entry, id));
    const isLeftOut = isBeyondSeries(story, change) || isLeft(story, change);
    // A request that was given up may reach the server after the device has decided.
    const since = entries.slice(
      verdict && !isLeftOut ? entries.indexOf(verdict) : story.indexOf('confirmed', id),
    );
    if (!verdict && !isLeftOut) yield `change ${id} is lost`;
    else if (about.some((entry) => isDoneBefore(entry, change)) || isReplaced(story, change, since)) continue;
    else if (
      !since.some(
        (entry) => entry.what === 'told' && ['refused', 'kept', 'gone', 'answered'].includes(entry.notice),
      )
    ) {
      yield `nobody was told that change ${id} has failed`;
    }
  }
}

/**
 * Of two changes of one event, the one that was confirmed or, in the same tab, begun first is made first. One that has
 * failed and was tried again may have begun anew after the other. What the device has refused by itself has no place there.
 */
function* judgeOrder(story: Story): Generator<string> {
  const made = story.entries
    .flatMap((entry, begun) => (entry.what === 'begun' ? { change: entry.change, by: entry.by, begun } : []))
    .map((made) => ({
      ...made,
      confirmed: story.indexOf('confirmed', made.change.id),
      run: story.indexOf('run', made.change.id),
      hasFailed: story.indexOf('failed', made.change.id) >= 0,
    }))
    .filter(({ confirmed, run }) => confirmed >= 0 && run >= 0)
    .filter(({ change, run }) => !hasError(story.entries[run]) || !isBeyondSeries(story, change))
    .filter(({ change }) => !isLate(story, change) || !isLeft(story, change));
  for (const first of made) {
    const second = made.find(
      ({ change, by, begun, run }) =>
        run < first.run &&
        isTied(change, first.change) &&
        (first.confirmed < begun || (!first.hasFailed && first.by === by && first.begun < begun)),
    );
    if (second) yield `change ${second.change.id} has overtaken change ${first.change.id}`;
  }
}

/** What the server has done is not refused when it is tried again, unless somebody has changed the same event. */
function* judgeRepeats(story: Story): Generator<string> {
  for (const change of story.changes) {
    const isAlone = !story.changes.some(
      (other) => other !== change && other.kind !== 'create' && isTied(other, change),
    );
    const run = story.entries.findIndex(
      (entry) => entry.what === 'run' && entry.id === change.id && !entry.error,
    );
    const refusal = story.entries.find(
      (entry, index) =>
        index > run &&
        entry.what === 'failed' &&
        entry.id === change.id &&
        /invalid|constraint/i.test(entry.error ?? ''),
    );
    if (run >= 0 && isAlone && refusal) yield `change ${change.id} was refused after it was made`;
  }
}

/** New events that a screen has to show: confirmed, not yet with the server, and touched by nobody since. */
export function findUnsentEvents(story: Story): string[] {
  const { changes } = story;
  return changes.flatMap(({ id, kind, target: { uid } }) => {
    const isUnsent =
      story.indexOf('confirmed', id) >= 0 && !story.entries.some((entry) => isVerdict(entry, id));
    const isTouched = changes.some((other) => other.id !== id && other.target.uid === uid);
    return kind === 'create' && isUnsent && !isTouched ? uid : [];
  });
}

export function judge(story: Story, onServer: readonly Occurrence[]): string[] {
  return [
    ...judgeServer(story, onServer),
    ...judgeConfirmed(story),
    ...judgeOrder(story),
    ...judgeRepeats(story),
  ];
}
