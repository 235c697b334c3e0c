/*
 * Holds the build report to its word: the files it counts must be enough to draw the agenda and
 * the form of a new event. The report comes from `dist`, so a build has to precede these tests.
 * Script and style requests outside the counted lists are left pending.
 */
import { readFileSync } from 'node:fs';
import { expect, test } from '../support/calendar-test';

test('the agenda shows its events with no other files than those that the size limit counts', async ({
  page,
}) => {
  const counted: string[] = JSON.parse(readFileSync('dist/build-report.json', 'utf8')).firstViewFiles;
  // The others never arrive, and never fail either.
  await page.route(/\/bundles\/.*\.(js|css)$/, async (route) => {
    if (counted.some((file) => route.request().url().endsWith(file))) await route.continue();
  });
  // `commit` returns as soon as the document starts to arrive; the `load` event might wait for a
  // held file without end.
  await page.goto('/', { waitUntil: 'commit' });
  await expect(page.getByText('Обед с Олегом').first()).toBeVisible();
});

test('the form of a new event shows all its rows with no other files than those counted for it', async ({
  page,
}) => {
  const { firstViewFiles, formFiles } = JSON.parse(readFileSync('dist/build-report.json', 'utf8'));
  // The form is opened directly by its address, so it needs the first view's files as well as its
  // own.
  const counted: string[] = [...firstViewFiles, ...formFiles];
  await page.route(/\/bundles\/.*\.(js|css)$/, async (route) => {
    if (counted.some((file) => route.request().url().endsWith(file))) await route.continue();
  });
  await page.goto('/#/create', { waitUntil: 'commit' });
  for (const text of [
    'Придумайте название',
    'Выберите участников',
    'Укажите место',
    'Ссылка на звонок',
    'Добавьте описание',
  ]) {
    await expect(page.getByPlaceholder(text)).toBeVisible();
  }
  for (const text of ['Начало', 'Не повторять', 'Мой календарь', 'Добавить напоминание']) {
    await expect(page.getByText(text).first()).toBeVisible();
  }
  await expect(page.getByRole('button', { name: 'Сохранить' })).toBeEnabled();
});
