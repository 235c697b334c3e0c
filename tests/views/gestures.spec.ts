/*
 * Drags fingers over the week, the day, the date strip and the year, then reads the address and
 * the dates on the screen to see what turned. Distance and pace are what vary: the same 40 pixels
 * turn the strip or leave it, depending on the clock step. The screen objects open a view and find
 * its parts, while the drags themselves use viewport coordinates, so a test measures or scrolls
 * first and touches afterwards.
 */
import { DateStrip } from '../screens/date-strip';
import { DayScreen } from '../screens/day-screen';
import { WeekScreen } from '../screens/week-screen';
import { expect, test } from '../support/calendar-test';
import { drag, getFinger, type Point } from '../support/gestures';

/** A finger that takes its time: a second and a half from one side to the other. */
const dragSlowly = (page: Parameters<typeof drag>[0], from: Point, to: Point) =>
  drag(page, from, to, { steps: 10, stepMs: 150 });

test('after a slow drag the week names the month in sight, and the way back leads there', async ({
  page,
  host,
}) => {
  await host.change({
    features: { 'enabled-touch-view-modes': 'week', 'open-in-new-webview-enabled': false },
  });
  const week = new WeekScreen(page);
  await week.open('2027/3/30');
  // The drag is to end at this column, so it has to be there before the finger moves.
  await week.getColumn('2027-04-01').waitFor();
  await dragSlowly(page, { x: 360, y: 420 }, { x: 112, y: 424 });
  await expect.poll(() => week.readFirstDay()).toBe('2027-04-01');
  await expect(week.scroller).toContainText(/апр/i);

  await week.getCaption('2027-04-02').tap();
  await expect(page).toHaveURL(/#\/create/);
  // The address must have followed the drag: going back leads to 1 April, not to 30 March where
  // the week was opened.
  await page.goBack();
  await expect(page).toHaveURL(/#\/week\/2027\/4\/1/);
  await expect.poll(() => week.readFirstDay()).toBe('2027-04-01');
});

test('a slow swipe turns the day', async ({ page }) => {
  const day = new DayScreen(page);
  await day.open('2027/3/17');
  await dragSlowly(page, { x: 340, y: 500 }, { x: 140, y: 510 });
  await expect(page).toHaveURL(/#\/day\/2027\/3\/18/);
  await expect.poll(() => day.readDay()).toBe('2027-03-18');
});

test('the strip turns by a flick or a long way, not because a slow finger slipped', async ({
  page,
  host,
}) => {
  const strip = new DateStrip(page, host);
  await page.goto('/');
  await expect(strip.chosenDay).toHaveText('17');
  const { y = 0 } = (await strip.chosenDay.boundingBox()) ?? {};
  const dragBy = (distance: number, clockStepMs: number) =>
    drag(page, { x: 320, y: y + 20 }, { x: 320 - distance, y: y + 20 }, { clockStepMs });
  await dragBy(40, 150);
  // Had it begun to slide, the week would have changed by the end of that.
  await expect(strip.root.locator('[data-swipe-next]')).toHaveCount(0);
  await expect(strip.days.first()).toHaveText('15');

  // The same 40 pixels with a clock step of 20 instead of 150 count as a flick, and the week goes
  // from 15 to 22. The 200 pixels after it have a slower step than both and turn the week by their
  // length.
  await dragBy(40, 20);
  await expect(strip.days.first()).toHaveText('22');
  await dragBy(200, 500);
  await expect(strip.days.first()).toHaveText('29');
});

test('a finger that is taken away or joined by another turns nothing, and all goes back to its place', async ({
  page,
  host,
}) => {
  const [day, strip] = [new DayScreen(page), new DateStrip(page, host)];
  await day.open('2027/3/17');
  const { y = 0 } = (await strip.day('2027-03-17').boundingBox()) ?? {};
  // Once on the strip and once on the day below it. Each path covers 200 pixels, a distance that
  // turns either of them in the tests above when the finger is simply lifted.
  for (const height of [y + 20, 500]) {
    await drag(page, { x: 320, y: height }, { x: 120, y: height }, { end: 'cancel' });
    const touch = await getFinger(page, height);
    await touch('touchStart', 320);
    for (const x of [260, 180, 120]) await touch('touchMove', x);
    await touch('touchStart', 120, 380);
    await touch('touchMove', 120);
    await touch('touchEnd');
  }
  await expect(strip.day('2027-03-15')).toBeInViewport({ ratio: 1 });
  await expect(strip.day('2027-03-21')).toBeInViewport({ ratio: 1 });
  await expect(day.column).toHaveCSS('transform', 'none');
  await expect(page).toHaveURL(/#\/day\/2027\/3\/17/);
});

test('a tap on the strip while it still slides opens the day that it comes to show there', async ({
  page,
  host,
}) => {
  const [day, strip] = [new DayScreen(page), new DateStrip(page, host)];
  await day.open('2027/3/17');
  // Measured before the swipe, since the tap aims at a place: where 18 stood, 25 arrives with the
  // next week. A tap on the touchscreen does not wait for an element to stand still, as a
  // locator's tap would.
  const { x = 0, y = 0 } = (await strip.day('2027-03-18').boundingBox()) ?? {};
  await strip.swipe('left');
  await page.touchscreen.tap(x + 20, y + 20);
  await expect(page).toHaveURL(/#\/day\/2027\/3\/25/);
  await expect(strip.chosenDay).toHaveText('25');
  await expect(strip.day('2027-03-22')).toBeInViewport({ ratio: 1 });
});

test('a year goes no further than its end', async ({ page, host }) => {
  await host.change({ profile: 'full' });
  await page.goto('/#/year/2027/3/17');
  await page.getByRole('heading', { name: 'Октябрь' }).evaluate((month) => month.scrollIntoView());
  const swipeUp = () => drag(page, { x: 180, y: 500 }, { x: 180, y: 100 }, { stepMs: 16 });
  // Five swipes of 400 pixels make 2000, counted from October, to run into the end of the year.
  for (let time = 0; time < 5; time++) await swipeUp();
  await expect(page.getByRole('heading', { name: 'Декабрь' })).toBeInViewport();
  await expect(page.getByRole('button', { name: '2027', exact: true })).toBeInViewport({ ratio: 1 });
});
