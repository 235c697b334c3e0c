import { ACCOUNT_ZONE_FEATURES } from '../event-form/open-new-event';
import { findEvent } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { DayScreen } from '../screens/day-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { WeekScreen } from '../screens/week-screen';
import { expect, test } from '../support/calendar-test';

// The zone is the test's own to change: a zone given here could not be.
test.use({ timezoneId: '' });

test('on a phone that has flown west, all views keep their days', async ({ page, host }) => {
  const session = await page.context().newCDPSession(page);
  /** The phone sleeps on the way. */
  async function flyTo(timezoneId: string): Promise<void> {
    await page.evaluate(() => window.hostView?.setHidden(true));
    await session.send('Emulation.setTimezoneOverride', { timezoneId });
    await page.evaluate(() => window.hostView?.setHidden(false));
  }
  const [agenda, day, week] = [new AgendaScreen(page), new DayScreen(page), new WeekScreen(page)];
  await host.change({
    features: { 'enabled-touch-view-modes': 'week', 'open-in-new-webview-enabled': false },
  });
  await session.send('Emulation.setTimezoneOverride', { timezoneId: 'Europe/Moscow' });

  await page.goto(AgendaScreen.getAddress('2027-03-22T00:00+03:00'));
  await expect(agenda.chosenDay).toHaveText(/^22 марта/);
  await flyTo('America/Los_Angeles');
  await expect(agenda.day('22 марта')).toBeVisible();
  await expect(agenda.chosenDay).toHaveText(/^22 марта/);

  await flyTo('Europe/Moscow');
  await day.open('2027/12/30');
  await flyTo('America/Los_Angeles');
  await expect.poll(() => day.readDay()).toBe('2027-12-30');
  await day.swipeToNextDay();
  await expect.poll(() => day.readDay()).toBe('2027-12-31');

  await flyTo('Europe/Moscow');
  // The Sunday on which America changes its clocks.
  await week.open('2027/3/14');
  await flyTo('America/Los_Angeles');
  await expect(week.getCaption('2027-03-14')).toHaveText(/ВС\s*14/i);
  await week.getCaption('2027-03-14').tap();
  expect(await new EventFormScreen(page).readRange()).toBe('2027-03-14 – 2027-03-14');
});

test('an account in a zone that the phone does not know goes by the phone', async ({ page, host }) => {
  await host.change({ features: ACCOUNT_ZONE_FEATURES });
  await page.route('**/calendar/graphql', async (route) => {
    const response = await route.fetch();
    const body = (await response.text()).replaceAll('Europe/Moscow', 'Europe/Renamed');
    await route.fulfill({ response, body });
  });
  await page.goto('/');
  await expect(page.getByRole('button', { name: /Обед с Олегом/ })).toBeVisible();
  await page.goto('/#/create?from=2027-03-17T15:00&to=2027-03-17T16:00');
  const form = new EventPageScreen(page);
  await form.title.fill('В новом поясе');
  await form.save.click();
  await expect(async () => {
    const { from } = await findEvent(host, 'В новом поясе');
    expect(new Date(from).getHours()).toBe(15);
  }).toPass();
});
