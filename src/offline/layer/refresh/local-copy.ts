import { type FetchResult, gql, type Operation, type OperationVariables } from '@apollo/client/core';
import { print } from '@apollo/client/utilities';
import { isEqual, mapValues, once, pick, sortBy, uniq } from 'es-toolkit';
import {
  areEventsKnown,
  type GraphqlClient,
  getAnswerNumber,
  isEventInInterval,
  numberAnswer,
  numberQuestion,
  toAskedInterval,
} from '@/client/graphql';
import { runWhenIdle, sleep } from '@/foundation/async';
import { type Interval, isIntervalInside } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getMember, hasKey } from '@/foundation/guards';
import type { ServerEvent } from '@/offline/backend';
import { collectRootFields } from '@/offline/backend/operations';
import { isOfflineDataEmpty } from '../link/graphql-results';
import type { MetaService, SyncBound } from '../meta/meta-service';
import { toJsonVariables } from '../queue/http-queue';
import { type ScreenQuery, showOnScreens } from './show-on-screens';

/** The first view is still being drawn. */
const LONGEST_IDLE_WAIT_MS = 250;

type Data = NonNullable<FetchResult['data']>;
type Time = Interval<string>;

/** A time whose events a screen gets from the server before the copy does. */
interface News extends Time {
  isShown: boolean;
  /** The answer. */
  data?: Data | null | undefined;
}

interface CopyWord {
  data: Data;
  /** Otherwise a part: the rest of those days must not pass for free. */
  isAnswer: boolean;
}

const toMoments = ({ from, to }: OperationVariables) => ({ from: Date.parse(from), to: Date.parse(to) });

const toWholeSeconds = (moment: number) => moment - (moment % 1000);

/** Nothing when it is not about the events of a time. */
function getTime({ query, variables }: ScreenQuery): Time | undefined {
  if (!variables || !collectRootFields({ query }).has('events')) return undefined;
  return { from: variables.from, to: variables.to };
}

/** Whoever changes an event gives it another one. */
const nameState = ({ uid, updatedAt }: ServerEvent) => `${uid} ${updatedAt}`;

const listEvents = (data: Data | null | undefined): readonly ServerEvent[] => data?.events ?? [];

/** The uids of the calendars that these events are in. */
function listCalendars(data: Data | null | undefined): unknown[] {
  return uniq(listEvents(data).flatMap(({ calendar }) => getMember(calendar, 'uid') ?? []));
}

const isInTime = (event: ServerEvent, { from, to }: Time) =>
  isEventInInterval(toMoments(event), toAskedInterval(from, to), () => Boolean(event.fullDay));

/** Nothing when they only touch. */
function findCommonTime(first: Time, second: Time): Time | undefined {
  const [one, other] = [toMoments(first), toMoments(second)];
  const from = one.from > other.from ? first.from : second.from;
  const to = one.to < other.to ? first.to : second.to;
  return Date.parse(from) < Date.parse(to) ? { from, to } : undefined;
}

function isWithin(bound: SyncBound | undefined, variables: OperationVariables): boolean {
  const { from, to } = toMoments(variables);
  return bound !== undefined && !(from < bound.past || to > bound.future);
}

/** The time of which the device has all events. */
function getKnownPart(bound: SyncBound = { past: 0, future: 0 }, variables: OperationVariables) {
  const { from, to } = toMoments(variables);
  return { from: Math.max(from, bound.past), to: Math.min(to, bound.future) };
}

/** Says what the device's copy may tell of a question: nothing, a part, or the answer. */
export class LocalCopy {
  /** Rises when the copy gets what a screen has had before it: what was read until then may be without that. */
  revision = 0;
  private readonly news = new Set<News>();
  /** Of single events that the server has told before the copy has them: the revision of the local changes by then. */
  private readonly openEvents = new Map<string, Promise<number | undefined>>();
  private readonly whenRecalled = once(() => this.recall().catch(noop));

  constructor(
    private readonly client: GraphqlClient,
    private readonly meta: MetaService,
  ) {}

  /** Whether it has all of a time. Outside of the synced months it has what somebody has looked at. */
  async reachesOver(variables: OperationVariables = {}): Promise<boolean> {
    return isWithin(await this.getBound(), variables);
  }

  /** For all that was read from the copy, before a screen gets it. Gives nothing when that says nothing. */
  async hear(
    { query, variables = {} }: ScreenQuery,
    read: Data,
    question?: number,
  ): Promise<CopyWord | undefined> {
    const [bound] = await Promise.all([this.getBound(), this.whenRecalled()]);
    const data = await this.keepNews({ query, variables }, read);
    const isWhole = isWithin(bound, variables);
    const isEmpty = isOfflineDataEmpty({ query }, { data });
    const isAnswer = isWhole || (data.events ? this.isSeenWhole(variables) : !isEmpty);
    if (isEmpty && !isAnswer) return undefined;
    const reach = data.events && !isWhole ? getKnownPart(bound, variables) : undefined;
    if (reach || question) numberAnswer({ data }, question ?? numberQuestion(), reach);
    return { data, isAnswer };
  }

  /** Gives the answer if there is one. A part of it is shown here, while the server is asked. */
  async answer(
    { operationName, query, variables }: Operation,
    { data }: FetchResult,
    { isPartEnough = false, question }: { isPartEnough?: boolean; question?: number } = {},
  ): Promise<FetchResult | undefined> {
    const word = data && (await this.hear({ query, variables }, data, question));
    if (!word) return undefined;
    // The strip's dots say nothing of free hours.
    if (isPartEnough || word.isAnswer || operationName !== 'FetchEvents') return { data: word.data };
    await showOnScreens(this.client, { query, variables }, word.data);
    // A failure calls off what the client is about to tell the screens.
    await sleep(0);
    return undefined;
  }

  /** While there is a network, the server is to be asked in its place. */
  isBehind(question: ScreenQuery): boolean {
    return this.findNews(question).length > 0;
  }

  /** Whether the server has been asked in its place, and may still answer. */
  isPassedOver(question: ScreenQuery): boolean {
    return this.findNews(question).some(({ isShown }) => !isShown);
  }

  /** What the copy says meanwhile would pass for newer than the answer that is on its way. */
  async passOver<T>(question: ScreenQuery, askServer: () => Promise<T>): Promise<T> {
    const news = this.addNews(question, { isShown: false });
    try {
      return await askServer();
    } finally {
      if (news) this.news.delete(news);
    }
  }

  /** A screen has the server's answer. */
  noteShown(question: ScreenQuery, { data }: FetchResult): void {
    if (data?.event) {
      const revision = this.meta.getChangesInfo().then(
        (changes) => changes.revision,
        () => undefined,
      );
      this.openEvents.set(nameState(data.event), revision);
    }
    const news = this.addNews(question, { isShown: true, data });
    // A full disk takes it from the next start, nothing else.
    if (news && data) this.keepForNextStart(news, question, data).catch(noop);
  }

  /**
   * What the screens have had of these events, in full, and the copy may still be without. What a later answer for the same
   * time has left out is gone from there.
   */
  listShown(uids: readonly string[]): ServerEvent[] {
    const isFull = ({ data }: News) => data && listEvents(data).every((event) => hasKey(event, 'updatedAt'));
    const answers = sortBy([...this.news].filter(isFull), [getAnswerNumber]);
    return answers.flatMap(({ data }, index) => {
      const later = answers.slice(index + 1);
      const isCurrent = (event: ServerEvent) => !later.some((news) => isInTime(event, news));
      return listEvents(data).filter((event) => uids.includes(event.uid) && isCurrent(event));
    });
  }

  /** The copy has that answer now. It asks in whole seconds, and for the calendars that it knew: a new one is not among them. */
  settle(stored: ScreenQuery, answer: FetchResult): void {
    const time = getTime(stored);
    const asked: readonly unknown[] | undefined = stored.variables?.calendars;
    // An answer that was stored late may be without what a screen has asked for since.
    const later = [...this.news].filter((news) => getAnswerNumber(news) > getAnswerNumber(answer));
    const isSettled = ({ from, to }: Time, data: News['data']) =>
      !time ||
      (isIntervalInside(toMoments(time), mapValues(toMoments({ from, to }), toWholeSeconds)) &&
        (!asked || listCalendars(data).every((uid) => asked.includes(uid))) &&
        !later.some((news) => news.from === from && news.to === to));
    this.forget([...this.news].filter((news) => isSettled(news, news.data)));
    this.meta
      .patchShownAnswers((answers) => answers.filter(({ variables, data }) => !isSettled(variables, data)))
      .catch(noop);
  }

  /**
   * To be called before the server's tags are read, and the result when the copy has all that they speak of: every answer
   * from before, but maybe no later one. Whoever joins a sync that is under way gets no more than that.
   */
  async beginComparison(): Promise<() => void> {
    await this.whenRecalled();
    const earlier = [...this.news];
    const open = [...this.openEvents];
    return () => {
      this.forget(earlier);
      for (const [state, revision] of open)
        if (this.openEvents.get(state) === revision) this.openEvents.delete(state);
      this.meta.patchShownAnswers(() => []).catch(noop);
    };
  }

  private async keepForNextStart(
    news: News,
    { query, variables = {} }: ScreenQuery,
    data: Data,
  ): Promise<void> {
    const comparedAt = (await this.meta.getSyncInfo()).caldav.updatedAt;
    await runWhenIdle(noop, { timeout: LONGEST_IDLE_WAIT_MS });
    // With a good network the copy has it by now.
    if (!this.news.has(news)) return;
    const { from, to } = news;
    const asked = { query: print(query), variables: { ...toJsonVariables(variables), from, to } };
    await this.meta.patchShownAnswers((answers) => [
      ...answers.filter((earlier) => !isEqual(pick(earlier, ['query', 'variables']), asked)),
      { ...asked, data, comparedAt },
    ]);
  }

  private addNews(question: ScreenQuery, answer: Omit<News, keyof Time>): News | undefined {
    const time = getTime(question);
    const news = time && { ...time, ...answer };
    if (news) this.news.add(news);
    return news;
  }

  private forget(settled: readonly News[]): void {
    for (const news of settled) if (this.news.delete(news)) this.revision += 1;
  }

  private findNews(question: ScreenQuery): News[] {
    const time = getTime(question);
    return [...this.news].flatMap((news) => {
      const common = time && findCommonTime(news, time);
      return common ? { ...news, ...common } : [];
    });
  }

  /** The last page may have ended before the copy had what was on its screens. */
  private async recall(): Promise<void> {
    for (const { query: text, variables, data } of await this.meta.getShownAnswers()) {
      const question = { query: gql(text), variables };
      // Whatever this page has been told knows better.
      numberAnswer({ data }, 0);
      this.client.writeQuery({ ...question, data, broadcast: false });
      this.addNews(question, { isShown: true, data });
    }
  }

  private async getBound(): Promise<SyncBound | undefined> {
    return (await this.meta.getSyncInfo()).caldav.bound;
  }

  private isSeenWhole({ from, to, calendars }: OperationVariables): boolean {
    return areEventsKnown(this.client.cache, { from, to, calendars });
  }

  /** What the person has seen is not taken back, but for what was changed here since. */
  private async keepNews(question: ScreenQuery, read: Data): Promise<Data> {
    if (read.event) return this.keepOpenEvent(question, read);
    if (!this.isBehind(question)) return read;
    const { changed } = await this.meta.getChangesInfo();
    const newer = this.findNews(question)
      .filter(({ isShown, from, to }) => isShown && this.isSeenWhole({ ...question.variables, from, to }))
      .map(({ from, to }) => toAskedInterval(from, to));
    if (newer.length === 0) return read;
    const { query, variables } = question;
    const cached = { query, variables, optimistic: false, returnPartialData: true };
    const { result, missing } = this.client.cache.diff<Data>(cached);
    const shown: ServerEvent[] = result?.events ?? [];
    // Of a new event a lighter question may have brought a part. The copy has all of it.
    const parts = getMember(missing?.[0]?.missing, 'events');
    const ofCopy = [
      ...changed,
      ...shown.flatMap(({ uid }, index) => (hasKey(parts, String(index)) ? uid : [])),
    ];
    const isNews = (event: ServerEvent) =>
      !ofCopy.includes(event.uid) &&
      newer.some((news) => isEventInInterval(toMoments(event), news, () => Boolean(event.fullDay)));
    const isOld = (event: ServerEvent) => !isNews(event);
    return { ...read, events: [...shown.filter(isNews), ...read.events.filter(isOld)] };
  }

  /** A sync that ends may have begun before others changed what a form shows by now. */
  private async keepOpenEvent({ query, variables }: ScreenQuery, read: Data): Promise<Data> {
    const { changed, revision } = await this.meta.getChangesInfo();
    const { result, complete } = this.client.cache.diff<Data>({ query, variables, optimistic: false });
    const known = complete && result?.event && this.openEvents.get(nameState(result.event));
    if (!known || Date.parse(read.event.updatedAt) > Date.parse(result.event.updatedAt)) return read;
    const isChangedSince = changed.includes(read.event.uid) && (await known) !== revision;
    return isChangedSince ? read : result;
  }
}
