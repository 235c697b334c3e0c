/*
 * Plays the promo card against the calendar in a real browser. A test first sets feature flags on
 * the host, sometimes also replaces or breaks the card's document, and then loads the page,
 * because both must be in place before the card is decided on. The outcome is read from the
 * screen, from the host's statistic, or from the console. Tests that wait for a reason in the
 * console turn on '3promo-debug' for that load. Waits for requests, responses and console lines
 * are set up before the step that causes them, since Playwright does not report what has already
 * passed.
 */
import type { Page } from '@playwright/test';
import { describeTogetherPromo } from '../../host/promo/together-promo';
import { occasionalFeatures } from '../../host/server/occasional-features';
import { AgendaScreen } from '../screens/agenda-screen';
import { findSeriousFaults } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';

const { keys } = occasionalFeatures.promo;
/** Nothing but a close or a completion keeps the card away. */
const withoutIntervals = {
  ...keys,
  'nocode-cfg-together': { ...keys['nocode-cfg-together'], closeLimit: 1 },
  'ignore-show-interval': true,
  'ignore-global-show-interval': true,
};

const getTitle = (page: Page) => page.getByText('Встречайтесь без переписки');
const getButton = (page: Page, name: string) => page.locator('#together').getByRole('button', { name });

/** Loads the page, and waits until the manager has refused the card for this reason. */
async function expectRefusal(page: Page, reason: string): Promise<void> {
  // Takes the address of each request, scripts or not; the pattern at the end picks out the
  // renderer.
  const scripts: string[] = [];
  page.on('request', (request) => scripts.push(request.url()));
  // Ends the old document first, so that a line it still writes cannot pass for the answer of the
  // new load.
  await page.goto('about:blank');
  const refusal = page.waitForEvent('console', (line) => line.text().includes(reason));
  await page.goto('/');
  await refusal;
  await expect(new AgendaScreen(page).rows.first()).toBeVisible();
  await expect(getTitle(page)).toBeHidden();
  // A refused card must not cost the download of its renderer. Comparing with an empty list makes
  // a failure print the addresses that were loaded.
  expect(scripts.filter((url) => /card-?renderer/i.test(url))).toEqual([]);
}

test('a card is shown, closed, and stays away after a reload', async ({ page, host }) => {
  await host.change({ features: { ...withoutIntervals, '3promo-debug': true } });
  const renderer = page.waitForRequest(/card-?renderer/i);
  await page.goto('/');
  await renderer;
  // Full opacity comes first, since colours measured on a half-faded card would differ from those
  // a person ends up with.
  await expect(page.locator('#together')).toHaveCSS('opacity', '1');
  expect(await findSeriousFaults(page, '#together')).toEqual([]);
  await getButton(page, 'Закрыть').tap();
  await expect(getTitle(page)).toBeHidden();
  // Keeps the records whose name ends in '3p_together' and takes their "i" field. The poll below
  // repeats the reading because the counts arrive some time after the tap, and its pattern wants
  // the show before the close.
  const getCounted = async () =>
    (await host.read('statistic'))
      .filter(({ name }) => name.endsWith('3p_together'))
      .map(({ fields }) => fields.i);
  await expect.poll(async () => JSON.stringify(await getCounted())).toMatch(/show.*close/);

  // One close was made and closeLimit is 1, so the next load must refuse the card for that reason.
  await expectRefusal(page, 'close_limit');
});

test('a card that counts in a helper flag is kept away by what the server knows', async ({ page, host }) => {
  const record = {
    ...withoutIntervals['nocode-cfg-together'],
    storage: 'helper',
    storageId: 'dazuzozedo-promopage',
  };
  // The record stands after the spread, so it replaces the one from withoutIntervals and keeps its
  // closeLimit of 1.
  await host.change({
    features: {
      ...withoutIntervals,
      '3promo-debug': true,
      spec_project: true,
      'nocode-cfg-together': record,
    },
  });
  // The sample user has that flag set, which would count as completed.
  await page.route(/\/v1\/helpers(\?|$)/, async (route) => {
    // Lets the host answer and then turns each true state into false. The replacement works on the
    // raw text, so it relies on the JSON having no space after the colon.
    const answer = await (await route.fetch()).text();
    await route.fulfill({
      contentType: 'application/json',
      body: answer.replaceAll('"state":true', '"state":false'),
    });
    // On a slow machine the first update has stopped waiting for the flags by now, and it takes another.
    await page.evaluate(() => {
      setTimeout(() => document.dispatchEvent(new Event('visibilitychange')), 1000);
    });
  });
  const shown = page.waitForResponse(/helpers\/update/);
  await page.goto('/');
  await shown;
  // Begins to wait only after the update for the show has arrived; otherwise that one could be
  // taken for the update of the close.
  const closed = page.waitForResponse(/helpers\/update/);
  await getButton(page, 'Закрыть').tap();
  // The server answers with totals, so the earlier show is still counted beside the close.
  expect((await (await closed).json()).body.count).toEqual({ show: 1, close: 1 });

  // The route is still active here and reports the flag as not set, so the refusal cannot come
  // from a completed promo.
  await expectRefusal(page, 'close_limit');
  // A handler may still be fetching or evaluating when the test ends, and its error would then
  // fail a test that has passed.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a card that was put off waits for the interval', async ({ page, host }) => {
  // Takes the plain keys, because withoutIntervals switches off the very interval that must refuse
  // the card here.
  await host.change({ features: { ...keys, '3promo-debug': true } });
  await page.goto('/');
  await getButton(page, 'Позже').tap();
  await expect(getTitle(page)).toBeHidden();
  await expectRefusal(page, 'global_time_limit');
});

test('the main button opens its link and ends the promo', async ({ page, context, host }) => {
  await host.change({ features: { ...withoutIntervals, '3promo-debug': true } });
  await page.goto('/');
  // The link opens in a new tab, which the context reports and the old page does not.
  const opened = context.waitForEvent('page');
  await getButton(page, 'Подробнее').tap();
  await expect(await opened).toHaveURL(/\/host\/help\/calendar$/);
  await expectRefusal(page, '[canItemShow] done');
});

test('without its document there is no card and no renderer, and the calendar works', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...keys, '3promo-debug': true } });
  await host.fail({ request: '/host/promo/0.json', kind: 'status', value: 500 });
  await expectRefusal(page, 'fetch_data');
});

test('a card that draws nothing does not take the taps of the screen', async ({ page, host }) => {
  await host.change({ features: withoutIntervals });
  // No element can be drawn from this type, while the root style below would still stretch an
  // empty card over the whole screen.
  const states = [{ state_id: 0, div: { type: 'of-a-later-version' } }];
  const value = JSON.stringify({
    json: { card: { log_id: 'together', states } },
    rootStyle: { position: 'fixed', inset: '0' },
    skipUpdatePosition: true,
  });
  await host.fail({ request: '/host/promo/0.json', kind: 'body', value });
  await page.goto('/');
  // Waits until the show is counted. Without this, the count of zero below would also pass before
  // the card had been tried at all.
  await expect.poll(async () => JSON.stringify(await host.read('statistic'))).toMatch(/"show":1/);
  await expect(page.locator('#together')).toHaveCount(0);
});

test('a card with a target waits for it, stands under it, follows it, and leaves with it', async ({
  page,
  host,
  baseURL,
}) => {
  const target = { type: 'selector', selector: '#anchor', targetSelector: '#list' };
  const { json } = describeTogetherPromo(baseURL ?? '');
  await host.change({
    features: {
      ...keys,
      '3promo-debug': true,
      'nocode-cfg-together': { ...keys['nocode-cfg-together'], target },
    },
  });
  const value = JSON.stringify({ json, rootStyle: { width: '300px' } });
  await host.fail({ request: '/host/promo/0.json', kind: 'body', value });
  // The page has no #anchor yet, so the first attempt must fail on the target.
  await expectRefusal(page, 'target_invisible');

  await page.evaluate(() => {
    // The anchor spans 180 to 220 px across and 100 to 120 px down. Its bottom margin of two
    // screens gives the list something to scroll.
    document.body.insertAdjacentHTML(
      'beforeend',
      `<div id="list" style="position: fixed; inset: 0; overflow: auto">
        <div id="anchor" style="margin: 100px 0 200vh 180px; width: 40px; height: 20px"></div>
      </div>`,
    );
    // Gives the manager an occasion to look for the target again without a reload, which would
    // remove the inserted elements.
    document.dispatchEvent(new Event('visibilitychange'));
  });
  const card = page.locator('#together');
  // The card is centred under the anchor: the middle is 180 + 20 = 200, less half of 300 gives x =
  // 50, and y is the anchor's lower edge, 100 + 20 = 120.
  await expect.poll(() => card.boundingBox()).toMatchObject({ x: 50, y: 120, width: 300 });

  // The offset is passed as an argument because the callback runs in the browser and cannot see
  // variables of the test.
  const scrollTo = (top: number) => page.locator('#list').evaluate((list, y) => list.scrollTo(0, y), top);
  await expect(card).toHaveCSS('opacity', '1');
  // Puts the anchor at -10 to 10 px, so it is cut by the edge of the list, and that is enough to
  // hide the card. Scrolling to 40 puts its lower edge at 120 - 40 = 80.
  await scrollTo(110);
  await expect(card).toBeHidden();
  await scrollTo(40);
  await expect(card).toBeVisible();
  await expect.poll(() => card.boundingBox()).toMatchObject({ x: 50, y: 80 });

  await page.locator('#anchor').evaluate((anchor) => anchor.remove());
  await page.setViewportSize({ width: 400, height: 700 });
  await expect(card).toHaveCount(0);
});

test('a card comes and leaves with the page that its target is on', async ({ page, host, baseURL }) => {
  const target = { type: 'selector', selector: '#scrollElement_Id' };
  await host.change({
    features: {
      ...withoutIntervals,
      '3promo-debug': true,
      'nocode-cfg-together': { ...withoutIntervals['nocode-cfg-together'], target },
    },
  });
  const value = JSON.stringify({ ...describeTogetherPromo(baseURL ?? ''), skipUpdatePosition: false });
  await host.fail({ request: '/host/promo/0.json', kind: 'body', value });
  // Holding back the events keeps the agenda without its scroll element, so the card is refused
  // first and has to come by itself after the release.
  const release = await host.hold('FetchEvents');
  const refusal = page.waitForEvent('console', (line) => line.text().includes('target_invisible'));
  await page.goto('/#/agenda/2027-03-17');
  await refusal;
  release();
  await expect(getTitle(page)).toBeVisible();
  // Changes just the hash, so the document lives on and the card has to notice that its target is
  // gone.
  await page.evaluate(() => void location.assign('#/year/2027/3/17'));
  await expect(getTitle(page)).toHaveCount(0);
});

test('a card keeps off forms, and is there again after them', async ({ page, host, baseURL }) => {
  await host.change({ features: { ...keys, '3promo-debug': true } });
  const refusal = page.waitForEvent('console', (line) => line.text().includes('global_test'));
  await page.goto('/#/create');
  await refusal;
  await page.goto('about:blank');

  const target = { type: 'selector', selector: '#scrollElement_Id' };
  await host.change({
    features: { ...keys, 'nocode-cfg-together': { ...keys['nocode-cfg-together'], target } },
  });
  const value = JSON.stringify({ ...describeTogetherPromo(baseURL ?? ''), skipUpdatePosition: false });
  await host.fail({ request: '/host/promo/0.json', kind: 'body', value });
  await page.goto('/');
  await expect(getTitle(page)).toBeVisible();
  await page.evaluate(() => void location.assign('#/create'));
  await expect(page.getByRole('textbox', { name: 'Название' })).toBeVisible();
  await expect(getTitle(page)).toBeHidden();
  // As by the keyboard.
  await page.evaluate(() =>
    addEventListener('resize', () => setTimeout(() => document.body.setAttribute('data-resized', ''), 300)),
  );
  // Less height is what an opened keyboard leaves. The mark set 300 ms after the resize lets
  // delayed reactions to it finish before the way back.
  await page.setViewportSize({ width: 400, height: 400 });
  await expect(page.locator('body')).toHaveAttribute('data-resized');
  await page.goBack();
  await expect(getTitle(page)).toBeVisible();
});
