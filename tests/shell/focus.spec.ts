/*
 * Checks where the keyboard focus lands when the element that had it goes away: a button, a row, a
 * toast, a list or a whole page. The decisive steps use press, which puts the focus on the control
 * before it acts. Some of the code that moves the focus loads late; those parts repeat a whole
 * round in toPass until it works, and such a round has to leave the page fit for the next.
 */
import { openEvent } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { awaitLateEffects } from '../support/gestures';

// A later host.change within a test can still replace these, as the test of the toast does with
// the profile.
test.beforeEach(({ host }) => host.change({ profile: 'full', appConfig: { 'qa-enabled': false } }));

test('a pressed button that goes, or waits for an answer, does not take the focus along', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  await openEvent(page, host, 'Встреча команды');
  // The code that does it comes once the page has nothing else to do.
  await expect(async () => {
    // One reminder is added and the last one removed, so a repeated round starts from the same
    // number.
    await form.addReminder.press('Enter');
    await form.deleteReminder.last().press('Enter');
    await expect(form.addReminder).toBeFocused({ timeout: 500 });
  }).toPass();

  const answer = form.getButton('Иду');
  // Holding the answer keeps the button disabled long enough to be seen. A disabled button cannot
  // be focused, so it has to get the focus back afterwards.
  const release = await host.hold('ReactEvent');
  await answer.press('Enter');
  await expect(answer).toBeDisabled();
  release();
  await expect(answer).toBeFocused();
});

test.describe('in the phone, whose "back" is not the browser\'s', () => {
  test.use(desk);

  test('the way back from an event leads to its row, and so does an answer given there', async ({ page }) => {
    const phone = new Phone(page);
    await phone.open();
    const agenda = new AgendaScreen(phone.calendar);
    const row = agenda.row('Планёрка', '17 марта').getByRole('button');
    // The code that does it comes once the page has nothing else to do.
    await expect(async () => {
      await row.press('Enter');
      // The focus is put into the form first, so that finding it on the row later proves that it
      // was brought back.
      await new EventPageScreen(phone.calendar).title.focus();
      await phone.pressBack();
      await expect(row).toBeFocused({ timeout: 3000 });
    }).toPass();

    await row.press('Enter');
    const form = new EventPageScreen(phone.calendar);
    await form.title.fill('Летучка');
    await form.save.press('Enter');
    await form.chooseRange('Только это событие', 'Изменить');
    await expect(agenda.row('Летучка', '17 марта').getByRole('button')).toBeFocused();

    // Another one now stands in its place.
    const moved = agenda.row('Обед с Олегом').getByRole('button');
    await moved.press('Enter');
    await form.startTime.fill('21:40');
    await form.startTime.press('Tab');
    await form.save.press('Enter');
    // The new time is awaited first, so that the focus is checked on the row where it stands after
    // the move.
    await expect(moved).toContainText('21:40');
    await expect(moved).toBeFocused();

    const invitation = agenda.row('Показ новой версии').getByRole('button');
    // The pattern asks for a button whose whole text is the answer; the focus is then expected on
    // the first button of the row.
    await invitation.filter({ hasText: /^Иду$/ }).press('Enter');
    await expect(invitation.first()).toBeFocused();
  });
});

test('a toast that goes gives the focus back to the page', async ({ page, host }) => {
  await host.change({ profile: 'default' });
  const [agenda, form] = [new AgendaScreen(page), new EventPageScreen(page)];
  await page.goto('/');
  await awaitLateEffects(page);
  const row = agenda.row('Прогулка', '17 марта').getByRole('button');
  await row.press('Enter');
  await form.place.fill('Парк');
  // No limit on the fault: the second save fails as well, and only after repair can the retry from
  // the toast succeed.
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 500 });
  await form.save.press('Enter');
  await form.getButton('Закрыть').press('Enter');
  await expect(form.save).toBeFocused();

  await form.save.press('Enter');
  await form.getButton('Повторить').waitFor();
  await host.repair();
  await form.getButton('Повторить').press('Enter');
  await expect(row).toBeFocused();
});

test('from the planner of rooms the focus comes back to their line', async ({ page }) => {
  const form = new EventPageScreen(page);
  await page.goto('/#/create');
  await form.getButton('Укажите переговорную').press('Enter');
  await form.getButton('Ладога').press('Enter');
  await form.getButton('Готово').press('Enter');
  await expect(page.getByRole('button', { name: /^Ладога, / })).toBeFocused();
});

test('a list or a page that gives way to its result hands the focus on', async ({ page }) => {
  const form = new EventPageScreen(page);
  // Matches only inside main. Focus that fell back to the body would not count.
  const focused = page.locator('main :focus');
  await page.goto('/#/create');
  const services = form.form.getByRole('combobox', { name: /^Создать|сервис/ });
  const remove = form.getButton('Удалить ссылку');
  // The code that does it comes once the page has nothing else to do.
  await expect(async () => {
    // An earlier round may have left a link, which has to go before another can be made.
    if (await remove.isVisible()) await remove.press('Enter');
    await services.press('Enter');
    await services.press('ArrowDown');
    await services.press('Enter');
    await expect(remove).toBeVisible();
    await expect(focused).toBeVisible({ timeout: 500 });
  }).toPass();

  await page.goto('/#/congratulations?congratulationType=birthday');
  await form.getButton('Уйти').click();
  await form.getButton('Сгенерировать').press('Enter');
  await expect(page.getByRole('tab').first()).toBeFocused();
});
