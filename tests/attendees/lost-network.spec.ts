/*
 * Checks that searching for people and showing their busy time recover when the network returns,
 * without the user repeating anything. Both tests first cause a failure, then remove its cause,
 * and then switch the browser offline and back online. That last step is the signal to try again,
 * so the cause has to be gone before it.
 */
import { openNewEvent } from '../event-form/open-new-event';
import { createElsewhere } from '../event-pages/server-events';
import { planner } from '../rooms/rooms-test';
import { AttendeesRow } from '../screens/attendees-row';
import { PlannerScreen } from '../screens/planner-screen';
import { expect, test } from '../support/calendar-test';
import { ATTENDEE_FEATURES } from './server-attendees';

test.beforeEach(({ host }) => host.change({ features: { ...ATTENDEE_FEATURES, ...planner } }));

test('a search that fails as the network goes finds people once it is back', async ({ page }) => {
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.input.click();
  await expect(people.options.first()).toBeVisible();
  const addressBook = '**/api/v1/ab/**';
  // Aborted requests look to the page like a lost network, while the rest of the application keeps
  // working.
  await page.route(addressBook, (route) => route.abort());
  await people.input.fill('Зимина');
  await expect(people.options).toHaveCount(0);
  await page.unroute(addressBook);
  // Going offline and straight back makes the browser fire its "online" event. The name is not
  // typed again, so the option can only come from a repeated search.
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await expect(people.options.filter({ hasText: 'Дарья Зимина' })).toBeVisible();
});

test('the room planner shows who is busy, also after a failure, and says when it does not know', async ({
  page,
  host,
}) => {
  await createElsewhere(host, 'Отчёт', '2027-03-18T20:00+03:00', '2027-03-18T21:00+03:00');
  const form = await openNewEvent(page, 'from=2027-03-18T20:00&to=2027-03-18T21:00');
  const rooms = new PlannerScreen(page);
  const busy = rooms.panel.getByRole('img', { name: '20:00 — 21:00' });
  const note = rooms.panel.getByText('Занятость участников ещё не загрузилась');
  await rooms.prompt.click();
  await rooms.getChip('Ладога').click();
  await expect(busy).toBeAttached();
  await rooms.done.click();

  await host.fail({ request: 'FreebusyQuery', kind: 'status', value: 500 });
  // Listening starts before the click that sends the request. Without waiting for the failed
  // answer, the checks below could pass before it arrived.
  const answered = page.waitForResponse((answer) => /Freebusy/.test(answer.request().postData() ?? ''));
  await rooms.getChosen('Ладога').click();
  await answered;
  await expect(busy).toBeAttached();
  await expect(note).toHaveCount(0);
  await rooms.done.click();
  // Nothing has been loaded for the new date, so there is no earlier answer to fall back on and
  // the note has to appear.
  await form.startDate.fill('2027-03-19');
  await rooms.getChosen('Ладога').click();
  await expect(note).toBeVisible();

  await host.repair();
  await page.context().setOffline(true);
  await page.context().setOffline(false);
  await expect(note).toHaveCount(0);
});
