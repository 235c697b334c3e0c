/*
 * Checks the ready-made events that the agenda offers in a week that is free or nearly so. The
 * tests open the agenda at an address, and what a tapped template fills in is read from the
 * `OpenPopup` message to the host, not from a form on the screen. Features are set before the page
 * is opened, since they choose the heading and the buttons.
 */
import { AgendaScreen } from '../screens/agenda-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

const freeWeek = AgendaScreen.getAddress('2027-01-13T12:00+03:00');
const weekWithHoliday = AgendaScreen.getAddress('2026-06-10T12:00+03:00');

/**
 * Takes the last request, so it tells about the tap just before it, and reads the messages once
 * without waiting. If no popup was asked for, `new URL('undefined')` throws and the test fails
 * here.
 */
async function readPopupParams(host: TestHost): Promise<Record<string, string>> {
  const asked = (await host.getMessages('out')).filter(({ name }) => name === 'OpenPopup').pop();
  return Object.fromEntries(new URL(String(asked?.args[0])).searchParams);
}

test('a free week offers templates, which open the form filled in', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await page.goto(freeWeek);
  await expect(page.getByRole('heading')).toHaveText('Нет событий 11 — 17 января');
  await expect(agenda.template('Добавить')).toHaveCount(6);
  await expect(agenda.template('Напомнить завтра')).toContainText('12:00, завтра');
  await expectAccessible(page);

  await agenda.template('Оплата за квартиру').click();
  const params = await readPopupParams(host);
  // `hiddenFields` is compared as text, so the order of its names counts, while `recurrence` is
  // parsed and may hold more keys. The start is 18:00 at +03:00.
  expect(params).toMatchObject({
    title: 'Заплатить за квартиру',
    from: '2027-01-25T15:00:00.000Z',
    focus: 'dateStart',
    createSource: 'onboarding',
    hiddenFields: '["call","attendees","location"]',
  });
  expect(JSON.parse(params.recurrence ?? '')).toMatchObject({ freq: 'MONTHLY', interval: 1 });
});

for (const [features, heading, button] of [
  [{}, 'Нет событий', 'Создать событие'],
  [{ 'onboarding-variant': 'AgendaA' }, 'Нет планов на', 'Создать встречу'],
  [{ 'onboarding-variant': 'AgendaB' }, 'Нет планов на', 'Сформировать привычку'],
  [{ 'onboarding-variant': 'AgendaC' }, 'Нет планов на', 'Спланировать день'],
  [{ 'disable-event-suggestions': true }, 'ничего не запланировано', 'Создать событие'],
] as const) {
  test(`a free week with ${JSON.stringify(features)}`, async ({ page, host }) => {
    await host.change({ features });
    await page.goto(freeWeek);
    await expect(page.getByText(heading)).toBeVisible();
    await new AgendaScreen(page).template(button).click();
    expect((await readPopupParams(host)).from).toContain('2027-01-13');
  });
}

test('free days are folded, and a week with few events leads to all templates', async ({ page, host }) => {
  const agenda = new AgendaScreen(page);
  await page.goto(weekWithHoliday);
  await expect(agenda.day('8 июня 2026 — 11 июня 2026')).toContainText('Нет событий');
  await agenda.template('Новое событие').click();
  expect(await readPopupParams(host)).not.toHaveProperty('to');
  await page.getByText('Все шаблоны').click();

  const popup = await host.openPopup();
  // The popup keeps the day it was opened from: 10 June 2026 is a Wednesday, so the day after is a
  // Thursday. The hour in the address below is in UTC: `T07` is 10:00 at +03:00.
  await expect(new AgendaScreen(popup).template('Не забыть позвонить')).toContainText('12:00, четверг');
  await new AgendaScreen(popup).template('Дни рождения').click();
  // In the same web view.
  await expect(popup).toHaveURL(/#\/create\?from=2026-06-10T07/);
});

test('templates of an address without a date start from today', async ({ page }) => {
  await page.goto('/#/templateEvents/soon');
  await expect(new AgendaScreen(page).template('Напомнить завтра')).toContainText('12:00, завтра');
});
