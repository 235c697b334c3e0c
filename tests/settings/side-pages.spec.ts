/*
 * Covers the inbox of invitations and the page that writes a greeting, under faults and under
 * changes made elsewhere while the page is open. Two tests go through Phone and look in
 * phone.calendar; the other two open the page directly and read the inbox with AgendaScreen. The
 * host fails, holds or cancels something, and the page is judged by what it drops and what it
 * keeps.
 */
import { AgendaScreen } from '../screens/agenda-screen';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { awaitLateEffects, getFinger } from '../support/gestures';

test.use(desk);

test('an inbox that failed to load says so, and an answered invitation leaves it', async ({ page, host }) => {
  await host.fail({ request: 'FetchInbox', kind: 'graphql-error', value: { message: 'refused' } });
  const phone = new Phone(page);
  const invitation = phone.calendar.getByRole('listitem').filter({ hasText: 'Показ новой версии' });
  await phone.open('/inbox');
  const failure = phone.calendar.getByRole('alert').filter({ hasText: 'Не удалось загрузить' });
  await expect(failure).toBeVisible();
  // The fault has no limit and would meet the retry too, so it is lifted before the button is
  // pressed.
  await host.repair();
  await failure.getByRole('button').click();

  // Without exact the text would match "Не иду" as well, because the plain search ignores case and
  // takes parts.
  await invitation.getByText('Иду', { exact: true }).click();
  const readInbox = () =>
    host.runElsewhere('{ inbox { events { connection(first: 100) { edges { node { title } } } } } }');
  // The server must have the answer before the inbox is opened again, or the second opening could
  // still list the invitation.
  await expect.poll(async () => JSON.stringify(await readInbox())).not.toContain('Показ новой версии');
  await expect(phone.toolbar).toContainText('Приглашения');

  await phone.open('/inbox');
  await expect(phone.toolbar).toContainText('Приглашения');
  await expect(phone.calendar.getByText('Встреча команды')).toBeVisible();
  await expect(invitation).toHaveCount(0);
});

test('an inbox that stays open loses the invitation that is withdrawn', async ({ page }) => {
  const list = new AgendaScreen(page);
  await page.goto('/#/inbox');
  await expect(list.row('Показ новой версии')).toBeVisible();
  await page.request.post('/host/control/calendar/play/cancel');
  for (const isHidden of [true, false])
    await page.evaluate((value) => window.hostView?.setHidden(value), isHidden);
  await expect(list.row('Показ новой версии')).toHaveCount(0);
  await expect(list.row('Встреча команды')).toBeVisible();
});

test('an invitation that moves under a finger does not get the answer meant for another', async ({
  page,
  host,
}) => {
  const list = new AgendaScreen(page);
  await page.goto('/#/inbox');
  await awaitLateEffects(page);
  const refusal = list.row('Показ новой версии').getByRole('button', { name: 'Не иду' });
  const { x = 0, y = 0 } = (await refusal.boundingBox()) ?? {};
  // The touch is split in two: it starts on the refusal, the list changes under it, and it ends at
  // the same spot, where another row may now lie.
  const finger = await getFinger(page, y + 20);
  await finger('touchStart', x + 20);
  await page.request.post('/host/control/calendar/play/cancel');
  await host.deliver('Poll');
  await expect(list.rows).toHaveText([/Встреча команды/]);
  await finger('touchEnd');
  // A question about the other one would cover it.
  await list.answer('Встреча команды', 'Иду');
  // The whole text is compared and a single pressed button is expected, so a refusal left by the
  // finger would fail here.
  await expect(list.rows.getByRole('button', { pressed: true })).toHaveText('Иду');
});

test('a greeting is written from the wishes, and stays when another length fails', async ({ page, host }) => {
  const phone = new Phone(page);
  const text = phone.calendar.getByRole('textbox', { name: 'Текст поздравления' });
  await phone.open(`/congratulations?congratulationType=birthday&userName=${encodeURIComponent('Анна')}`);

  // The second press on the same wish takes it back, so only health is left, and the greeting
  // begins with just that.
  for (const chip of ['Любви', 'Здоровья', 'Любви'])
    await phone.calendar.getByRole('button', { name: chip }).click();
  await phone.calendar.getByRole('button', { name: 'Сгенерировать' }).click();
  await expect(text).toHaveValue(/^Анна, поздравляю с днём рождения! Желаю крепкого здоровья\./);
  await phone.calendar.getByRole('tab', { name: 'Кратко' }).click();
  await expect(text).toHaveValue(/^Анна, с днём рождения!/);

  const fault = { request: 'Congratulation', times: 1 };
  await host.fail({ ...fault, kind: 'graphql-error', value: { message: 'refused' } });
  await phone.calendar.getByRole('tab', { name: 'От души' }).click();
  await expect(phone.calendar.getByText('Что-то пошло не так')).toBeVisible();
  await expect(text).toHaveValue(/^Анна, с днём рождения!/);

  // An answer that arrives in good order but holds only a blank counts as a failure too: the short
  // text stays.
  await host.fail({ ...fault, kind: 'body', value: '{"data":{"congratulation":" "}}' });
  const release = await host.hold('Congratulation');
  await phone.calendar.getByRole('tab', { name: 'Развёрнуто' }).click();
  await expect(text).toHaveAttribute('aria-busy', 'true');
  await expect(text, 'what is written now would be lost').not.toBeEditable();
  release();
  // The text is the same before and after, so its check would pass too early without this wait.
  await expect(text).toHaveAttribute('aria-busy', 'false');
  await expect(text).toHaveValue(/^Анна, с днём рождения!/);
});
