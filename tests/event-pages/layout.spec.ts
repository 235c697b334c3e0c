/*
 * Checks where things end up on the event page: the order of blocks in the form, and whether
 * toasts leave the controls in reach. Each test prepares flags and failures on the host before it
 * opens the page. Most verdicts come from trial clicks, in which Playwright waits until a control
 * is visible, at rest and not covered at the point of the click, and then does not press it.
 */
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from './pages-test';
import { changeElsewhere, createElsewhere, openEvent } from './server-events';

test("the link of a special project stands between the letter and the letter's files", async ({
  page,
  host,
}) => {
  const info = { quiz: { title: 'Викторина', link: 'https://quiz.example' } };
  await host.change({ features: { spec_project: true, spec_project_info: JSON.stringify(info) } });
  await page.route('**/calendar/graphql', async (route) => {
    // Other operations pass through untouched. FetchEvent really goes to the server, and its reply
    // is patched with the key `quiz`, which has to match the key in `info` above.
    if (route.request().postDataJSON().operationName !== 'FetchEvent') return route.fallback();
    const json = await (await route.fetch()).json();
    json.data.event.customProps.specProject = 'quiz';
    return route.fulfill({ json });
  });
  await openEvent(page, host, 'Встреча с архитектором Мартой Вольф');
  // One pattern for all three texts proves their order; three separate checks would pass in any
  // order.
  await expect(new EventPageScreen(page).form).toContainText(/Планы дома и встреча.*Викторина.*Фасад/);
});

test('a toast that stays leaves the last row in reach', async ({ page, host }) => {
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' } });
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  // This click is a real one, made while the toast is still up: it gets through once nothing
  // covers the button, and the new row proves that it landed.
  await form.addReminder.click();
  await expect(form.reminderTimes).toHaveCount(1);
});

test('a toast lies above the buttons of the form, not on them', async ({ page, host }) => {
  await host.change({
    features: {
      'foundation-enabled': true,
      'notify-offline-ready': true,
      'notify-stack-auto-hide-delay': 600_000,
    },
  });
  await page.goto('/#/create');
  await page.getByText('Календарь готов к использованию без интернета').waitFor({ timeout: 45_000 });
  await page.getByRole('button', { name: 'Сохранить' }).click({ trial: true });
});

test('two long toasts have room above the buttons of the form', async ({ page, host }) => {
  await host.change({ features: { 'notify-stack-auto-hide-delay': 600_000 } });
  await page.setViewportSize({ width: 320, height: 480 });
  const form = new EventPageScreen(page);
  for (const [index, name] of ['Сбор', 'Поход'].entries()) {
    // Eight repeats of 27 characters make a title of 220 characters for the first name and 221 for
    // the second, after trim() has cut the last space.
    const title = `${name} ${'всех, кто успеет приехать, '.repeat(8)}`.trim();
    await createElsewhere(host, title, '2027-03-17T12:00:00+03:00', '2027-03-17T13:00:00+03:00');
    const { uid, calendar } = await openEvent(page, host, title);
    await expect(form.title).toHaveValue(title);
    // The page has loaded the long title by now, so it deletes an event that has since changed on
    // the server.
    await changeElsewhere(host, { uid, calendar }, { title: name });
    await form.chooseFromMenu('Удалить');
    // It has come to rest then.
    await page.getByRole('alert').nth(index).getByRole('button', { name: 'Закрыть' }).click({ trial: true });
  }
  await form.save.click({ trial: true });
});

test('no toast lies on the choices of a question that fills a small screen', async ({ page, host }) => {
  await host.change({ features: { 'notify-stack-auto-hide-delay': 600_000 } });
  await host.fail({ request: 'DeleteEvent', kind: 'graphql-error', value: { message: 'refused' } });
  await openEvent(page, host, 'Зарядка');
  const form = new EventPageScreen(page);
  await form.chooseFromMenu('Удалить');
  await form.chooseRange('Только это событие', 'Удалить');
  const failure = page.getByRole('alert').filter({ hasText: 'Не смогли удалить событие' });
  await expect(failure).toBeVisible();
  await page.keyboard.press('Control+Alt+KeyL');
  await expect(page.getByRole('status').filter({ hasText: 'Логи сохранены' })).toBeAttached();
  // On a small one it would have waited for the other.
  await page.setViewportSize({ width: 360, height: 380 });

  await form.chooseFromMenu('Удалить');
  // The failure toast is still up here, and each choice must be free of it at the point of a
  // click.
  for (const range of ['Только это событие', 'Это и последующие события', 'Все события']) {
    await form.rangeDialog.getByText(range).click({ trial: true });
  }
  await failure.getByRole('button', { name: 'Закрыть' }).click({ trial: true });
});
