/*
 * Runs the loader against a simulated clock, a mocked fetch and the real local storage of the test
 * page. Each case builds fresh loaders, so whatever one evaluation knows of an earlier one comes
 * from storage, as after a page reload. Outcomes are compared as plain values: the id of the shown
 * survey, or the reason for which none was shown.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { MS_IN_DAY, MS_IN_HOUR } from '@/foundation/dates';
import { feedbackLogger } from '../feedback-logger';
import type { SurveyConfig } from '../survey-config';
import { EventsLogger } from '../triggers/events-logger';
import { FeedbackLoader } from './feedback-loader';
import type { FeedbackLoaderOptions, SurveyLoaderOptions } from './loader-options';

/**
 * Noon lies 12 hours from both UTC midnights, so adding 11 hours stays within the day and adding
 * 12 reaches the next.
 */
const NOON = Date.parse('2027-03-17T12:00Z');
/**
 * With permille 1000 the daily draw lets the user in, which leaves the decision to the rule under
 * test.
 */
const survey = { surveyId: 111, permille: 1000, repeatAfterDays: 15 };
const other = { ...survey, surveyId: 208 };
const service = vi.fn<() => Promise<Response>>();

function answerWith(lastAnswers: { id: number; answer: number }[]): void {
  // A response body can be read once, so each call gets a new Response.
  service.mockImplementation(async () =>
    Response.json({ status: 200, body: { last_answers_by_survey_ids: lastAnswers } }),
  );
}

/** As a page that has just loaded: it knows only what is stored. */
function load(
  surveys: SurveyConfig[],
  ofSurveys: SurveyLoaderOptions = {},
  options: FeedbackLoaderOptions = {},
) {
  return new FeedbackLoader(surveys, {
    ...options,
    surveyLoaderOptions: { email: 'anna@korvalo.example', ...ofSurveys },
  });
}

/**
 * Turns a rejection into a value, so that a shown id and a refusal can be compared in the same
 * way.
 */
const getOutcome = (loader: FeedbackLoader) => loader.update().catch((reason: unknown) => reason);
const getFrames = () => [...document.querySelectorAll('iframe')];

/**
 * The message carries the first frame's window as its source, so with several frames the others
 * would not be the sender.
 */
function sayFromFrame(action: string, params?: object): void {
  const data = { type: 'feedback-evt', action, params };
  const source = getFrames()[0]?.contentWindow;
  window.dispatchEvent(
    new MessageEvent('message', { data, source, origin: 'https://surveys.korvalo.example' }),
  );
}

beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  vi.stubGlobal('fetch', service.mockReset());
  answerWith([]);
  // A stored show or draw from an earlier case would otherwise refuse the survey here.
  localStorage.clear();
  document.body.innerHTML = '';
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

// The last column is 111 where the survey must appear, else the reason. The condition 'toString'
// exists on every plain object through its prototype, so it would pass for a known checker if
// inherited names counted. A showAfterDays of 0 must win over the repeatAfterDays of 15 and
// refuse.
it.each<[string, Partial<SurveyConfig>, SurveyLoaderOptions, number | string]>([
  ['a survey that names no feature needs none', {}, { checkFeature: () => false }, 111],
  ['its feature is off', { feature: 'csat' }, { checkFeature: () => false }, 'feature_check_fail'],
  ['a condition that nobody checks', { conditions: ['toString'] }, {}, 'conditions_check_fail'],
  [
    'a condition that rejects',
    { conditions: ['paid'] },
    { conditionCheckers: { paid: () => Promise.reject(new Error('no')) } },
    'conditions_check_fail',
  ],
  ['no pause is configured', { repeatAfterDays: null }, {}, 'last_show_check_before_halvik_fail'],
  ['a pause of zero is not replaced by the other', { showAfterDays: 0 }, {}, 'last_show_check_fail'],
  ['nobody is sampled', { permille: 0 }, {}, 'halvik_check_fail'],
  ['a dry run', {}, { dryRun: true }, 'dry_run'],
])('%s', async (_name, changes, options, outcome) => {
  expect(await getOutcome(load([{ ...survey, ...changes }], options))).toBe(outcome);
  expect(getFrames()).toHaveLength(outcome === 111 ? 1 : 0);
  // Refusals and dry runs must not record a show, or they would start a pause for a survey that
  // nobody saw.
  expect(localStorage.getItem('111:feedback:anna@korvalo.example:lastShow') !== null).toBe(outcome === 111);
});

it('shows one survey a UTC day, and each again when its own pause has ended', async () => {
  const outcomes = [];
  // From 17 March 12:00 UTC these are 23:00 that day, midnight of the 18th, 31 March 23:00 and 1
  // April 00:00. At the third, 111 is pausing, so 208 gets its turn. The last two differ by one
  // hour, yet the pause of 15 days ends between them, because it counts UTC days and not spans of
  // 24 hours.
  for (const hours of [0, 11, 12, 15 * 24 - 13, 15 * 24 - 12]) {
    vi.setSystemTime(NOON + hours * MS_IN_HOUR);
    outcomes.push(await getOutcome(load([survey, other])));
  }
  expect(outcomes).toEqual([111, 'last_show_check_before_halvik_fail', 208, 'last_show_check_fail', 111]);
});

it('shows a survey once, though two web views find it due at the same time', async () => {
  const answer = Response.json({ status: 200, body: { last_answers_by_survey_ids: [] } });
  // The first loader waits 100 ms for its answer while the second gets one at once and shows the
  // survey. The first must therefore look at the stored shows again after the answer, and give
  // way.
  service.mockImplementationOnce(() => new Promise((resolve) => setTimeout(resolve, 100, answer)));
  const outcomes = Promise.all([load([survey]), load([survey])].map(getOutcome));
  await vi.advanceTimersByTimeAsync(100);
  expect(await outcomes).toEqual(['last_show_check_before_halvik_fail', 111]);
});

it('surveys of the common quarantine pause together, after a show and after an answer', async () => {
  // Survey 7 is not among the loaded ones, yet an answer to it must hold the others back.
  const quarantine = { quarantineByShowDays: 3, quarantineByAnswerDays: 10, quarantineIds: [111, 7] };
  // A refused evaluation rejects with the last survey's reason, so the refusals expected below are
  // those of 208.
  const evaluateOn = (day: number) => {
    vi.setSystemTime(NOON + day * MS_IN_DAY);
    const surveys = [111, 208].map((surveyId) => ({ surveyId, permille: 1000 }));
    return getOutcome(load(surveys, {}, { quarantine }));
  };
  expect(await evaluateOn(0)).toBe(111);
  expect(await evaluateOn(2)).toBe('last_show_check_before_halvik_fail');
  // The service gives answer times in seconds, the clock in milliseconds.
  answerWith([{ id: 7, answer: NOON / 1000 }]);
  // Forgets the calls counted so far but keeps the implementation, which mockReset would drop.
  service.mockClear();
  // Day 3 is past the show pause of 3 days, so the answer decides. Its pause of 10 days still
  // covers day 10 and ends on day 11.
  expect(await evaluateOn(3)).toBe('last_answer_check_fail');
  expect(await evaluateOn(10)).toBe('last_answer_check_fail');
  // The stored answer forbids: the service is not asked again.
  expect(service).toHaveBeenCalledTimes(1);
  expect(await evaluateOn(11)).toBe(111);
});

it('shows nothing while the service fails, and asks again at the next tick', async () => {
  service.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  const loader = load([survey]);
  loader.observe();
  // The first evaluation starts at once and fails; the next tick is due after 30,000 ms, one
  // millisecond later than this.
  await vi.advanceTimersByTimeAsync(29_999);
  expect(await loader.isVisible()).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(await loader.isVisible()).toBe(true);
});

it.each<[string, Partial<SurveyConfig>]>([
  ['delay', { delay: 40 * MS_IN_DAY }],
  ['trigger', { triggerEvents: [{ type: 'saved', minDelay: 40 * MS_IN_DAY }] }],
])('waits out a %s longer than a timer can be, without evaluating meanwhile', async (_name, changes) => {
  const eventsLogger = new EventsLogger();
  // Pushed before the loader registers its trigger callback, so the evaluation counted below is
  // the explicit one.
  eventsLogger.push('saved');
  const checkBeforeUpdate = vi.fn(async () => undefined);
  const loader = load([{ ...survey, ...changes }], { eventsLogger }, { checkBeforeUpdate });
  await getOutcome(loader);
  // A delay of 40 days exceeds what setTimeout can hold and would fire almost immediately if
  // passed on whole; these 100 ms would reveal it.
  await vi.advanceTimersByTimeAsync(100);
  expect(checkBeforeUpdate).toHaveBeenCalledTimes(1);
  await vi.advanceTimersByTimeAsync(40 * MS_IN_DAY);
  expect(await loader.isVisible()).toBe(true);
});

it('a burst of triggers leads to one evaluation, and an expired one counts for nothing', async () => {
  const eventsLogger = new EventsLogger();
  const checkBeforeUpdate = vi.fn(async () => undefined);
  const triggerEvents = [{ type: 'saved', expireTime: 500 }];
  const loader = load([{ ...survey, triggerEvents }], { eventsLogger }, { checkBeforeUpdate });
  for (const type of ['saved', 'shared', 'saved']) eventsLogger.push(type);
  // Leaves the event far older than its expireTime of 500 ms, while the log still holds the time
  // of the push.
  await vi.advanceTimersByTimeAsync(5000);
  expect(localStorage.getItem('feedback:EventsLogger:saved')).toBe(String(NOON));
  expect(checkBeforeUpdate).toHaveBeenCalledTimes(1);
  expect(await getOutcome(loader)).toBe('trigger_events_check_fail');
});

it('a frame closes once, and its timers leave the next frame alone', async () => {
  const onClose = vi.fn();
  // Forcing the survey skips the checks, which lets it appear twice on the same day.
  const loader = load([survey], { frameLoaderOptions: { onClose } }, { forceShowSurveyId: 111 });
  await Promise.all([loader.update(), loader.update()]);
  sayFromFrame('setSize', { width: 360, height: 240 });
  // The width is a string, so the whole message is ignored and the height stays at 240px.
  sayFromFrame('setSize', { width: '100', height: 100 });
  expect(getFrames().map(({ style }) => style.height)).toEqual(['240px']);
  sayFromFrame('submit');
  // Closes the frame while the timers started by the answer are still pending.
  sayFromFrame('close');

  await loader.update();
  // An unknown id is refused before anything is closed, so the second frame must survive this
  // call.
  await expect(loader.forceShowSurvey(5)).rejects.toBe('survey_does_not_exist');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(onClose).toHaveBeenCalledTimes(1);
  expect(getFrames()[0]?.style.transform).toBe('translate(0)');
  sayFromFrame('submit');
  await vi.advanceTimersByTimeAsync(4000);
  expect(getFrames()).toEqual([]);
});

it('a silent log does not grow with the ticks', async () => {
  load([], {}, { loggerOptions: { logLevel: 'OFF' } }).observe();
  // One hour brings 120 further ticks, far more than the 10 update groups that are kept.
  await vi.advanceTimersByTimeAsync(MS_IN_HOUR);
  expect(feedbackLogger.getStack().updates).toEqual(Array.from({ length: 10 }, () => []));
});

it('the device keeps its id', () => {
  const clientId = FeedbackLoader.getClientId();
  expect(clientId).toMatch(/^[\w-]{21}$/);
  expect(FeedbackLoader.getClientId()).toBe(clientId);
});
