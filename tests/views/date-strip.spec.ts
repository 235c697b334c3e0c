/*
 * Drives the strip of days above the list: folded to a week, unfolded to a month or hidden, with
 * dots on days that have events. Its form is kept in the host's store under one key, where
 * `false_false` gives the month and `true_false` hides the strip. A test that needs a certain form
 * stores it before opening the page. Dots depend on `FetchEventsLite`, which is counted or held to
 * tell known dots from newly loaded ones. Swiping the strip changes what it shows, while tapping a
 * day moves the list.
 */
import { countRequests, createElsewhere, findEvent } from '../event-pages/server-events';
import { loseNetwork, openSynced, switchOnOfflineMode, waitFor } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { DateStrip } from '../screens/date-strip';
import { DayScreen } from '../screens/day-screen';
import { expect, test } from '../support/calendar-test';
import { getFinger } from '../support/gestures';

const STATE_KEY = 'mini-calendar-state-key';

test('unfolds to the month with its dots, folds again, and is remembered', async ({ page, host }) => {
  const strip = new DateStrip(page, host);
  await page.goto('/');
  await expect(strip.days).toHaveText(['15', '16', '17', '18', '19', '20', '21']);
  await expect(strip.dots('2027-03-18')).toHaveCount(2);
  await expect(strip.dots('2027-03-17')).toHaveCount(0);

  await strip.swipe('down');
  // 35 days are five whole weeks: March 2027 begins on a Monday, and 4 April ends the last row.
  await expect(strip.days).toHaveCount(35);
  await expect(strip.dots('2027-03-07')).toHaveCount(1);
  await expect(strip.day('2027-04-04')).toBeInViewport({ ratio: 1 });

  await strip.swipe('up');
  await expect(strip.days).toHaveCount(7);
  await expect(strip.dots('2027-03-18')).toHaveCount(2);
  // The week is part of the month, which has just been loaded.
  expect(await countRequests(host, 'FetchEventsLite')).toBe(2);

  await strip.toggle();
  await expect.poll(async () => (await host.getStore())[STATE_KEY]).toBe('false_false');
  await page.reload();
  await expect(strip.days).toHaveCount(35);
});

test('shows the days of a series as soon as somebody is back from its form', async ({ page, host }) => {
  const strip = new DateStrip(page, host);
  await host.store({ [STATE_KEY]: 'false_false' });
  await page.goto('/');
  await expect(strip.dots('2027-03-28')).toHaveCount(1);
  await page.evaluate(() => location.assign('#/create'));
  await expect(strip.root).toHaveCount(0);
  const { calendar } = await findEvent(host, 'Планёрка');
  // The series is daily from 18 March, so it also falls on the 28th, where one dot is known
  // already and a second must come. It is created while the strip is off the page, which therefore
  // learns of it only on the way back.
  await createElsewhere(host, 'Шахматы', '2027-03-18T04:00:00Z', '2027-03-18T04:30:00Z', {
    calendar: calendar.uid,
    recurrence: { freq: 'DAILY', interval: 1 },
  });
  const answer = await host.hold('FetchEventsLite');
  await page.goBack();
  // Until the network has answered, those that are known.
  await expect(strip.dots('2027-03-28')).toHaveCount(1);
  answer();
  await expect(strip.dots('2027-03-28')).toHaveCount(2);
});

test('a month that one leafs back to keeps its dots without a network, and gets new ones with it', async ({
  page,
  host,
}) => {
  const strip = new DateStrip(page, host);
  await switchOnOfflineMode(host);
  await host.store({ [STATE_KEY]: 'false_false' });
  await openSynced(page);
  const { calendar } = await findEvent(host, 'Планёрка');
  await loseNetwork(host, page);
  // Added after the network was lost, this event is unknown to the page. August shows one dot on
  // the 8th, though the server has two events by then.
  await createElsewhere(host, 'Шахматы', '2027-08-08T09:00:00Z', '2027-08-08T10:00:00Z', {
    calendar: calendar.uid,
  });
  const leaf = async (direction: 'left' | 'right', title: string, day: string) => {
    await strip.swipe(direction);
    await expect.poll(() => strip.getTitle()).toBe(title);
    await expect(strip.dots(day)).toHaveCount(1);
  };
  await leaf('left', 'Апрель 2027', '2027-04-11');
  await leaf('left', 'Май 2027', '2027-05-16');
  await leaf('left', 'Июнь 2027', '2027-06-13');
  await leaf('left', 'Июль 2027', '2027-07-11');
  await leaf('left', 'Август 2027', '2027-08-08');
  await leaf('right', 'Июль 2027', '2027-07-11');

  await host.repair();
  // The swipe has to wait until the page itself knows that it is online. Sooner, August might be
  // drawn once more from what was kept.
  await waitFor(page, 'isOnline');
  await strip.swipe('left');
  await expect(strip.dots('2027-08-08')).toHaveCount(2);
});

test('leads back to the chosen day of a list that was scrolled', async ({ page, host }) => {
  const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
  await page.goto('/');
  await strip.day('2027-03-19').click();
  const getOffset = () => agenda.getOffset(agenda.day('19 марта'));
  await expect.poll(getOffset).toBe(0);
  // The list goes first beyond the day and then to before it, so the way back is tried from both
  // sides. The 19th is the chosen day all along, so a tap must count even when it changes no
  // choice.
  for (const distance of [300, -900]) {
    await agenda.scrollBy(distance);
    await expect.poll(getOffset).not.toBe(0);
    await strip.day('2027-03-19').click();
    await expect.poll(getOffset).toBe(0);
  }
});

test('pages through weeks, months and years while the page stays', async ({ page, host }) => {
  const [agenda, strip] = [new AgendaScreen(page), new DateStrip(page, host)];
  await page.goto('/');
  await expect(strip.chosenDay).toHaveText('17');
  await strip.swipe('left');
  await expect(strip.days.first()).toHaveText('22');
  await expect(strip.days.first()).toBeInViewport({ ratio: 1 });

  await strip.toggle();
  await strip.swipe('left');
  await strip.swipe('left');
  await expect.poll(() => strip.getTitle()).toBe('Май 2027');
  // May 2027 begins on a Saturday, so its rows run from 26 April to 6 June, six weeks instead of
  // five. The last day in full view shows that the strip has made room for the sixth.
  await expect(strip.day('2027-06-06')).toBeInViewport({ ratio: 1 });

  await strip.year.click();
  await expect(strip.year).toHaveAttribute('aria-expanded', 'true');
  await host.deliver('BackPressed');
  await expect(strip.year).toHaveAttribute('aria-expanded', 'false');
  const answers = (await host.getMessages('out')).filter(({ name }) => name === 'onBackPressed');
  expect(answers.map(({ args }) => args[0])).toEqual([false]);

  await strip.year.click();
  await page.getByRole('option').filter({ hasText: '2029' }).click();
  await expect.poll(() => strip.getTitle()).toBe('Май 2029');
  await expect(agenda.chosenDay).toHaveText('17 марта');

  await strip.today.click();
  await expect.poll(() => strip.getTitle()).toBe('Март 2027');
  await expect(strip.today).toBeDisabled();
});

test('no swipe is lost on a phone whose frames come late', async ({ page, host }) => {
  const strip = new DateStrip(page, host);
  await host.store({ [STATE_KEY]: 'false_false' });
  await page.goto('/');
  await expect(strip.day('2027-04-04')).toBeInViewport({ ratio: 1 });
  // Collects frames instead of running them. `push` returns the new length, so the handles are -1,
  // -2 and so on, which no real frame has. The returned function stays in the page behind the
  // handle. It puts the real `requestAnimationFrame` back before passing the callbacks on, so that
  // frames they ask for in turn are drawn too.
  const drawLateFrame = await page.evaluateHandle(() => {
    const { requestAnimationFrame } = window;
    const late: FrameRequestCallback[] = [];
    window.requestAnimationFrame = (callback) => -late.push(callback);
    return async () => {
      // By then both slides have ended.
      await new Promise((resolve) => setTimeout(resolve, 1000));
      window.requestAnimationFrame = requestAnimationFrame;
      for (const callback of late) requestAnimationFrame(callback);
    };
  });
  await strip.swipe('left');
  await strip.swipe('left');

  // The third begins on a day that the late frame takes away.
  const { y = 0 } = (await strip.root.boundingBox()) ?? {};
  const touch = await getFinger(page, y + 48);
  await touch('touchStart', 340);
  // The finger is already down when the late frames are drawn. The first two swipes account for
  // April and May, and the third, which ends after the redrawing, for June.
  await drawLateFrame.evaluate((draw) => draw());
  await expect.poll(() => strip.getTitle()).toBe('Май 2027');
  for (const x of [280, 200, 60]) await touch('touchMove', x);
  await touch('touchEnd');
  await expect.poll(() => strip.getTitle()).toBe('Июнь 2027');
});

test('the title hides and shows it, and names the days meanwhile', async ({ page, host }) => {
  const strip = new DateStrip(page, host);
  await host.store({ [STATE_KEY]: 'true_false' });
  // As on a machine that is busy with other tests.
  await page.route('**/host/bridge/answers', async (route) => {
    // Only the answer about the strip's form is delayed, told apart by its first argument.
    // `fallback` leaves the request to handlers registered earlier, which `continue` would pass
    // over.
    if (route.request().postDataJSON().message.args[0] === STATE_KEY) await page.waitForTimeout(2500);
    await route.fallback();
  });
  await page.goto('/');
  await expect.poll(() => strip.getTitle()).toBe('15 — 21 марта');
  await expect(strip.days).toHaveCount(0);
  await strip.tapTitle();
  await expect(strip.days).toHaveCount(35);
  await expect.poll(() => strip.getTitle()).toBe('Март 2027');
});

test.describe('with a silent store', () => {
  test.use({ keepsStoreTimeout: true });

  test('a stored choice that could not be read is not written over', async ({ page, host }) => {
    const strip = new DateStrip(page, host);
    await host.store({ [STATE_KEY]: 'true_false' });
    await page.route('**/host/bridge/answers', (route) =>
      route.request().postDataJSON().message.args[0] === STATE_KEY ? route.abort() : route.fallback(),
    );
    await page.goto('/');
    await expect.poll(() => strip.getTitle()).toBe('Март 2027');
    expect((await host.getStore())[STATE_KEY]).toBe('true_false');
  });
});

test('the arrow keys lead out of the shown week', async ({ page, host }) => {
  const strip = new DateStrip(page, host);
  await page.goto('/');
  await strip.day('2027-03-18').click();
  await expect(strip.chosenDay).toHaveText('18');
  // One row down is a week on: 18 + 7 = 25, outside the shown 15 to 21. The strip has to page
  // along to keep the focused day in sight before Enter chooses it.
  await page.keyboard.press('ArrowDown');
  await expect(strip.day('2027-03-25')).toBeFocused();
  await expect(strip.day('2027-03-25')).toBeInViewport({ ratio: 1 });
  await page.keyboard.press('Enter');
  await expect(new AgendaScreen(page).chosenDay).toHaveText('25 марта');
});

test.describe('on the narrowest phone', () => {
  test.use({ viewport: { width: 320, height: 640 } });

  test('the whole week is in sight', async ({ page, host }) => {
    const strip = new DateStrip(page, host);
    await page.goto('/');
    // Monday and Sunday are the two edges of the week. `ratio: 1` fails as soon as a part of
    // either is cut off.
    for (const day of ['2027-03-15', '2027-03-21']) await expect(strip.day(day)).toBeInViewport({ ratio: 1 });
  });
});

test.describe('on a small phone that lies on its side', () => {
  test.use({ viewport: { width: 568, height: 178 } });

  test('the day has the whole height beside the week and the month', async ({ page, host }) => {
    const [day, strip] = [new DayScreen(page), new DateStrip(page, host)];
    await day.open('2027/3/17');
    // The toggle that ends the first pass brings the month for the second. The scroller must
    // measure 178 both times, the whole height of the viewport, so the strip may take room only at
    // its side.
    for (const days of [7, 35]) {
      await expect(strip.days).toHaveCount(days);
      for (const date of ['2027-03-15', '2027-03-21'])
        await expect(strip.day(date)).toBeInViewport({ ratio: 1 });
      expect((await day.scroller.boundingBox())?.height).toBe(178);
      await strip.toggle();
    }
  });
});
