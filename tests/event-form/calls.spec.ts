/*
 * Checks the field for a call link in the event form: typed by hand, made by a provider, or
 * written by a vendor's plug-in in a frame. Flags choose the providers and are set before the form
 * opens. Saved links are read back from the host, while links just made are checked in the form.
 * Faults are used for a provider that refuses and for a lost network.
 */
import type { Page } from '@playwright/test';
import { occasionalFeatures } from '../../host/server/occasional-features';
import { openEvent, readEvents } from '../event-pages/server-events';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { openNewEvent, setFeatures } from './open-new-event';

const getBox = (page: Page) => page.getByRole('textbox', { name: 'Ссылка на звонок' });
/**
 * The name of the menu changes: it is 'Создать' at first, and another after a failed attempt.
 */
const getMenu = (page: Page, name = 'Создать') => page.getByRole('combobox', { name });

test('a text that is no link stops the save and is explained', async ({ page, host }) => {
  const form = await openNewEvent(page);
  await form.title.fill('Созвон');
  await getBox(page).fill('abc');
  await expect(form.save).toBeDisabled();
  const hint = page.getByText('Пожалуйста, укажите корректную ссылку.');
  // The save is blocked at once, but the explanation waits until the field is left. After that it
  // stays, even when the person returns to the field.
  await expect(hint).toBeHidden();
  await form.title.click();
  await expect(hint).toBeVisible();
  await expectAccessible(page);
  await getBox(page).click();
  await expect(hint).toBeVisible();

  // The spaces around the link must be gone in what the server gets.
  await getBox(page).fill(' https://calls.example/room ');
  await form.save.click();
  await expect.poll(() => readEvents(host, 'Созвон')).toMatchObject([{ call: 'https://calls.example/room' }]);
});

test('a link is made after a failure, brings its code, and its provider is remembered', async ({
  page,
  host,
}) => {
  await setFeatures(host, {
    'calls-v3': 'zuntal,tesmar',
    'create-tesmar-calls-link-via-intranet': true,
    'tesmar-calls-auto-update-description-enabled': true,
  });
  await host.fail({
    request: 'CreateCallLink',
    kind: 'graphql-error',
    value: { message: 'no rooms' },
  });
  const form = await openNewEvent(page);
  await form.description.fill('Повестка');
  await form.choose(getMenu(page), 'Tesmar Bralden');
  await expect(page.getByRole('alert')).toHaveText(/Что-то пошло не так/);
  await expectAccessible(page);

  await form.choose(getMenu(page, 'Выбрать сервис звонков'), 'Tesmar Звонки');
  await expect(page.getByRole('link', { name: /\/tesmar\// })).toBeVisible();
  // The details of the call go above the person's own text, with a row of dashes between. Deleting
  // the link must take out exactly this part and leave 'Повестка'.
  await expect(form.description).toHaveValue(/ID звонка: \d{9}\nКод доступа: \d{4}\n-+\nПовестка$/);
  await page.locator('[data-test-stage]').getByRole('button', { name: 'Удалить ссылку' }).click();
  await expect(form.description).toHaveValue('Повестка');

  await page.reload();
  // A plain button stands where the menu was, so one press makes a link by the provider used
  // before the reload.
  await page.getByRole('button', { name: 'Создать', exact: true }).click();
  await expect(page.getByRole('link', { name: /\/tesmar\// })).toBeVisible();
});

for (const provider of ['zuntal', 'tesmar']) {
  test(`without a network, a link by "${provider}" says what is missing`, async ({ page, host }) => {
    await setFeatures(host, { 'calls-v3': provider, 'create-tesmar-calls-link-via-intranet': true });
    await openNewEvent(page);
    // Drops the requests after the form has opened, since the page itself needs the network to
    // load.
    await host.fail({ request: 'services', kind: 'drop' });
    await page.getByRole('button', { name: 'Создать', exact: true }).click();
    await expect(page.getByText('Подключитесь к интернету, чтобы создать ссылку на звонок')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Повторить' })).toBeVisible();
  });
}

test("the vendor's plug-in reads the event and writes its link", async ({ page, host }) => {
  await setFeatures(host, occasionalFeatures.callPlugin.keys);
  const form = await openNewEvent(page);
  await form.title.fill('Совет');
  await form.choose(getMenu(page), 'TrueConf');
  const plugin = page.frameLocator('iframe[title="Встреча в TrueConf"]');
  await expect(plugin.getByText('Совет')).toBeVisible();
  // Within a frame, nobody waits for the dialog around it to stand still.
  const close = page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).last();
  // A trial hover waits until the button of the dialog no longer moves, and does nothing else. The
  // click inside the frame would not wait for that and could miss.
  await close.hover({ trial: true });
  await plugin.getByRole('button', { name: 'Создать конференцию' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  await page.locator('[data-test-stage]').getByRole('button', { name: 'Изменить ссылку' }).click();
  // The other label shows that the plug-in was given the existing link and did not start afresh.
  await expect(plugin.getByRole('button', { name: 'Обновить конференцию' })).toBeVisible();
  // Closing the dialog without an update must keep the link, which the save below then proves.
  await close.click();
  await form.save.click();
  await expect
    .poll(() => readEvents(host, 'Совет'))
    .toMatchObject([{ call: expect.stringContaining('//meet.') }]);
});

test('an event from the mail offers its phone number', async ({ page, host }) => {
  await openEvent(page, host, 'Приём у врача');
  // The address of the link holds the number without the spaces that are shown.
  await expect(page.getByRole('link', { name: '+7 495 000 00 00' })).toHaveAttribute(
    'href',
    'tel:+74950000000',
  );
});
