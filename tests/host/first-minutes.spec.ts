/*
 * Walks through first use against a built server that each test starts for itself, opened at
 * `/host/`. `start` keeps the process in the variable `server`, and the hook after each test ends
 * whatever it holds. A test that starts a second server must end the first one itself, because the
 * variable remembers only the latest.
 */
import { endServer, type ServerProcess, startServer } from '../../host/calendar/testing/server-process';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';

// As a newcomer meets it: a server of its own, and not the zone of the other tests.
const timezoneId = 'America/Los_Angeles';
test.use({ timezoneId });

let server: ServerProcess;

async function start(): Promise<string> {
  const options = {
    args: ['--full'],
    env: { TZ: timezoneId, NODE_OPTIONS: '--import ./tests/support/test-server.mjs' },
  };
  // Within one test `outputPath('data')` is the same directory at every call, so a restart finds
  // the saved events, while another test gets its own.
  server = await startServer('dist/host/main.js', test.info().outputPath('data'), options);
  return server.url;
}

test.afterEach(() => endServer(server));

test('everything is on, nothing interrupts, and a new event outlives a restart', async ({ page }) => {
  const phone = new Phone(page);
  const agenda = new AgendaScreen(phone.calendar);
  test.slow();
  await page.goto(`${await start()}/host/`);
  // The first request sows the sample data.
  await agenda.rows.first().waitFor();

  await phone.toolbar.getByRole('button', { name: 'Новое событие' }).click();
  const form = new EventFormScreen(phone.popup);
  await form.title.fill('Первый день');
  // Registered before the click so the response cannot slip by. Awaiting it below ties the check
  // to the server's answer, since a row on the screen alone does not prove that the event was
  // stored.
  const saved = page.waitForResponse((response) => /"CreateEvent"/.test(response.request().postData() ?? ''));
  await form.save.click();
  await saved;
  await expect(agenda.row('Первый день')).toBeVisible();
  await expect(phone.calendar.getByRole('dialog')).toHaveCount(0);

  // Another port is another origin: what the page shows now can only come from the server.
  await endServer(server);
  await page.goto(`${await start()}/host/`);
  await expect(agenda.row('Первый день')).toBeVisible();
  await phone.chooseInMenu('Настройки');
  await phone.popup.getByRole('button', { name: 'Часовой пояс' }).click();
  // Los Angeles is seven hours behind UTC in summer time; the pattern leaves out the sign before
  // the hours.
  await expect(phone.popup.getByRole('combobox')).toHaveAccessibleDescription(/07:00\) Лос-Анджелес/);
});

test('a window as small as a phone is the phone, and the panel is one tap away', async ({ page }) => {
  await page.goto(`${await start()}/host/`);
  // The box must start at the corner and have the width and height of the viewport, so nothing of
  // the desk is left around it.
  expect(await new Phone(page).glass.boundingBox()).toMatchObject({ x: 0, y: 0, ...page.viewportSize() });

  const settings = page.getByRole('tab', { name: 'Settings' });
  await expect(settings).toBeHidden();
  await page.getByRole('button', { name: 'Panel' }).tap();
  await settings.tap();
  await expect(page.getByLabel('Features')).toHaveValue('full');
  await page.getByRole('button', { name: 'Panel' }).tap();
  await expect(settings).toBeHidden();
});
