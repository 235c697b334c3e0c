/*
 * Drives the catalogue of public calendars and the choice of calendars at a first start, with the
 * host answering the page's requests. Features, faults and the user's tutorial state are set
 * before the page opens where the first load has to see them. A test then acts on the page and
 * checks either an agenda row or what runElsewhere reads back from the server's side. A fault with
 * times: 1 lets the next try through, while one without a count stays until repair(). A held
 * request waits until the function that hold() returned is called, which leaves room to look at
 * the page or leave it.
 */
import { openSynced, switchOnOfflineMode } from '../offline/offline-mode';
import { AgendaScreen } from '../screens/agenda-screen';
import { desk, Phone } from '../screens/phone';
import { Sidebar } from '../screens/sidebar';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';

test.use(desk);

const CATALOG = { 'new-public-calendars-view-touch': true };

/**
 * Call it before the page opens. It turns off the skipping of the tutorial in the app's settings
 * and also puts the stored user back to START_SCREEN. With no features passed the catalogue flags
 * are not set, and the tutorial shows its own tiles.
 */
async function becomeNewUser(host: TestHost, features = {}): Promise<void> {
  await host.change({ features, appConfig: { 'skip-tutorial': false } });
  await host.runElsewhere('mutation { updateUser(update: { tutorial: START_SCREEN }) { tutorial } }');
}

async function readTutorial(host: TestHost): Promise<string> {
  return (await host.runElsewhere<{ user: { tutorial: string } }>('{ user { tutorial } }')).user.tutorial;
}

test('a subscription keeps its ticks over a failed save, and then shows its events', async ({
  page,
  host,
}) => {
  await host.change({ features: CATALOG });
  const phone = new Phone(page);
  const club = phone.calendar.getByRole('checkbox', { name: '«Маяк»' });
  const save = phone.calendar.getByRole('button', { name: 'Сохранить' });
  // The last part of the path names nothing in the catalogue. The screen still opens at «Футбол»,
  // the deepest part that exists, and the test goes on to «Клубы» by hand.
  await phone.open(`/publicCalendars?public-clnd-path=${encodeURIComponent('Спорт|Футбол|Нет такой')}`);
  await expect(phone.toolbar).toContainText('Футбол');

  await phone.calendar.getByRole('button', { name: 'Клубы' }).click();
  await phone.calendar.getByText('«Маяк»').click();
  await host.fail({
    request: 'TutorialUpdate',
    kind: 'graphql-error',
    value: { message: 'refused' },
    times: 1,
  });
  await save.click();
  await expect(phone.calendar.getByText('Что-то пошло не так!')).toBeVisible();
  await expect(club).toBeChecked();

  await phone.pressBack();
  await expect(phone.toolbar).toContainText('Футбол');
  // Nothing is ticked again before this second save, so the match can reach the agenda only if the
  // tick outlived both the refusal and the step back.
  await save.click();
  await expect(new AgendaScreen(phone.calendar).row('«Маяк» — «Причал»')).toBeAttached();
});

test('a subscription that was made without an answer can be taken back', async ({ page, host }) => {
  await host.change({ features: CATALOG });
  const phone = new Phone(page);
  const save = phone.calendar.getByRole('button', { name: 'Сохранить' });
  await phone.open(`/publicCalendars?public-clnd-path=${encodeURIComponent('Спорт|Футбол|Клубы')}`);
  await phone.calendar.getByText('«Маяк»').click();
  // The subscription is made although the page sees a failure. No count is given, so tries that
  // the page makes by itself fail as well, until repair().
  await host.fail({ request: 'TutorialUpdate', kind: 'lost-answer' });
  await save.click();
  await expect(phone.calendar.getByText('Что-то пошло не так!')).toBeVisible();
  await host.repair();

  // The same tap now removes the tick. The save after it has to send a removal, even though the
  // page was never told that the subscription exists.
  await phone.calendar.getByText('«Маяк»').click();
  await save.click();
  // The button goes away when the save is through. Reading the calendars earlier could find the
  // list as it was before the removal.
  await expect(save).toHaveCount(0);
  const { calendars } = await host.runElsewhere<{ calendars: { title: string }[] }>(
    '{ calendars { title } }',
  );
  expect(calendars.map(({ title }) => title)).not.toContain('«Маяк»');
});

test('a save that is refused after its catalogue was left can be tried again', async ({ page, host }) => {
  await host.change({ features: CATALOG });
  const phone = new Phone(page);
  const save = phone.calendar.getByRole('button', { name: 'Сохранить' });
  await phone.open(`/publicCalendars?public-clnd-path=${encodeURIComponent('Спорт|Футбол|Клубы')}`);
  await phone.calendar.getByText('«Маяк»').click();
  await host.fail({
    request: 'TutorialUpdate',
    kind: 'graphql-error',
    value: { message: 'refused' },
    times: 1,
  });
  // The hold works together with the fault above: the save hangs first, and the refusal comes
  // after release(), when the agenda is already open.
  const release = await host.hold('TutorialUpdate');
  await save.click();
  await phone.goTo('/agenda/2027/3/17');
  // This must come before release(), or the refusal could still meet the open catalogue, which is
  // the case of the first test.
  await expect(save).toHaveCount(0);
  release();
  await phone.calendar.getByRole('button', { name: 'Повторить' }).click();
  await expect(new AgendaScreen(phone.calendar).row('«Маяк» — «Причал»')).toBeAttached();
});

test('"back" walks through the catalogue, and asks before it drops the ticks', async ({ page, host }) => {
  await host.change({ features: CATALOG });
  const phone = new Phone(page);
  const getButton = (name: string) => phone.calendar.getByRole('button', { name, exact: true });
  await phone.open('/publicCalendars');
  for (const name of ['Футбол', 'Клубы']) await getButton(name).click();
  await phone.calendar.getByText('«Маяк»').click();
  // Two steps lead from «Клубы» to the top, through «Футбол», and neither asks anything, because
  // the ticks are kept between the levels.
  for (const title of ['Футбол', 'Интересные события']) {
    await phone.pressBack();
    await expect(phone.toolbar).toContainText(title);
  }
  // From the top the next step would leave the catalogue and lose the tick, so a question comes
  // first. Staying does not use the question up: the following press asks again.
  await phone.pressBack();
  await getButton('Остаться').click();
  await expect(getButton('Сохранить')).toBeVisible();
  await phone.pressBack();
  await getButton('Уйти').click();
  await expect(getButton('Сохранить')).toHaveCount(0);
});

test('a catalogue that failed to load is tried again, and opens at its anchor', async ({ page, host }) => {
  await host.change({ features: CATALOG });
  await host.fail({
    request: 'publicCalendars',
    kind: 'graphql-error',
    value: { message: 'refused' },
    times: 1,
  });
  const phone = new Phone(page);
  await phone.open(`/publicCalendars?anchor=${encodeURIComponent('Интересное|Именины')}`);
  await phone.calendar.getByRole('button', { name: 'Попробовать снова' }).click();
  // Being in the viewport is more than being on the page: the anchor from the address has to
  // survive the failed load and still scroll the list after the retry.
  await expect(phone.calendar.getByRole('button', { name: 'Именины' })).toBeInViewport();
});

test('a new user chooses calendars at the first start', async ({ page, host }) => {
  await becomeNewUser(host);
  const phone = new Phone(page);
  const tile = phone.calendar.getByRole('button', { name: 'Ночное небо' });
  await phone.open();
  await expect(phone.calendar.getByRole('button', { name: 'Пропустить' })).toBeVisible();
  await expect(tile.locator('path')).toBeVisible();

  await tile.click();
  // With a tile chosen, going back asks before it leaves, as in the catalogue. Staying must keep
  // the choice, since the tile is not clicked again before the save.
  await phone.pressBack();
  await phone.calendar.getByRole('button', { name: 'Остаться' }).click();
  // Without the hold the answer could come before the check, and the disabled state of the tile
  // would be missed.
  const release = await host.hold('TutorialUpdate');
  await phone.calendar.getByRole('button', { name: 'Сохранить' }).click();
  await expect(tile).toBeDisabled();
  release();
  await expect(new AgendaScreen(phone.calendar).row('Весеннее равноденствие')).toBeAttached();
  expect(await readTutorial(host)).toBe('COMPLETED');
});

test('a tutorial that is over does not come back from the copy on the device', async ({ page, host }) => {
  await becomeNewUser(host);
  await switchOnOfflineMode(host, { 'offline-first': true });
  await host.change({ appConfig: { 'qa-enabled': false, 'skip-tutorial': false } });
  await openSynced(page);
  await page.getByRole('button', { name: 'Пропустить' }).click();
  // Polled, because nothing on the page is awaited after the click that would tell when the server
  // has stored the new state.
  await expect.poll(() => readTutorial(host)).toBe('COMPLETED');

  // The blank page unloads the app, so the next visit starts anew from what the device has stored.
  await page.goto('about:blank');
  // The wait is set up before the visit, since an answer that came earlier would be missed. The
  // agenda is checked after it, when both the copy and the server have had their say.
  const isAsked = page.waitForResponse((answer) => /"UserQuery"/.test(answer.request().postData() ?? ''));
  await page.goto('/');
  await isAsked;
  await expect(new AgendaScreen(page).row('Обед с Олегом')).toBeVisible();
  await expect(page).toHaveURL(/#\/agenda/);
});

test('the catalogue stands in for the tutorial, and can be skipped', async ({ page, host }) => {
  await becomeNewUser(host, { ...CATALOG, 'new-public-calendars-view-touch-in-tutorial': true });
  const phone = new Phone(page);
  await phone.open();
  await expect(phone.toolbar).toContainText('Интересные события');
  await phone.calendar.getByRole('button', { name: 'Пропустить' }).click();
  await expect(new AgendaScreen(phone.calendar).rows.first()).toBeAttached();
  await expect.poll(() => readTutorial(host)).toBe('COMPLETED');
});

test('a tutorial whose list failed to load is tried again', async ({ page, host }) => {
  await becomeNewUser(host);
  await host.fail({ request: 'publicCalendars', kind: 'graphql-error', value: { message: 'refused' } });
  const phone = new Phone(page);
  const retry = phone.calendar.getByRole('button', { name: 'Попробовать снова' });
  await phone.open();
  await expect(retry).toBeVisible();

  // The fault has no count, so the retry would fail too if the repair came after the click.
  await host.repair();
  await retry.click();
  await expect(phone.calendar.getByRole('button', { name: 'Ночное небо' })).toBeVisible();
});

test('a late record of a new user leaves a form alone', async ({ page, host }) => {
  await becomeNewUser(host);
  // The record that says the user is new stays away while the form is opened and filled. When it
  // comes, the tutorial must not take the place of the form.
  const release = await host.hold('UserQuery');
  await page.goto('/');
  await page.getByText('Обед с Олегом').click();
  const title = page.getByRole('textbox', { name: 'Название' });
  await title.fill('Поздний обед');
  const answered = page.waitForResponse(
    (response) => response.request().postData()?.includes('UserQuery') ?? false,
  );
  release();
  // The first await gives the response and the second waits for its whole body, so the field is
  // checked after the late record has arrived.
  await (await answered).finished();
  await title.blur();
  await expect(title).toHaveValue('Поздний обед');
});

test('a calendar that was hidden when it was removed is seen again once it is back', async ({
  page,
  host,
}) => {
  await host.change({ features: CATALOG });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const match = new AgendaScreen(phone.calendar).row('«Маяк» — «Причал»');
  // The same steps subscribe or unsubscribe, depending on the state before. The three calls below
  // add the club, remove it and add it again. The search inside main keeps the tap off the same
  // name elsewhere on the screen.
  const toggleClub = async () => {
    await phone.goTo(`/publicCalendars?public-clnd-path=${encodeURIComponent('Спорт|Футбол|Клубы')}`);
    await phone.calendar.getByRole('main').getByText('«Маяк»').click();
    await phone.calendar.getByRole('button', { name: 'Сохранить' }).click();
  };
  await phone.open();
  await toggleClub();
  await expect(match).toBeAttached();
  await sidebar.open();
  // This hides the calendar but keeps the subscription. The mark must not outlast the removal, or
  // the match would stay hidden after the third toggle.
  await sidebar.calendar('«Маяк»').uncheck();
  await expect(match).toHaveCount(0);
  await phone.pressBack();
  await expect(sidebar.panel).toBeHidden();
  await toggleClub();
  // Waits until the removing save has closed the catalogue. Otherwise the third toggle could
  // navigate away in the middle of it.
  await expect(phone.calendar.getByRole('checkbox', { name: '«Маяк»' })).toHaveCount(0);
  await toggleClub();
  await expect(match).toBeAttached();
});
