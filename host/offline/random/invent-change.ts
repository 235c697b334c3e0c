/*
 * The dice and the occurrences that somebody sees become one calendar change, a new event or
 * something done to one that is shown. Titles and uids are made from the caller's id, so no id may
 * be used twice. The order of the throws counts as well: one more in between changes all that a
 * seed gives afterwards.
 */
import type { Change, Occurrence, Range } from './calendar-model';
import type { Dice } from './dice';

export function inventEvent(dice: Dice, id: number, isInvitation = false): Change {
  const days = dice.pick([1, 4, 5]);
  const status = isInvitation ? 'NEEDS_ACTION' : 'ACCEPTED';
  const target = {
    uid: `EVENT-${id}`,
    day: dice.below(6),
    isSeries: days > 1,
    isInvitation,
    title: `#${id}`,
    status,
  };
  return { id, kind: 'create', target, days };
}

function pickRange(dice: Dice, target: Occurrence, shown: readonly Occurrence[]): Range {
  if (!target.isSeries) return 'ALL';
  // From the first day that is shown, FOLLOWING would reach the same shown days as ALL, so an
  // earlier one is needed. FOLLOWING stands twice below and comes in half of those picks.
  const canSplit =
    !target.isInvitation && shown.some(({ uid, day }) => uid === target.uid && day < target.day);
  return dice.pick<Range>(canSplit ? ['ONE', 'FOLLOWING', 'FOLLOWING', 'ALL'] : ['ONE', 'ALL']);
}

/** Something that a person who sees these events might do. The colleague changes what the user is invited to. */
export function inventChange(
  dice: Dice,
  id: number,
  shown: readonly Occurrence[],
  isColleague = false,
): Change {
  if (shown.length === 0 || dice.percent(20)) return inventEvent(dice, id, isColleague);
  const target = dice.pick(shown);
  const range = pickRange(dice, target, shown);
  if (target.isInvitation && !isColleague) {
    return { id, kind: 'answer', target, range, status: dice.pick(['ACCEPTED', 'TENTATIVE', 'DECLINED']) };
  }
  if (dice.percent(35)) return { id, kind: 'delete', target, range };
  return { id, kind: 'rename', target, range, title: `#${id}`, newUid: `EVENT-${id}` };
}
