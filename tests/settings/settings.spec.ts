/*
 * Drives the settings of the calendar against a host that the test controls. Each test hands its
 * feature flags to the host before it opens the phone, so that the app starts with them. From the
 * menu the settings come up as a pop-up, and their controls are looked for in phone.popup; opened
 * by address they stand in phone.calendar itself. Faults and held answers are set up before the
 * action that sends the request.
 */
import { switchOnOfflineMode } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { desk, Phone } from '../screens/phone';
import { Sidebar } from '../screens/sidebar';
import { expect, test } from '../support/calendar-test';
import { getStatisticNames } from '../support/journal';

test.use(desk);

const SETTINGS = {
  'settings-enabled': true,
  'native-settings-enabled': true,
  'settings-general-settings-timezone-enabled': true,
};

test('another time zone moves the events, and a refused one changes nothing', async ({ page, host }) => {
  await host.change({
    features: {
      ...SETTINGS,
      'use-user-timezone-for-event-dates': true,
      'use-user-timezone-for-current-time': true,
      'use-user-timezone-modal-sugest': true,
    },
  });
  const phone = new Phone(page);
  const event = new AgendaScreen(phone.calendar).row('Показ новой версии');
  const city = phone.popup.getByRole('combobox', { name: 'Часовой пояс' });
  // Called twice: the first choice is refused, the second goes through. The typed text is only the
  // beginning of the name, so the option has to be picked from the list.
  const chooseSamara = async () => {
    await city.click();
    await city.fill('Сама');
    await phone.popup.getByRole('listbox').getByRole('option', { name: 'Самара' }).click();
  };
  await phone.open();
  await expect(event).toContainText('12:30');

  await phone.chooseInMenu('Настройки');
  await phone.popup.getByRole('button', { name: 'Часовой пояс' }).click();
  // One failure only, so the second chooseSamara succeeds without a call to host.repair. It has to
  // be set before the first one sends its request.
  await host.fail({
    request: 'UpdateUserTimezone',
    kind: 'graphql-error',
    value: { message: 'refused' },
    times: 1,
  });
  await chooseSamara();
  await expect(phone.popup.getByText('Не удалось сменить часовой пояс. Попробуйте ещё раз')).toBeVisible();
  // The description names the zone in force. After the refusal it shows the old one, not the city
  // that was just picked.
  await expect(city).toHaveAccessibleDescription('(UTC+03:00) Москва');
  await chooseSamara();
  await expect(city).toHaveAccessibleDescription('(UTC+04:00) Самара');

  // An open list is the first thing that "back" closes. The city stays, although none can be found any more.
  await city.click();
  await city.fill('Атлантида');
  await expect(phone.popup.getByText('По вашему запросу ничего не найдено')).toBeVisible();
  await host.fail({ request: '*Region*', kind: 'drop' });
  await city.fill('Казань');
  await expect(phone.popup.getByText('Не удалось загрузить города')).toBeVisible();
  await phone.pressBack();
  await expect(city).toHaveAttribute('aria-expanded', 'false');
  await expect(city).toHaveAccessibleDescription('(UTC+04:00) Самара');
  // The list is closed by now, so this step leaves the page of the zone for the list of settings,
  // and the next one closes the pop-up.
  await phone.pressBack();
  await expect(phone.toolbar).toContainText('Настройки');
  await phone.pressBack();
  await expect(phone.popups).toHaveCount(0);
  await expect(event).toContainText('14:30');
  // The device's own zone is not offered to somebody who has just chosen another.
  await expect.poll(async () => (await getStatisticNames(host)).includes('tzm-ws-shwd')).toBe(true);
  // A count of zero would hold at once, before the dialog had any time to appear. The poll for the
  // statistic gives it that time and must stay in front.
  await expect(phone.calendar.getByRole('dialog', { name: 'Обновить часовой пояс?' })).toHaveCount(0);
});

test('the settings do not close over a time zone that is still on its way', async ({ page, host }) => {
  await host.change({ features: SETTINGS });
  const phone = new Phone(page);
  await phone.open();
  await phone.chooseInMenu('Настройки');
  await phone.popup.getByRole('button', { name: 'Часовой пояс' }).click();
  // The answer waits until release is called, so both steps back below happen while the change is
  // still pending.
  const release = await host.hold('UpdateUserTimezone');
  const city = phone.popup.getByRole('combobox', { name: 'Часовой пояс' });
  await city.click();
  await city.fill('Сама');
  await phone.popup.getByRole('listbox').getByRole('option', { name: 'Самара' }).click();
  await phone.pressBack();
  await expect(phone.toolbar).toContainText('Настройки');
  // Going back within the pop-up is free; the step that would close it raises a question, and the
  // button pressed next answers that.
  await phone.pressBack();
  await phone.popup.getByRole('button', { name: 'Остаться' }).click();

  release();
  await expect(phone.popup.getByText('Часовой пояс установлен')).toBeVisible();
  await phone.pressBack();
  await expect(phone.popups).toHaveCount(0);
  // Asked of the host in a query of its own, so that the name is what was saved and not what the
  // page shows.
  const { user } = await host.runElsewhere<{ user: { timezone: { name: string } } }>(
    '{ user { timezone { name } } }',
  );
  expect(user.timezone.name).toBe('Europe/Samara');
});

test('a calendar that was chosen in the settings shows its events once these have closed', async ({
  page,
  host,
}) => {
  await host.change({
    features: { ...SETTINGS, 'settings-public-calendars-enabled': true, spec_project: true },
  });
  const phone = new Phone(page);
  await phone.open();
  await phone.chooseInMenu('Настройки');
  for (const name of ['Интересные события', 'Футбол', 'Клубы'])
    await phone.popup.getByRole('button', { name }).click();
  await phone.popup.getByText('«Маяк»').click();
  await phone.popup.getByRole('button', { name: 'Сохранить' }).click();

  await expect(phone.glass.getByText('Изменения сохранены')).toBeVisible();
  await expect(phone.popups).toHaveCount(0);
  await expect(new AgendaScreen(phone.calendar).row('«Маяк» — «Причал»')).toBeAttached();
  // A campaign learns of it although the web view has closed.
  const paths = (await host.read('request')).map(({ path }) => path);
  // Exactly one such request: none at all and a repeated one both fail.
  expect(paths.filter((path) => path.endsWith('/gamification/promo/set'))).toHaveLength(1);
});

test('the offline period is saved, and is there after a restart', async ({ page, host }) => {
  await switchOnOfflineMode(host, {
    ...SETTINGS,
    'settings-general-settings-touch-enabled': true,
    'settings-general-settings-foundation-precache-enabled': true,
  });
  const phone = new Phone(page);
  const months = phone.calendar.getByRole('textbox', { name: 'Будущие события' });
  const save = phone.calendar.getByRole('button', { name: 'Сохранить' });
  await phone.open('/settings?settings=general-settings');

  // Of 13 only the 1 stays in the field. An empty field then blocks saving, and 2 is accepted.
  await months.fill('13');
  await expect(months).toHaveValue('1');
  await months.fill('');
  await expect(save).toBeDisabled();
  await months.fill('2');
  await save.click();
  await expect(phone.calendar.getByText('Изменения сохранены')).toBeVisible();

  await phone.open('/settings?settings=general-settings');
  await expect(months).toHaveValue('2');

  // Without pop-ups "back" leads through the list to the calendar's sidebar, not out of the calendar.
  await phone.pressBack();
  // The list has to be there before the next step back, which would otherwise be pressed while the
  // first is still under way.
  await phone.calendar.getByRole('button', { name: 'Основные' }).waitFor();
  await phone.pressBack();
  await expect(new Sidebar(phone).panel).toBeInViewport();
});

test('offline mode is switched for the calendar behind the settings, too', async ({ page, host }) => {
  await switchOnOfflineMode(host, {
    ...SETTINGS,
    'settings-general-settings-touch-enabled': true,
    'settings-general-settings-foundation-precache-enabled': true,
    'open-in-new-webview-enabled': true,
    'offline-idtor': true,
  });
  const phone = new Phone(page);
  await phone.open();
  await phone.chooseInMenu('Настройки');
  await phone.popup.getByRole('button', { name: 'Основные' }).click();
  const offlineMode = phone.popup.getByRole('switch', { name: 'Оффлайн-режим' });
  // The switch is in the pop-up and the notice in the calendar behind it, so the change has to
  // pass from one to the other. The two texts are also spelled differently, with two "ф" and with
  // one.
  const notice = phone.calendar.getByText('Офлайн режим');
  await offlineMode.press('Space');
  await expect(notice).toBeAttached();
  await offlineMode.press('Space');
  await expect(notice).toHaveCount(0);
});

test('"back" from the settings of the calendar leads to its sidebar, also where others have a pop-up', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...SETTINGS, 'open-in-new-webview-enabled': true } });
  const phone = new Phone(page);
  await phone.open('/settings');
  await phone.calendar.getByRole('button', { name: 'Часовой пояс' }).waitFor();
  await phone.pressBack();
  await expect(new Sidebar(phone).panel).toBeInViewport();
  // One press gives one answer, and it is false where the calendar dealt with the step itself. A
  // second answer would fail the comparison as well.
  const answers = (await host.getMessages('out')).filter(({ name }) => name === 'onBackPressed');
  expect(answers.map(({ args }) => args)).toEqual([[false]]);
});
