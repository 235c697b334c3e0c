import { omit } from 'es-toolkit';
import type { SentChange } from '@/client/graphql';
import type { UpdateEventInput } from '@/client/graphql/documents';
import { isWrittenSince } from '@/client/http';
import { type CalendarEvent, ReplannedError, type SavedValues } from '@/client/models';
import { RecurrenceRange } from '@/config';
import type { EventRecord } from '@/offline/backend';
import type { SentRule } from '@/offline/moved-events';
import { getRange, isDeletion } from './change-subject';
import type { OwnWrites } from './own-writes';

/** For a change that has waited. */
export interface GivingWay {
  madeAt?: number | undefined;
  /** Those that were sent before it. */
  ownWrites?: OwnWrites | undefined;
  /** What the device's copy had of its events. */
  former?: readonly EventRecord[] | undefined;
  /** Others have written since what it was to replace. */
  onGivenWay?: (() => void) | undefined;
  /** Nothing of it is lost, but others have changed the same times, too. */
  onJoined?: (() => void) | undefined;
}

interface SentValues {
  base?: SavedValues;
  event?: Partial<UpdateEventInput>;
  recurrenceInput?: SentRule;
  colorInput?: { color?: string | null };
}

interface GivingWayOptions extends GivingWay {
  /** As the device's copy had it: the time that was open may have had values of its own. */
  series?: EventRecord | undefined;
  /** Others have planned them anew, which a deletion would undo. */
  newerTimes?: readonly CalendarEvent[] | undefined;
}

/** Whether others have written there since the change was made. */
export const isOvertaken = (
  newest: CalendarEvent,
  { madeAt = Number.POSITIVE_INFINITY, ownWrites }: GivingWay,
): boolean => isWrittenSince(ownWrites?.findTheirs(newest) ?? newest, madeAt);

/** Whether they have chosen what the person has not seen. What the queue itself has sent before is not theirs. */
export function isChosenSince(
  newest: CalendarEvent,
  key: 'color' | 'status',
  sent: unknown,
  options: GivingWay,
): boolean {
  const { former = [], ownWrites } = options;
  if (former.length === 0 || !isOvertaken(newest, options)) return false;
  const theirs = ownWrites?.findTheirs(newest) ?? newest;
  const known = [sent, ...former.map((record) => record[key])];
  return theirs[key] === newest[key] && !known.includes(newest[key]);
}

/** What the person has chosen on another device since is sent again: the colour may be all that the change is about. */
function keepNewerColor(
  variables: SentChange['variables'],
  newest: CalendarEvent,
  options: GivingWay,
): SentChange['variables'] {
  const { colorInput }: SentValues = variables;
  if (colorInput?.color === undefined || !isChosenSince(newest, 'color', colorInput.color, options))
    return variables;
  options.onGivenWay?.();
  return { ...variables, colorInput: { ...colorInput, color: newest.color } };
}

/**
 * What others have written there since the change was made is the newer word: gives the change without what would replace
 * it. Fails for a deletion of what they have planned anew.
 */
export async function giveWay(
  { mutation, variables: sent }: SentChange,
  newest: CalendarEvent | null | undefined,
  options: GivingWayOptions,
): Promise<SentChange> {
  if (!newest) return { mutation, variables: sent };
  const { former, series, newerTimes = [], onGivenWay } = options;
  const variables = keepNewerColor(sent, newest, options);
  const change = { mutation, variables };
  if (isDeletion(variables) && former) {
    const { isReplanned } = await import('@/offline/moved-events');
    const isOneTime = getRange(variables) === RecurrenceRange.ONE;
    if (newerTimes.length > 0 || isReplanned(newest, former, isOneTime))
      throw new ReplannedError(
        newerTimes.map(({ uid, calendar, recurrenceID }) => ({ uid, calendar: calendar.uid, recurrenceID })),
      );
  }
  const { base, event, recurrenceInput }: SentValues = variables;
  const isNewer = isOvertaken(newest, options);
  if (!base || !event || !isNewer) return change;
  const isSeries = Boolean(newest.recurrence) && !newest.recurrenceID;
  const known = [base, ...(isSeries && series ? [series] : [])];
  const { bringsNoTimes, isMoved, leaveOutTimes, listNewerWords } = await import('@/offline/moved-events');
  const { newer, isContested } = listNewerWords(newest, event, known);
  const areTimesOlder = Boolean(event.from) && isMoved(newest, { ...event, ...recurrenceInput }, known);
  if (isContested || areTimesOlder) onGivenWay?.();
  const rest = { mutation, variables: { ...variables, event: omit(event, newer) } };
  return areTimesOlder || bringsNoTimes(variables, newest) ? leaveOutTimes(rest) : rest;
}
