/*
 * Runs the sender against a fake XMLHttpRequest and fake timers, so requests end in an array and
 * time moves when a test moves it. A test builds an instance with start, feeds it statistics,
 * advances the clock and compares what was gathered in sent. The records are parsed back from the
 * request body, so the checks see what a server would. Both sent and isSilent are shared by the
 * tests and reset before each of them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { pageConsole } from '@/foundation/page';
import { createVexor, type FlatConfig, type Vexor } from './create-vexor';

interface Sent {
  url: URL;
  body: string;
  withCredentials: boolean;
  records: Record<string, string>[];
}

let sent: Sent[];
/** The service takes requests and says nothing. */
let isSilent: boolean;

/**
 * Stands in for the browser's request with just the members these tests need. It gives no status
 * and no answer: loadend is the one event it fires, so the sender has to go on from that alone.
 */
class FakeRequest extends EventTarget {
  withCredentials = false;
  timeout = 0;
  private url = '';
  open(_method: string, url: string) {
    this.url = url;
  }
  abort() {}
  send(body: string) {
    const records = JSON.parse(new URLSearchParams(body).get('batch') ?? '');
    // Noted at the moment of sending, so later changes to the request do not show. The base
    // address is needed because the configured path is relative, which URL refuses on its own.
    sent.push({
      url: new URL(this.url, 'http://page'),
      body,
      withCredentials: this.withCredentials,
      records,
    });
    const end = () => this.dispatchEvent(new Event('loadend'));
    // Even a prompt answer waits for the fake clock. In silence the request ends by its own
    // timeout, and with a timeout of 0 it does not end at all.
    if (!isSilent) setTimeout(end);
    else if (this.timeout) setTimeout(end, this.timeout);
  }
}

const config: FlatConfig = { vexorRadarUrl: '/radar', pgid: 'page', defaultParams: { p: 'calendar' } };

function start(changes: FlatConfig = {}): Vexor {
  const vexor = createVexor();
  // The merge is shallow: a test that passes defaultParams replaces the project name given above,
  // too.
  vexor.setConfig({ ...config, ...changes });
  return vexor;
}

const getNames = () => sent.flatMap(({ records }) => records.map(({ t }) => t));

// The stubs must be in place before a test creates its instance, as timers and requests have to
// come from them from the start.
beforeEach(() => {
  sent = [];
  isSilent = false;
  vi.useFakeTimers();
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
  for (const level of ['debug', 'warn', 'error'] as const) vi.spyOn(pageConsole, level).mockReturnValue();
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it('sends what belongs together in one request, a second after the first statistic', () => {
  // The split and the base query set here return in the addresses below: 12 and the added 34
  // become s12s34s, and the base query is sorted by name.
  const vexor = start({ timeout: 200, split: '12', radarPrefix: 'dev', baseQuery: { b: 1, a: 'x y' } });
  vexor.addSplit(34);
  vexor.send(['open', 'form'], { i: { a: 1, b: 2.5 }, dwh: { view: 'day' }, t_feature: 'create' });
  // The first statistic starts the second, and later ones do not prolong it: two more come at 999
  // ms, and everything leaves at 1000 ms. The configured timeout of 200 does not shorten this
  // wait.
  vi.advanceTimersByTime(999);
  // The email belongs to the address and not to the record, so this statistic needs a request of
  // its own. With skipdwh its dwh is left out.
  vexor.send('next', { email: 'a@b.ru', skipdwh: true, dwh: { view: 'day' } });
  vexor('last&i=a:2,b&text=да');
  expect(sent).toEqual([]);
  vi.advanceTimersByTime(1);

  expect(sent.map(({ url }) => url.pathname + url.search)).toEqual([
    '/radar/batch?p=calendar&split=s12s34s&pgid=page&a=x%20y&b=1',
    '/radar/batch?p=calendar&email=a%40b.ru&split=s12s34s&pgid=page&a=x%20y&b=1',
  ]);
  // Ids follow the order of the calls across requests: 0 and 2 went together, 1 went alone.
  const [first, other] = sent.map(({ records }) => records);
  expect(first).toEqual([
    { t: 'dev_create_open_form', v: '1', skipdwh: 'false', i: 'a:1,b:2.5', dwh: '{"view":"day"}', uid: '0' },
    { t: 'dev_last', v: '1', skipdwh: 'false', i: 'a:2,b:1', text: 'да', uid: '2' },
  ]);
  expect(other).toEqual([{ t: 'dev_next', v: '1', skipdwh: 'true', uid: '1' }]);
  expect(sent[0]?.withCredentials).toBe(true);
});

it('fills requests up to their limit and drops what fits into none', async () => {
  const vexor = start();
  const getText = (length: number) => 'x'.repeat(length);
  // With a limit of 60,000, the first 35,000 leave no room for 30,000 but do for 20,000. So the
  // small one joins the first request although it was sent later, and 60,000 of text plus its
  // wrapping fit nowhere.
  vexor.send('big', { text: getText(35_000) });
  vexor.send('big', { text: getText(30_000) });
  vexor.send('small', { text: getText(20_000) });
  vexor.send('too-big', { text: getText(60_000) });
  await vi.runAllTimersAsync();
  expect(sent.map(({ records }) => records.map(({ t }) => t))).toEqual([['big', 'small'], ['big']]);

  sent = [];
  vexor.send('exact', { text: '' });
  await vi.runAllTimersAsync();
  // An empty text shows how much the wrapping takes, and the rest is spare. The ids stay at one
  // digit here, so the measure holds for the next record. The limit counts what follows "batch=",
  // hence 60,006 for a full body, while one character more is dropped.
  const spare = 60_000 - ((sent[0]?.body.length ?? 0) - 'batch='.length);
  vexor.send('exact', { text: getText(spare) });
  vexor.send('exact', { text: getText(spare + 1) });
  await vi.runAllTimersAsync();
  expect(sent.map(({ body }) => body.length)).toEqual([expect.any(Number), 60_006]);
});

// Columns are the case, the parameters, the names expected to be sent and the values reported.
// Where a name is too long, the report replaces the statistic, and its value is cut to the limit.
// In the last row calendar_ (9), the feature (54), an underscore and x make 65, so the first 64
// characters are reported and the x is lost.
it.each<[string, Parameters<Vexor['send']>[1], string[], string[]]>([
  ['a log name with an extension', { rlog: 'a.b', rlog_message: {} }, ['vexor_rlog_dot_error', 'x'], ['a.b']],
  ['a log record without a name', { rlog_message: {} }, ['vexor_rlog_msg_abs', 'x'], []],
  ['a log name alone', { rlog: 'a' }, ['x'], []],
  ['a log record', { rlog: 'a', rlog_message: null }, ['x'], []],
  ['a project name of 33 characters', { p: 'p'.repeat(33) }, ['vexor_too_long'], ['p'.repeat(32)]],
  ['a measure of 33 characters', { i: { ['m'.repeat(33)]: 1 } }, ['vexor_too_long'], ['m'.repeat(32)]],
  [
    'names of 65 characters',
    { t_feature: 'f'.repeat(54) },
    ['vexor_too_long'],
    [`calendar_${'f'.repeat(54)}_`],
  ],
])('checks %s', (_name, params, names, values) => {
  const vexor = start();
  vexor.send('x', params);
  vi.runAllTimers();
  expect(getNames()).toEqual(names);
  // Records without a message fall out here, and messages without a value in the next step, so a
  // case without reports compares with an empty list.
  const reports = sent.flatMap(({ records }) => records.flatMap(({ rlog_message: text }) => text ?? []));
  expect(reports.flatMap((text) => JSON.parse(text).value ?? [])).toEqual(values);
});

it('keeps what was configured first, but for what the page itself changes', () => {
  // Even false counts as set, so the later idle: true is refused with a warning, while
  // withoutCredentials in the same call is taken.
  const vexor = start({ idle: false });
  vexor.setConfig({ pgid: 'other', verbose: true, defaultParams: { email: 'a@b.ru' } });
  vexor.setQueueConfig({ idle: true, withoutCredentials: true });
  expect(pageConsole.warn).toHaveBeenLastCalledWith(
    "Queue config field(s) idle are already set and can't be modified",
  );
  expect(vexor.getConfig()).toMatchObject({
    pgid: 'page',
    verbose: true,
    defaultParams: { p: 'calendar', email: 'a@b.ru', v: 1 },
  });
  vexor.unsafeSetConfig({ pgid: 'other' });
  // The copy starts from the current settings, including the page id just forced, and its request
  // adds to the total of the instance it was made from.
  const copy = vexor.getInstanceCopy();
  copy.setConfig({ radarPrefix: 'late' });
  copy.unsafeSetConfig({ radarPrefix: 'copy' });
  copy.sendImmediately('x');
  expect(sent[0]).toMatchObject({ withCredentials: false, records: [{ t: 'copy_x' }] });
  expect(sent[0]?.url.searchParams.get('pgid')).toBe('other');
  expect(vexor.getTotalSended()).toBe(1);
});

it('asks the hook with the request as it would be sent, and counts while nothing is sent', () => {
  const beforeSend = vi.fn((request: XMLHttpRequest, { url }: { url: string }) => {
    // Holds the request only if credentials and address are already in place. Were the hook asked
    // too early, it would give true and the request would show up in sent.
    return !(request.withCredentials && url.startsWith('/radar/batch?'));
  });
  const vexor = start({ beforeSend });
  vexor.sendImmediately('held');
  expect([beforeSend.mock.calls.length, sent.length]).toEqual([1, 0]);

  const idle = start({ idle: true });
  idle.sendImmediately('x');
  expect([idle.getTotalSended(), idle.logger.getLog().length, sent.length]).toEqual([1, 1, 0]);
});

it('asks the latest hook also about what would go by beacon', () => {
  const listeners: Record<string, () => void> = {};
  const [sendBeacon, beforeSend] = [vi.fn(), vi.fn(() => false)];
  // Stubbed before start, so that the listeners land in this object and the test can fire them by
  // hand.
  vi.stubGlobal('addEventListener', (type: string, listener: () => void) => (listeners[type] = listener));
  vi.stubGlobal('navigator', { sendBeacon });
  const vexor = start();
  vexor.setQueueConfig({ beforeSend: () => true });
  vexor.setQueueConfig({ beforeSend });
  vexor.send('waiting');
  listeners.pagehide?.();
  expect([beforeSend.mock.calls.length, sendBeacon.mock.calls.length, sent.length]).toEqual([1, 0, 0]);
});

it('sends by beacon while the page closes, and as usual when somebody stays', () => {
  const beacons: string[] = [];
  const listeners: Record<string, () => void> = {};
  vi.stubGlobal('addEventListener', (type: string, listener: () => void) => (listeners[type] = listener));
  // The push gives the new length, which is truthy, as the browser's true for a beacon it has
  // taken.
  vi.stubGlobal('navigator', { sendBeacon: (_url: string, body: string) => beacons.push(body) });
  const vexor = start();
  vexor.send('waiting');
  listeners.beforeunload?.();
  vexor.sendImmediately('closed');
  expect([beacons.length, sent.length]).toEqual([2, 0]);
  // Nothing tells a page that its closing was called off. Once time goes on, the sender returns to
  // ordinary requests.
  vi.runAllTimers();
  vexor.sendImmediately('stayed');
  expect([beacons.length, getNames()]).toEqual([2, ['stayed']]);
});

it('leaves the connections to the calendar while its service is silent, but for what is urgent', async () => {
  isSilent = true;
  const vexor = start();
  // The first leaves at 1000 ms and gets no answer. The others come at 3000 and 6000 ms and still
  // wait at 9000 ms. By 13,000 ms the timeout has ended the first request, and both go together.
  for (const name of ['first', 'second', 'third']) {
    vexor.send(name);
    await vi.advanceTimersByTimeAsync(3000);
  }
  expect(getNames()).toEqual(['first']);
  await vi.advanceTimersByTimeAsync(4000);
  expect(sent.map(({ records }) => records.length)).toEqual([1, 2]);
  // Goes out at once, though the request before it is still unanswered.
  vexor.sendImmediately('urgent');
  expect(getNames()).toEqual(['first', 'second', 'third', 'urgent']);
});

it('sends before it is configured, and tells so', () => {
  createVexor().send('early');
  vi.runAllTimers();
  expect(getNames()).toEqual(['vexor_not_configured', 'early']);
  expect(sent[0]?.url.searchParams.get('p')).toBe('mail');
});

it('takes a statistic as a text, and what its middlewares make of it', () => {
  const vexor = start();
  const rename = (t: string | string[], params: object) => ({
    t: `${t}2`,
    params: { ...params, v: 7 },
    ga: false,
  });
  vexor.addMiddleware(rename);
  // Added twice, the same function still runs once: x becomes x2 and not x22. One removal is
  // therefore enough.
  vexor.addMiddleware(rename);
  // The inner "=" is encoded and so does not split the pair. A lone "%" cannot be decoded and
  // stays as it is.
  vexor(`x&dwh=${encodeURIComponent('{"a":"b=c"}')}&text=%D0%B0&broken=%`, { immediately: true });
  vexor.removeMiddleware(rename);
  vexor('y', { immediately: true });
  const [first, second] = sent.flatMap(({ records }) => records);
  expect(first).toMatchObject({ t: 'x2', v: '7', dwh: '{"a":"b=c"}', text: 'а', broken: '%' });
  expect(second).toMatchObject({ t: 'y', v: '1' });
});

it('sends no secret, whatever callers attach, and tells errors in words', () => {
  const secret = 'abc.DEF';
  const config = { headers: { Authorization: `Bearer ${secret}` }, data: `{"access_token":"${secret}"}` };
  // Mimics an error of the HTTP client, whose toJSON would bring the request and its headers into
  // the report.
  const error = Object.assign(new TypeError('refused'), { toJSON: () => ({ config }) });
  const vexor = start();
  vexor.send('fetch_token_failed', { rlog: 'clnd_oauth_err', rlog_message: { error, config } });
  vexor.send('x', {
    dwh: { config, url: `/a?token=${secret}`, text: `ZuntalToken ${secret}` },
    url: `/a?b=1&token=${secret}`,
  });
  vi.runAllTimers();
  const [first, second] = sent.flatMap(({ records }) => records);
  expect(JSON.parse(first?.rlog_message ?? '').error).toMatchObject({
    name: 'TypeError',
    message: 'refused',
  });
  expect(second?.url).toBe('/a?b=1&token=<<CUT>>');
  expect(JSON.parse(second?.dwh ?? '').text).toBe('ZuntalToken <<CUT>>');
  // The instance's own log is searched as well, not just the requests.
  expect(JSON.stringify([sent, vexor.logger.getLog()])).not.toContain(secret);
});

it('leaves out what has no written form, and keeps the rest', () => {
  // A function has no JSON form and a bigint makes JSON.stringify throw. Half a surrogate pair
  // makes encodeURIComponent throw, so it is replaced by U+FFFD before it enters the address.
  start().sendImmediately('x', { run: () => 1, count: 1n, ok: 'yes', email: 'half \ud83d' });
  expect(sent[0]?.records).toEqual([{ t: 'x', v: '1', skipdwh: 'false', uid: '0', ok: 'yes' }]);
  expect(sent[0]?.url.searchParams.get('email')).toBe('half \ufffd');
});
