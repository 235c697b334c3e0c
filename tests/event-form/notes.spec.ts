/*
 * Playwright tests make, detach and save an event's note through the form, then check the host for
 * the requests sent and what the events hold. Feature flags are set before the form opens, because
 * they decide whether a new note waits for the form's save or reaches a stored event at once.
 * Faults and delays are likewise in place before the click that has to meet them.
 */
import { countRequests, openEvent, readEvents } from '../event-pages/server-events';
import { EventFormScreen } from '../screens/event-form-screen';
import { expect, test } from '../support/calendar-test';
import { openNewEvent, setFeatures } from './open-new-event';

const notes = { 'event-note-enabled': true, 'event-board-enabled': true };
const savesAtOnce = { ...notes, 'save-event-note-on-create': true };

test('a note is made, shared and saved with the event; a failure attaches nothing', async ({
  page,
  host,
}) => {
  await setFeatures(host, { ...notes, 'event-note-from-template': true, 'event-note-with-title': true });
  await host.fail({ request: '*/access', kind: 'status', value: 404 });
  const form = await openNewEvent(page);
  const create = page.getByRole('button', { name: 'Создать заметку' });
  await form.title.fill('Совет');
  await expect(create).toBeHidden();
  await form.description.click();
  await expect(page.getByRole('button', { name: 'Создать доску' })).toBeVisible();
  await create.click();
  await expect(page.getByText('При создании заметки произошла ошибка')).toBeVisible();

  await host.repair();
  await create.click();
  await expect(page.getByRole('button', { name: 'Заметка ко встрече' })).toBeVisible();
  // Counted after both clicks: the failed attempt and the good one together may ask for just one
  // copy.
  const made = (await host.read('request')).filter(({ path }) => path.endsWith('/copy'));
  expect(made).toHaveLength(1);
  await form.save.click();
  await expect.poll(() => readEvents(host, 'Совет')).toMatchObject([{ note: { uid: expect.any(String) } }]);
  const [event] = await readEvents(host, 'Совет');
  await page.goto(`/host/notes/notes/${event?.note?.uid}`);
  // A string has to match the whole text, so the title from the form must be followed directly by
  // the access line, with nothing else around them.
  await expect(page.getByRole('main')).toHaveText('СоветДоступна всем, у кого есть ссылка');
});

test('another attempt after a lost answer makes no second note', async ({ page, host }) => {
  await setFeatures(host, notes);
  const form = await openNewEvent(page, 'title=Совет');
  const create = page.getByRole('button', { name: 'Создать заметку' });
  await form.description.click();
  await host.fail({ request: '*/notes', kind: 'lost-answer' });
  await create.click();
  await expect(page.getByText('При создании заметки произошла ошибка')).toBeVisible();
  await host.repair();
  await create.click();
  await expect(page.getByRole('button', { name: 'Заметка ко встрече' })).toBeVisible();
  const made = (await host.read('request')).filter(({ path }) => path.endsWith('/notes'));
  // A repeat must carry the same variables as the request whose answer was lost. Two different
  // payloads would give 2 and no request at all would give 0, so both fail.
  expect(new Set(made.map(({ variables }) => JSON.stringify(variables))).size).toBe(1);
});

test('a save waits for the note that is being made', async ({ page, host }) => {
  await setFeatures(host, notes);
  let release = () => {};
  // The promise runs its callback at once, so `release` is already the resolving function by the
  // time the test calls it.
  const isReleased = new Promise<void>((resolve) => {
    release = resolve;
  });
  await page.route('**/access', async (route) => {
    await isReleased;
    await route.fallback();
  });
  const form = await openNewEvent(page, 'title=Совет');
  await form.description.click();
  await page.getByRole('button', { name: 'Создать заметку' }).click();
  await expect(form.save).toBeDisabled();
  release();
  // The click waits until the button is enabled, which happens only once the note is finished.
  await form.save.click();
  await expect.poll(() => readEvents(host, 'Совет')).toMatchObject([{ note: { uid: expect.any(String) } }]);
});

test('a stored event gets its new note at once', async ({ page, host }) => {
  await setFeatures(host, savesAtOnce);
  const { title, note } = await openEvent(page, host, 'Разбор договора');
  await page.getByRole('button', { name: 'Открепить заметку' }).click();
  await new EventFormScreen(page).description.focus();
  await page.getByRole('button', { name: 'Создать заметку' }).click();
  await expect(page.getByText('Заметка создана')).toBeVisible();
  // The lookahead rejects the uid that was read before detaching, so getting the old note back
  // does not pass for a new one.
  expect((await readEvents(host, title))[0]?.note?.uid).toMatch(
    new RegExp(`^(?!${note?.uid})[\\da-f-]{36}$`),
  );
  // Nothing is left to save.
  await new EventFormScreen(page).save.click();
  // Awaited before counting, so that an update sent by the save would already be in the count.
  await expect(page).toHaveURL(/#\/agenda/);
  expect(await countRequests(host, 'UpdateEvent')).toBe(0);
});

test('a time of a series does, too, and a save asks which others get it', async ({ page, host }) => {
  await setFeatures(host, savesAtOnce);
  const { title } = await openEvent(page, host, 'Зарядка', 1);
  const form = new EventFormScreen(page);
  await form.description.focus();
  await page.getByRole('button', { name: 'Создать заметку' }).click();
  await expect(page.getByText('Заметка создана')).toBeVisible();
  const readNotes = async () => (await readEvents(host, title)).map(({ note }) => Boolean(note?.uid));
  // The first match at index 1 means that the earlier time of the series got no note.
  expect((await readNotes()).indexOf(true)).toBe(1);
  await form.save.click();
  await expect(page.getByText('Все события')).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Закрыть' }).click();

  await page.getByRole('button', { name: 'Открепить заметку' }).click();
  await form.save.click();
  await page.getByText('Только это событие').click();
  await page.getByRole('button', { name: 'Изменить', exact: true }).click();
  await expect.poll(readNotes).not.toContain(true);
});

test('the promo covers no row, goes when the description is touched, and stays away', async ({
  page,
  host,
}) => {
  const config = { type: 'event-note', enable: true, show_max_count: 3, showTimeout: 0 };
  await setFeatures(host, { ...notes, 'event-note-promo': config, 'promo-timeout': 0 });
  const form = await openNewEvent(page);
  const promo = page.getByText('Создавайте заметки');
  await expect(promo).toBeVisible();
  // A trial click checks that the field can be reached, without clicking it, so it fails if the
  // promo lies on top.
  await page.getByRole('textbox', { name: 'Ссылка на звонок' }).click({ trial: true });
  await form.description.click();
  await expect(promo).toBeHidden();
  // The dismissal must be stored before the reload. The pattern allows backslashes before the
  // quote, as JSON kept inside a JSON string has them.
  await expect.poll(async () => Object.values(await host.getStore()).join()).toMatch(/isVisible\\*":false/);

  await page.reload();
  // An empty page would also count as a hidden promo, so the form has to be there first.
  await form.addReminder.waitFor();
  await expect(promo).toBeHidden();
});
