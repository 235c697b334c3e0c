/*
 * Checks the statistics that the page sends: how its errors are sorted, which names mark its start
 * and its end, and how many requests a flood of them takes. Each test opens the calendar, sets
 * something off and then polls the host's journal, since entries arrive later than their cause.
 * The first two also leave for a blank page, so that what is sent on closing is in the journal for
 * the last checks.
 */
import type { StatisticEntry } from '../../host/server/journal';
import { compileInlineScript } from '../../scripts/build/inline-scripts';
import { expect, test } from '../support/calendar-test';

const secret = 'sEcReT0123';

function getErrors(statistics: StatisticEntry[]): StatisticEntry['fields'][] {
  return statistics.filter(({ name }) => name === 'pk-err').map(({ fields }) => fields);
}

test.describe('a page that throws', () => {
  test.use({ expectedErrors: /^(thrown with|Object$)/ });

  test('each trouble of the page is told once, sorted, and without secrets', async ({ page, host }) => {
    // Has to be in place before the troubles run, one of which is expected to end as the 503 error
    // below.
    await host.fail({ request: '/host/api/v1/refused', kind: 'status', value: 503 });
    await page.goto('/');
    await expect(page.getByRole('main')).toBeVisible();
    await page.addScriptTag({
      content: (await compileInlineScript('tests/telemetry/troubled-page.ts')).code,
    });
    await page.evaluate(async () => {
      // One after another, each awaited before the next begins.
      for (const cause of Object.values(window.troubles)) await cause();
    });

    const read = () => host.read('statistic');
    // The week view's entry is checked at the end, so the page must not be left before it has
    // arrived.
    await expect.poll(async () => (await read()).map(({ name }) => name)).toContain('ut-view-ready-week');
    await expect.poll(async () => getErrors(await read()).length).toBe(3);
    await page.goto('about:blank');
    const statistics = await read();
    // Reduces an error to the four values compared below. Object() turns a missing message into an
    // empty object, which can be taken apart without throwing.
    const errors = getErrors(statistics).map(({ i, rlog, rlog_message }) => {
      const { err, category } = Object(rlog_message);
      return [err.message, category, rlog, i];
    });
    expect(errors).toEqual(
      expect.arrayContaining([
        [
          'Uncaught TypeError: thrown with Bearer <<CUT>>',
          ...['unknown', 'pk-err-unknown', { 't-unk-c-unknown-n-type': 1, 'tag-unk': 1 }],
        ],
        ['[object Object]', 'unknown', 'pk-err-unknown', { 't-unk-c-unknown-n-uhrej': 1, 'tag-unk': 1 }],
        ['[HTTP] 503 Service Unavailable', '5XX', 'pk-err-calendar-android-api', {}],
      ]),
    );
    // The comparison above takes the errors in any order and would let further ones pass; the
    // length rules those out, including any told while the page closed.
    expect(errors).toHaveLength(3);

    const calls = statistics.filter(({ name }) => name === 'pk-api').map(({ fields }) => Object(fields.i));
    // The refused request is counted by the name of a measure, which holds both the address and
    // the status, and must be there once.
    expect(calls.filter((measures) => 'x-host_refused-h_503' in measures)).toHaveLength(1);
    const views = statistics
      .filter(({ name }) => name === 'ut-view-ready-week')
      .map(({ fields }) => fields.i);
    // Exactly one entry, with "poor" as its single measure; the number itself may vary.
    expect(views).toEqual([{ poor: expect.any(Number) }]);
    for (const kind of ['statistic', 'crash', 'message'] as const) {
      expect(JSON.stringify(await host.read(kind)), kind).not.toContain(secret);
    }
  });
});

test('the page tells how it started and how it was left', async ({ page, host }) => {
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
  const getNames = async () => (await host.read('statistic')).map(({ name }) => name);
  // What is on its way when the page ends comes with its next start.
  await expect.poll(getNames).toContain('pk-app-ready');
  await page.goto('about:blank');
  await expect
    .poll(getNames)
    .toEqual(
      expect.arrayContaining([
        'pk-vexor-ready',
        'pk-init',
        'pk-nav-net',
        'pk-app-ready',
        'pk-page-close',
        'pk-unload',
      ]),
    );
  // The poll above is content when a name is there twice, so these four are counted one by one.
  const names = await getNames();
  for (const name of ['pk-vexor-ready', 'pk-init', 'pk-app-ready', 'pk-page-close']) {
    expect(
      names.filter((known) => known === name),
      name,
    ).toHaveLength(1);
  }
});

test('a thousand statistics in a second leave as a few requests', async ({ page, host }) => {
  await page.goto('/');
  await expect(page.getByRole('main')).toBeVisible();
  await page.evaluate(async () => {
    const { vexor } = window as unknown as { vexor: (text: string) => void };
    for (let count = 0; count < 1000; count += 1) {
      vexor(`many&i={"count":${count}}&dwh={"view":"day","source":"grid"}`);
      // Pauses after counts 99, 199 and so on up to 999: ten pauses of 50 ms, which spread the
      // calls over at least half a second and let the page's timers run in between.
      if (count % 100 === 99) await new Promise((resolve) => setTimeout(resolve, 50));
    }
  });
  const getMany = async () => (await host.read('statistic')).filter(({ name }) => name === 'many');
  // Requests are counted once all thousand have arrived; earlier, a low number could just mean
  // that some were still to come.
  await expect.poll(async () => (await getMany()).length).toBe(1000);
  const requests = (await host.read('request')).filter(({ variables }) =>
    JSON.stringify(variables).includes('many'),
  );
  // A thousand entries in ten requests make a hundred for each on average.
  expect(requests.length).toBeLessThanOrEqual(10);
});
