/*
 * Plans vacations from the year view and moves around in that view by lists, days and the way
 * back. In the planner, dates come from taps or from the address, sums are read from the
 * definitions on the page, and the finished event is read back from the server. The year tests
 * check which month is in sight after a step, since the address alone does not tell how far the
 * page has scrolled.
 */
import { DateStrip } from '../screens/date-strip';
import { EventFormScreen } from '../screens/event-form-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { shiftClock } from '../support/shift-clock.mjs';

test.beforeEach(({ host }) =>
  host.change({
    features: {
      'vacation-calc': true,
      'enabled-view-modes': 'agenda,year',
      'open-in-new-webview-enabled': false,
    },
  }),
);

test.describe('in Los Angeles', () => {
  // It is 13:00 on the same day there. West of Greenwich a date taken as midnight UTC falls on the
  // day before, so 25 March would show as 24 if the zones were mixed up.
  test.use({ now: Date.parse('2026-03-17T20:00Z'), timezoneId: 'America/Los_Angeles' });

  test('a vacation is planned from the year through to its event', async ({ page, host }) => {
    await page.goto('/#/year/2026/3/17');
    await expect(page.locator('[aria-current="date"]')).toBeInViewport();
    await page.getByRole('button', { name: 'Рассчитать отпускные' }).tap();
    // The last day is tapped before the first, and the range still has to come out right: seven
    // days in March and five in April make the 12 pressed buttons.
    await page.getByRole('button', { name: /^5 апреля, \+1365/ }).tap();
    await page.getByRole('button', { name: /^25 марта/ }).tap();
    await expect(page.getByRole('button', { pressed: true })).toHaveCount(12);
    await page.getByRole('button', { name: 'Укажите зарплату' }).tap();

    // The list fixes both the number of sums and their order, and \s also matches the no-break
    // spaces that can stand between thousands. The first sum equals 12 times 1365.
    await expect(page.getByRole('definition')).toHaveText([/16\s380/, /30\s476/, /34\s545/, /^1\s402/]);
    await expectAccessible(page);

    // A soft keyboard erases without naming a key.
    const salary = page.getByRole('textbox', { name: 'Зарплата' });
    await expect(salary).toBeFocused();
    // With 45 000 in the field, position 3 is just behind the space, so erasing has to take the 5
    // and not only the space.
    await salary.evaluate((input: HTMLInputElement) => {
      input.setSelectionRange(3, 3);
      document.execCommand('delete');
    });
    await expect(salary).toHaveValue('4 000 ₽/мес');
    // Typing the 5 back gives 45 000 only if the caret has stayed behind the 4 after the number
    // was formatted anew.
    await page.keyboard.insertText('5');
    await expect(salary).toHaveValue('45 000 ₽/мес');

    // An emptied field is a choice of its own: on coming back it must not fill up with the earlier
    // salary.
    await salary.fill('');
    await page.goBack();
    await page.getByRole('button', { name: 'Укажите зарплату' }).tap();
    await expect(salary).toHaveValue('');

    await page.getByRole('button', { name: 'Запланировать отпуск на 12 дней' }).tap();
    await new EventFormScreen(page).save.tap();
    // Asks for a single day in the middle, which is enough to find an event that spans it.
    const query = '{ events(from: "2026-03-30T00:00:00Z", to: "2026-03-31T00:00:00Z") { title from to } }';
    const readVacation = async () => {
      const { events } = await host.runElsewhere<{ events: { title: string; from: string; to: string }[] }>(
        query,
      );
      return events
        .filter(({ title }) => title.endsWith('Отпуск'))
        .map(({ from, to }) => [from.slice(0, 10), to.slice(0, 10)]);
    };
    // The end is exclusive: the last day off is 5 April, so the event runs to 6 April.
    await expect.poll(readVacation).toEqual([['2026-03-25', '2026-04-06']]);
  });

  test('a link shows its sums before the user is known', async ({ page, host }) => {
    // The answer is held and not released in this test, so the sums have to appear without it.
    await host.hold('UserQuery');
    await page.goto('/#/calcVacation?from=2026-03-25&to=2026-04-05');
    await expect(page.getByRole('definition')).toHaveText([/16\s380/, /30\s476/, /34\s545/, /^1\s402/]);
  });

  test('a link to the root brings its dates along', async ({ page }) => {
    await page.goto('/?action=openVacationCalculation&from=2026-03-25&to=2026-04-05');
    await expect(page.getByRole('definition')).toHaveText([/16\s380/, /30\s476/, /34\s545/, /^1\s402/]);
  });

  test('a link to another year is worked out on that year', async ({ page }) => {
    // The salary in the address is negative. The pattern is tied to the start of the text, so a
    // sum with a minus sign would not pass.
    await page.goto('/#/calcVacation?from=2027-01-01&to=2027-01-10&salary=-5');
    await expect(page.getByRole('definition').first()).toHaveText(/^2\s730/);
  });
});

test('a year is chosen in the list, a day opens, and the way back leads to its month', async ({ page }) => {
  const month = (name: string) => page.getByRole('heading', { name });
  await page.goto('/#/year/2028/2/29');
  await expect(month('Февраль')).toBeInViewport();
  await expect(page.getByRole('button', { name: '2028', exact: true })).toBeInViewport();
  // 29 February does not exist in 2029, so the address falls back to the 28th, while the page
  // itself starts at January.
  await page.getByRole('button', { name: '2029', exact: true }).tap();
  await expect(page).toHaveURL(/#\/year\/2029\/2\/28/);
  await expect(month('Январь')).toBeInViewport();
  await page.getByRole('button', { name: 'Март 2027' }).tap();
  await expect(month('Март')).toBeInViewport();
  await expect(page.getByRole('button', { name: '20 марта, выходной' })).toBeVisible();
  await page.getByRole('button', { name: '19 марта', exact: true }).tap();
  await expect(page).toHaveURL(/#\/day\/2027\/3\/19/);

  await page.goBack();
  const november = page.getByRole('button', { name: '15 ноября', exact: true });
  // The tap scrolls to November by itself. Once the day covers the year, going back has to bring
  // that month into view without any scrolling by the test.
  await november.tap();
  await expect(november).toBeHidden();
  await page.goBack();
  await expect(november).toBeInViewport();
});

test.describe('on New Year’s Eve', () => {
  test.use({ now: Date.parse('2027-12-31T20:00+03:00') });

  test('December stays under the eyes at midnight', async ({ page }) => {
    await page.goto('/#/year/2027/12/31');
    const lastDay = page.getByRole('button', { name: /^31 декабря/ });
    await expect(lastDay).toBeInViewport();
    // Two seconds before midnight, so that the page lives through the change of the year while it
    // is open.
    const shiftMs = Date.parse('2027-12-31T23:59:58+03:00') - Date.now();
    // In one go: the screens set their timers anew when they look at the clock.
    await page.evaluate(`(${shiftClock})(${shiftMs}); document.dispatchEvent(new Event('visibilitychange'))`);
    // Somebody has the phone in their hands.
    await page.touchscreen.tap(5, 300);
    // This button shows that the page has taken in the new year; before that, December in sight
    // would prove nothing.
    await expect(page.getByRole('button', { name: 'Январь 2028' })).toBeVisible();
    await expect(lastDay).toBeInViewport();
  });
});

test('the list of years stays folded, on coming back and after a restart', async ({ page, host }) => {
  const years = page.getByRole('navigation', { name: 'Годы' });
  const day = page.getByRole('button', { name: '19 марта', exact: true });
  await page.goto('/#/year/2027/3/17');
  await expect(years).toBeVisible();
  await new DateStrip(page, host).tapTitle();
  await expect(years).toBeHidden();

  await day.tap();
  // The year has to be left for the day first, or going back would have nothing to restore.
  await expect(day).toBeHidden();
  for (const comeBack of [() => page.goBack(), () => page.reload()]) {
    await comeBack();
    // The day shows that the year is drawn again; on a blank page the list of years would be
    // hidden anyway.
    await expect(day).toBeVisible();
    await expect(years).toBeHidden();
  }
});
