/*
 * Tests the statistics service and the form names through the folder's index, with the radar
 * client and the keeper stubbed as page globals. The service keeps its settings and its single
 * instance in module state, so modules are reset before each test and imported inside it. `start`
 * hands in the settings before it asks for the service, because the e-mail is read once, on
 * construction.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

const vexor = {
  send: vi.fn(),
  sendImmediately: vi.fn(),
  setConfig: vi.fn(),
  getConfig: () => ({ defaultParams: { p: 'calendar' } }),
};
const coreKeeper = { setVexor: vi.fn(), setTimespentsConfig: vi.fn() };
const sendAnalyticEvent = vi.fn();

async function start(email = 'a@b.ru') {
  const { getVexor, setupVexorService } = await import('.');
  setupVexorService({ getEmail: () => email, sendAnalyticEvent, failureUrl: 'https://radar.test/update' });
  return getVexor();
}

beforeEach(() => {
  vi.resetModules();
  vi.clearAllMocks();
  vi.stubGlobal('vexor', vexor);
  vi.stubGlobal('coreKeeper', coreKeeper);
});

afterEach(() => {
  vi.unstubAllGlobals();
});

it.each<[string, string | string[], object | undefined, unknown[][]]>([
  ['a listed name goes without its fields', 'switch_calendar', { a: 1 }, [['switch_calendar']]],
  ['a name in parts is joined', ['create', 'success'], { a: 1 }, [['create_success', { a: 1 }]]],
  ['a name that wants fields has none', 'create_success', undefined, []],
  ['a name of no list', 'other', { a: 1 }, []],
])('native analytics: %s', async (_name, name, dwh, calls) => {
  const service = await start();
  // A copy goes in, so the row's own object can show below that the radar got the fields
  // unchanged.
  service.send(name, { dwh: dwh && { ...dwh } });
  expect(sendAnalyticEvent.mock.calls).toEqual(calls);
  expect(vexor.send).toHaveBeenCalledWith(name, { dwh }, undefined);
});

it('hands the radar and the user to the keeper, and reports the first user as the ready app', async () => {
  const service = await start();
  expect(coreKeeper.setVexor).toHaveBeenCalledWith(vexor);
  expect(coreKeeper.setTimespentsConfig).toHaveBeenLastCalledWith({ login: 'a@b.ru' });
  const listeners: ((user: { email: string }) => void)[] = [];
  service.setUserService({ user: { subscribe: (listener) => listeners.push(listener) } });
  // The stubbed configuration never has an e-mail, so both users are set, yet the ready statistic
  // goes out once.
  for (const email of ['c@d.ru', 'e@f.ru']) listeners[0]?.({ email });
  expect(vexor.setConfig).toHaveBeenCalledWith({ defaultParams: { email: 'c@d.ru' } });
  expect(vexor.send.mock.calls.map(([name]) => name)).toEqual(['calendar-app-ready']);
  // A second, fresh service starts without a user; the earlier calls are cleared so that only its
  // own would count.
  vi.resetModules();
  coreKeeper.setTimespentsConfig.mockClear();
  await start('');
  expect(coreKeeper.setTimespentsConfig).not.toHaveBeenCalled();
});

it('tells of a broken radar by a plain request, which may fail as well', async () => {
  const request = vi.fn().mockRejectedValue(new TypeError('offline'));
  vi.stubGlobal('fetch', request);
  vexor.send.mockImplementationOnce(() => {
    throw new Error('broken');
  });
  (await start()).send('x');
  const url = new URL(request.mock.calls[0]?.[0]);
  // `searchParams` decodes once, and the e-mail is still encoded after that: the service encodes
  // it before the address is built.
  expect(Object.fromEntries(url.searchParams)).toMatchObject({
    p: 'calendar',
    email: 'a%40b.ru',
    t: 'vexor_call_failed',
    v: '1',
  });
  // The rejected request must be swallowed and must not set off another one.
  expect(request).toHaveBeenCalledTimes(1);
});

it('names statistics of forms', async () => {
  const { EFormRadarNames, ERadarActions, ERadarTFeatures } = await import('.');
  expect([
    EFormRadarNames.successForm(ERadarTFeatures.CREATE_FORM),
    EFormRadarNames.customReminderClick('edit'),
    ERadarActions.clk('custom-reminder'),
    ERadarActions.click(),
  ]).toEqual(['create_success', 'edit_custom-reminder_clk', 'custom-reminder_clk', 'click']);
});
