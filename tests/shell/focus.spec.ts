import { openEvent } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';

test.beforeEach(({ host }) => host.change({ profile: 'full', appConfig: { 'qa-enabled': false } }));

test('a pressed button that goes, or waits for an answer, does not take the focus along', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  await openEvent(page, host, 'Встреча команды');
  // The code that does it comes once the page has nothing else to do.
  await expect(async () => {
    await form.addReminder.press('Enter');
    await form.deleteReminder.last().press('Enter');
    await expect(form.addReminder).toBeFocused({ timeout: 500 });
  }).toPass();

  const answer = form.getButton('Иду');
  const release = await host.hold('ReactEvent');
  await answer.press('Enter');
  await expect(answer).toBeDisabled();
  release();
  await expect(answer).toBeFocused();
});

test('the way back from an event leads to its row, not to the top of the agenda', async ({ page, host }) => {
  await page.goto('/');
  const agenda = new AgendaScreen(page);
  const row = agenda.row('Планёрка', '17 марта').getByRole('button');
  const { title } = new EventPageScreen(page);
  // The code that does it comes once the page has nothing else to do.
  await expect(async () => {
    await row.press('Enter');
    await title.focus();
    await host.deliver('BackPressed');
    await expect(row).toBeFocused({ timeout: 3000 });
  }).toPass();
});

test('from the planner of rooms the focus comes back to their line', async ({ page }) => {
  const form = new EventPageScreen(page);
  await page.goto('/#/create');
  await form.getButton('Укажите переговорную').press('Enter');
  await form.getButton('Ладога').press('Enter');
  await form.getButton('Готово').press('Enter');
  await expect(page.getByRole('button', { name: /^Ладога, / })).toBeFocused();
});
