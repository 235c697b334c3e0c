import type { DefaultContext, DocumentNode, FetchResult } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import {
  type GraphqlClient,
  isSuccessfulResult,
  SENT_ONCE,
  type SentChange,
  withRequestId,
} from '@/client/graphql';
import { getRefusalType } from '@/client/http';
import {
  AskedAnewError,
  isGone,
  isMadeForSome,
  isOfNoCalendar,
  NO_ACCESS,
  ReplannedError,
  toSeriesAnswer,
} from '@/client/models';
import { isAuthError, withAbortSignal } from '@/foundation/errors';
import { getMember, getMemberText, isArray } from '@/foundation/guards';
import type { Clock } from '../clock';
import { throwAsGraphqlClientError } from '../link/graphql-results';
import { getEventUri } from './change-subject';
import { followCalendar, stayInCalendar } from './follow-calendar';
import type { JoinOptions } from './join-newest';
import { joinRooms } from './join-rooms';
import { listRequests } from './list-requests';
import { AnsweredSinceError } from './refuse-older-answer';

export const SEND_TIMEOUT_MS = 60_000;
const INVITATION_IN_TEXT = /\bappendCalendarAttendee\([^)]*\bemail: "([^"]+)"/g;
const ACCEPTANCE = /\breactCalendar\([^)]*\bstatus: ACCEPT\b/;
/** In the server's words for all else that is done to such a calendar. */
const CALENDAR_GONE = { errors: [{ message: NO_ACCESS, extensions: { type: 'not_found' } }] };

interface Change extends Pick<JoinOptions, 'madeAt' | 'former' | 'ownWrites' | 'isOfOwnSeries'>, SentChange {
  uid: string;
  /** Of the account, when the change was made. */
  timezone?: string | undefined;
  timeoutMs?: number;
  /** Whether it may stay unsent when nothing is left of it: nobody waits for its answer, or goes on with what it makes. */
  isDispensable?: () => Promise<boolean>;
}

export interface DoneChange {
  data: FetchResult;
  /** What the person has to be told of those who have changed the same. */
  notice?: 'given way' | 'joined' | undefined;
  /** The title of the event's calendar, where the one is gone that was chosen for it. */
  movedTo?: string | undefined;
}

/** No change of any tab goes out while one is on its way, so none may hang for ever. */
export async function callInTime<T>(
  clock: Clock,
  call: (context: DefaultContext) => Promise<T>,
  timeoutMs = SEND_TIMEOUT_MS,
): Promise<T> {
  const controller = new AbortController();
  const stopTimer = clock.after(timeoutMs, () => controller.abort());
  try {
    return await call(withAbortSignal(controller));
  } finally {
    stopTimer();
  }
}

/** Neither the server nor the local backend refuses to change or to accept a calendar that is gone. */
export function refuseWithoutCalendar(answer: unknown, mutation: DocumentNode): void {
  const named = Object.values(getMember(answer, 'data') ?? {});
  const isEmpty = named.length > 0 && named.every((calendar) => calendar === null);
  if (isOfNoCalendar(answer) || (isEmpty && ACCEPTANCE.test(print(mutation))))
    throwAsGraphqlClientError(CALENDAR_GONE);
}

/**
 * Every attempt carries the change's uid: after a lost answer the server knows it again and does it once. What is refused
 * because others have moved the event to another calendar goes there, and without a move to one that is gone.
 */
export function sendChange(
  client: GraphqlClient,
  clock: Clock,
  { uid, mutation, variables, timezone, timeoutMs, isDispensable, ...known }: Change,
): Promise<DoneChange> {
  let notice: DoneChange['notice'];
  let movedTo: DoneChange['movedTo'];
  const options: JoinOptions = {
    knownUri: getEventUri(variables),
    ...known,
    onGivenWay: () => {
      notice = 'given way';
    },
    onJoined: () => {
      notice ??= 'joined';
    },
  };

  async function request(sent: SentChange, requestId: string, context: DefaultContext): Promise<FetchResult> {
    const sentAt = Date.now();
    const result = await client.mutate({
      ...sent,
      fetchPolicy: 'no-cache',
      errorPolicy: 'all',
      context: { ...context, ...withRequestId(requestId), ...SENT_ONCE },
    });
    known.ownWrites?.add(getEventUri(sent.variables).uid, sentAt);
    const isDone = isSuccessfulResult(result) || getLeftOut(result, mutation, variables).length > 0;
    if (!isDone) throwAsGraphqlClientError(result);
    refuseWithoutCalendar(result, mutation);
    // Somebody in between may answer in the right form, and without a word on the change; a new event is always named.
    if (!result.data || result.data.createEvent === null)
      throw new Error('The answer says nothing of the change');
    return result;
  }

  async function listNeeded(requests: SentChange[]): Promise<SentChange[]> {
    if (!variables.base || !isDispensable) return requests;
    const { isNothingLeft } = await import('@/offline/moved-events');
    const needed = requests.filter((each) => !isNothingLeft(each));
    return needed.length < requests.length && (await isDispensable()) ? needed : requests;
  }

  async function send(sent: Record<string, unknown>, requestId: string, context: DefaultContext) {
    const requests = await listRequests(client, clock, { mutation, variables: sent }, context, options);
    const joined = requests.map((each) => joinRooms(client, clock, each, context, options));
    const [main = { mutation, variables: sent }, ...others] = await Promise.all(joined);
    let answer: FetchResult = { data: null };
    // From the last one on: should the line break, the next attempt finds the later ones by those before them.
    for (const each of (await listNeeded([main, ...others])).reverse()) {
      const ownId = `${requestId}-${getEventUri(each.variables).uid}`;
      answer = await request(each, each === main ? requestId : ownId, context);
    }
    return answer;
  }

  async function followAccount(context: DefaultContext) {
    const { input, recurrenceInput, turnInput } = variables;
    const isRuled = [input, recurrenceInput, turnInput].some((part) => getMember(part, 'recurrence'));
    const isOfSeries = known.former?.some(({ recurrence }) => recurrence);
    if (!timezone || !(isRuled || isOfSeries)) return variables;
    const { followZone } = await import('./follow-zone');
    return followZone(client, variables, timezone, context);
  }

  const sendAndFollow = async (context: DefaultContext) => {
    const current = await followAccount(context);
    try {
      return await send(current, uid, context);
    } catch (refusal) {
      if (refusal instanceof AskedAnewError) {
        if (refusal.holdsForSeries) await send(toSeriesAnswer(variables), `${uid}-series`, context);
        throw refusal;
      }
      if (refusal instanceof ReplannedError || refusal instanceof AnsweredSinceError) throw refusal;
      if (!getRefusalType(refusal)) throw refusal;
      const moved = await followCalendar(client, clock, current, context);
      const kept = await stayInCalendar(client, moved ?? current, context);
      const followed = kept?.variables ?? moved;
      if (!followed) throw refusal;
      movedTo = kept?.movedTo;
      // To the old id the server would repeat its refusal.
      return send(followed, `${uid}-moved`, context);
    }
  };
  return callInTime(
    clock,
    async (context) => ({ data: await sendAndFollow(context), notice, movedTo }),
    timeoutMs,
  );
}

/** Whom the server could not invite to a calendar, though it has done all the rest. */
export function getLeftOut(
  { data, errors }: FetchResult,
  mutation: DocumentNode,
  { input }: Record<string, unknown>,
): string[] {
  if (!data || !errors?.length || !errors.every(isMadeForSome)) return [];
  const attendees = data.createCalendar && getMember(input, 'attendees');
  const invited = isArray(attendees)
    ? attendees.map((attendee) => getMemberText(attendee, 'email'))
    : [...print(mutation).matchAll(INVITATION_IN_TEXT)].flatMap(([, email]) => email ?? []);
  // It names all others.
  const answer = JSON.stringify(data).toLowerCase();
  return invited.filter((email) => !answer.includes(`"${email.toLowerCase()}"`));
}

/** What the server has said of a change. Whatever else went wrong, the change may still succeed. */
export type Verdict = 'refused' | 'done before';

/** A server that has forgotten the request's id may tell of its own work so. */
const DONE_BEFORE: Readonly<Record<string, RegExp>> = {
  already_exists: /^Create/,
  not_found: /^Delete/,
};

export function getVerdict(error: unknown, actionName: string): Verdict | undefined {
  const type = isAuthError(error) ? undefined : getRefusalType(error);
  if (!type) return undefined;
  return DONE_BEFORE[type]?.test(actionName) ? 'done before' : 'refused';
}

const REPLANNED_NOTICES = new Map<string, DoneChange['notice'] | 'kept'>([
  ['DeleteEvent', 'kept'],
  ['ReactEvent', 'given way'],
]);

/** What the person is told of a refusal, where that says more than that there was one. */
export function getRefusalNotice(error: unknown, actionName: string) {
  if (error instanceof AskedAnewError) return 'asked anew';
  // A change that would have ended a series is refused like any other: nobody has asked to delete anything.
  if (error instanceof ReplannedError) return REPLANNED_NOTICES.get(actionName);
  if (error instanceof AnsweredSinceError) return 'answered';
  // That the change was undone would read as if the event still stood there as before.
  return /^(React|Update)Event$/.test(actionName) && isGone(error) ? 'gone' : undefined;
}
