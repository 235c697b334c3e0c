/*
 * Follows a calendar through its whole life in the sidebar and the settings form: creating,
 * sharing, recolouring, importing, publishing and deleting it. Much of it concerns saves that are
 * refused, slow, partly done or done without an answer, and what the form and sidebar show
 * meanwhile. A typical test sets a failure or a hold on a named request, submits, leaves the form,
 * releases the answer, and then compares the page with what runElsewhere reads from the server.
 * Holds must be set before the submit and released after the state in between was checked.
 */
import { colleagues } from '../../host/calendar/seed/people';
import { readEvents } from '../event-pages/server-events';
import { openOfflineFirst } from '../offline/offline-mode';
import { CalendarFormScreen } from '../screens/calendar-form-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { Sidebar } from '../screens/sidebar';
import { expect, test } from '../support/calendar-test';
import { getStatisticNames } from '../support/journal';

test.use(desk);

const SAMPLES = 'https://calendars.korvalo.example';
/**
 * A single refusal, after which the retry reaches the server. The name of the request is added
 * where it is spread, and a "value" written after the spread replaces this one.
 */
const REFUSAL = { kind: 'graphql-error', value: { message: 'refused' }, times: 1 };

test('a calendar is created, shared with a colleague, recoloured and deleted', async ({ page, host }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  const { email } = colleagues.olga;
  // With "onlyAccepted: false" the list also has calendars that the person was offered and has not
  // accepted, which is how an invited colleague is seen here. It gives undefined if there is no
  // such calendar.
  const read = async (person?: string) => {
    const query = '{ calendars(onlyAccepted: false) { title color access } }';
    const { calendars } = await host.runElsewhere<{ calendars: { title: string }[] }>(query, {}, person);
    return calendars.find(({ title }) => title === 'Походы');
  };
  await phone.open();
  await sidebar.open();

  await sidebar.button('Добавить календарь: Личные').click();
  // A title of 256 letters is too long to be submitted.
  await form.title.fill('П'.repeat(256));
  // The picker of people has a button with the same name, so the last one is taken.
  await expect(phone.calendar.getByRole('button', { name: 'Добавить', exact: true }).last()).toBeDisabled();
  await form.title.fill('Походы');
  await form.invite('Только просмотр', email.toUpperCase());
  // The retry must send everything that was in the form, so the colleague's access is checked
  // after it and not just the title.
  await host.fail({ request: 'CreateCalendar', ...REFUSAL });
  await form.submit('Добавить');
  await expect(phone.calendar.getByText('Не смогли сохранить календарь')).toBeVisible();
  await phone.calendar.getByRole('button', { name: 'Повторить' }).click();
  await expect(sidebar.calendar('Походы')).toBeVisible();
  // Invited in capitals, she is found under her ordinary address.
  expect(await read(email)).toMatchObject({ access: 'READ' });

  await sidebar.button('Настроить календарь «Походы»').click();
  await form.color(6).check();
  // Inviting her again under the other heading has to raise her access from READ to WRITE.
  await form.invite('Доступ к редактированию', email);
  await form.submit('Сохранить');
  await expect(sidebar.panel).toBeVisible();
  expect(await read()).toMatchObject({ color: '#FE9898' });
  expect(await read(email)).toMatchObject({ access: 'WRITE' });

  await sidebar.button('Настроить календарь «Походы»').click();
  await expect(form.color(3)).toBeChecked();
  await form.delete();
  await expect(sidebar.calendar('Работа')).toBeVisible();
  await expect(sidebar.calendar('Походы')).toHaveCount(0);
  // Deleting takes the calendar away from the colleague too, not just from the owner's sidebar.
  expect(await read(email)).toBeUndefined();
});

test('a colour of another palette marks no swatch, and each of them can be taken', async ({ page, host }) => {
  const phone = new Phone(page);
  const form = new CalendarFormScreen(phone.calendar);
  await phone.open('/calendar/edit/TEAM');
  await expect(form.color(1)).toBeVisible();
  // The present colour is not among the swatches, so none may look chosen. The first is then
  // taken, to show that a choice can still be made from there.
  await expect(phone.calendar.getByRole('radio', { checked: true })).toHaveCount(0);
  await form.color(1).check();
  await form.submit('Сохранить');
  await expect(new Sidebar(phone).panel).toBeVisible();
  expect(await host.runElsewhere('{ calendar(uid: "TEAM") { color } }')).toEqual({
    calendar: { color: '#FFEF9D' },
  });
});

test('access given by a partly refused save is taken away again', async ({ page, host }) => {
  const phone = new Phone(page);
  const form = new CalendarFormScreen(phone.calendar);
  const { email } = colleagues.denis;
  // The answer is turned into one string, so the checks below search for a title in its text.
  const readTitles = async () =>
    JSON.stringify(await host.runElsewhere('{ calendars(onlyAccepted: false) { title } }', {}, email));
  await phone.open('/calendar/edit/WORK');

  await form.invite('Только просмотр', email);
  // Nobody has this address, so the save is done in part: Denis gets access, the other cannot be
  // asked, and the form stays open.
  await form.invite('Только просмотр', 'nobody@korvalo.example');
  await form.submit('Сохранить');
  await expect(phone.calendar.getByText('пока не пользуется')).toBeVisible();
  expect(await readTitles()).toContain('Работа');

  // Denis was not in the calendar when the form was opened. Had the form compared with that first
  // state alone, his removal would look like no change and he would keep the access.
  await form.dismiss('Только просмотр', email);
  await form.dismiss('Только просмотр', 'nobody@korvalo.example');
  await form.submit('Сохранить');
  await expect(new Sidebar(phone).panel).toBeVisible();
  expect(await readTitles()).not.toContain('Работа');
});

test('after a partly refused save only whoever could not be asked is still to be lost', async ({ page }) => {
  const phone = new Phone(page);
  const form = new CalendarFormScreen(phone.calendar);
  const leaving = phone.calendar.getByText('Изменения на этой странице пропадут');
  await phone.open('/calendar/edit/WORK');
  await form.title.fill('Служба');
  await form.invite('Только просмотр', 'nobody@korvalo.example');
  await form.submit('Сохранить');
  await expect(phone.calendar.getByText('пока не пользуется')).toBeVisible();

  // The new title has already been saved. What is still unsaved is the person who could not be
  // asked, and that is enough for the warning.
  await phone.pressBack();
  await expect(leaving).toBeVisible();
  await phone.calendar.getByRole('button', { name: 'Остаться' }).click();
  await expect(leaving).toHaveCount(0);
  // With that person taken out nothing is left to lose, so "back" leaves without a question, and
  // the sidebar has the saved title.
  await form.dismiss('Только просмотр', 'nobody@korvalo.example');
  await phone.pressBack();
  await expect(new Sidebar(phone).calendar('Служба')).toBeVisible();
});

test('whoever is typed when somebody else is removed gets access, and a slip is told before the save', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const form = new CalendarFormScreen(phone.calendar);
  const { denis, olga } = colleagues;
  await phone.open('/calendar/edit/WORK');
  await form.invite('Только просмотр', denis.email);
  const picker = phone.calendar.getByRole('group', { name: 'Только просмотр' });
  await picker.getByRole('button', { name: 'Добавить' }).click();
  // Olga's address is typed but not confirmed. Removing Denis takes the focus elsewhere, and she
  // must be kept as invited all the same.
  await picker.getByRole('combobox').fill(olga.email);
  await form.dismiss('Только просмотр', denis.email);
  // The comma in place of a dot is the slip. It has to be reported while the user is still in the
  // form, with saving blocked.
  await form.invite('Только просмотр', 'ivan@far,example');
  await expect(picker.getByRole('listitem')).toHaveCount(2);
  await expect(phone.calendar.getByRole('alert')).toHaveText('Неверный формат почты');
  await expect(phone.calendar.getByRole('button', { name: 'Сохранить' })).toBeDisabled();
  // The faulty address is still in the field, so emptying it is enough to allow the save.
  await picker.getByRole('combobox').fill('');
  await form.submit('Сохранить');
  await expect(new Sidebar(phone).panel).toBeVisible();

  const read = (person: string) =>
    host.runElsewhere('{ calendars(onlyAccepted: false) { title } }', {}, person).then(JSON.stringify);
  expect(await read(olga.email)).toContain('Работа');
  expect(await read(denis.email)).not.toContain('Работа');
});

test('what was changed after a save without an answer is saved by the next one, in the same calendar', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  const { email } = colleagues.denis;
  const readTitles = async (person?: string) => {
    const query = '{ calendars(onlyAccepted: false) { title } }';
    const { calendars } = await host.runElsewhere<{ calendars: { title: string }[] }>(query, {}, person);
    return calendars.map(({ title }) => title);
  };
  // The server carries the request out, but the page never hears of it. The repair comes after the
  // message is seen, so that the failure covers this submit and not the next.
  const loseAnswer = async (request: string, button: string, failure: string) => {
    await host.fail({ request, kind: 'lost-answer' });
    await form.submit(button);
    await expect(phone.calendar.getByText(failure)).toBeVisible();
    await host.repair();
  };

  await phone.open('/calendar/create');
  await form.title.fill('Походы');
  await form.invite('Только просмотр', email);
  await loseAnswer('CreateCalendar', 'Добавить', 'Подключитесь к интернету, чтобы создать календарь');
  // The form now differs from what the server has already stored under the first title, and the
  // second submit has to bring that same calendar up to date.
  await form.title.fill('Сплавы');
  await form.dismiss('Только просмотр', email);
  await form.submit('Добавить');
  await expect(sidebar.calendar('Сплавы')).toBeVisible();
  // A second calendar would have left the first title in the list. Its absence proves that the one
  // already created was renamed.
  expect(await readTitles()).not.toContain('Походы');

  await sidebar.button('Настроить календарь «Работа»').click();
  await form.invite('Только просмотр', email);
  await loseAnswer(
    'UpdateCalendarAttendees',
    'Сохранить',
    'Подключитесь к интернету, чтобы сохранить календарь',
  );
  // The colleague has access although the page was told nothing, so the following removal has
  // something real to undo.
  expect(await readTitles(email)).toContain('Работа');
  await form.dismiss('Только просмотр', email);
  await form.submit('Сохранить');
  await expect(sidebar.panel).toBeVisible();
  // The full list is compared: Denis is left with his own calendars, and has neither the new one
  // nor the one shared for a moment.
  expect(await readTitles(email)).toEqual(['Мой календарь', 'Отпуска']);
});

test('another attempt at a save asks nobody twice, and tells who cannot be asked', async ({ page, host }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  const { email } = colleagues.denis;
  const failure = phone.calendar.getByText('Не смогли сохранить календарь');
  /** The work is done all the same. */
  const misreport = (request: string) =>
    host.fail({ request, kind: 'graphql-error', value: { message: 'internal', partial: true }, times: 1 });

  await phone.open('/calendar/create');
  await form.title.fill('Походы');
  await misreport('CreateCalendar');
  await form.submit('Добавить');
  await expect(failure).toBeVisible();
  // The calendar exists by now, so the second submit has to add the person without creating it
  // again, and then report that this address cannot be asked.
  await form.invite('Только просмотр', 'nobody@korvalo.example');
  await form.submit('Добавить');
  await expect(phone.calendar.getByText('Nobody@korvalo.example пока не пользуется')).toBeVisible();
  await expect(sidebar.calendar('Походы')).toBeVisible();
  await expect(failure).toBeHidden();

  await sidebar.button('Настроить календарь «Работа»').click();
  await form.invite('Только просмотр', email);
  await misreport('UpdateCalendarAttendees');
  // Held so that the form can be left before the answer comes. The failure then has to be shown
  // outside the form, with a retry that works from there.
  const release = await host.hold('UpdateCalendarAttendees');
  await form.submit('Сохранить');
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
  release();
  await expect(failure).toBeVisible();
  // Denis accepts between the two attempts. If the retry asked him again, his answer would be at
  // risk, and the status below is there to notice it.
  await host.runElsewhere(
    'mutation { reactCalendar(input: { uid: "WORK", status: ACCEPT }) { uid } }',
    {},
    email,
  );
  await phone.calendar.getByRole('button', { name: 'Повторить' }).click();
  // The success entry in the statistics marks the end of the retried save. Reading the status
  // earlier could see the state from before it.
  await expect.poll(() => getStatisticNames(host)).toContain('edit_calendar_personal_success');
  expect(await host.runElsewhere('{ calendar(uid: "WORK") { status } }', {}, email)).toEqual({
    calendar: { status: 'ACCEPTED' },
  });
});

test('settings opened again show what another device has changed since', async ({ page, host }) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  await phone.open('/calendar/edit/WORK');
  const access = phone.calendar.getByText('Доступ к редактированию');
  await expect(access).toBeVisible();
  await phone.pressBack();
  // The form must be gone before the change is made elsewhere, so that the next opening is a new
  // one and has to fetch the description.
  await expect(access).toHaveCount(0);
  await host.runElsewhere(
    'mutation { updateCalendar(uid: "WORK", calendar: { description: "С девяти до шести" }) { uid } }',
  );
  await sidebar.button('Настроить календарь «Работа»').click();
  await expect(phone.calendar.getByText('С девяти до шести')).toBeVisible();
});

test('settings whose save has failed open as they were left, and the next save has all of them', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  await phone.open();
  await sidebar.open();
  await sidebar.button('Настроить календарь «Работа»').click();
  await form.title.fill('Служба');
  await form.color(6).check();
  await host.fail({ request: 'UpdateCalendar', ...REFUSAL });
  // The refusal is both set and held: the user is back in the sidebar when it arrives.
  const release = await host.hold('UpdateCalendar');
  await form.submit('Сохранить');
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
  release();
  const retry = phone.calendar.getByRole('button', { name: 'Повторить' });
  await expect(retry).toBeVisible();

  await sidebar.button('Настроить календарь «Работа»').click();
  await expect(form.title).toHaveValue('Служба');
  // Only the title is changed this time. The colour was chosen before the failed save and never
  // reached the server, so the final comparison shows whether the second save carried it along.
  await form.title.fill('Контора');
  await form.submit('Сохранить');
  await expect(sidebar.calendar('Контора')).toBeVisible();
  // The newer save makes the old offer pointless. If it stayed, pressing it would send the earlier
  // title again.
  await expect(retry).toHaveCount(0);
  await expect
    .poll(() => host.runElsewhere('{ calendar(uid: "WORK") { title color } }'))
    .toEqual({ calendar: { title: 'Контора', color: '#FE9898' } });
});

test('a name that the server refuses late, when offline mode has answered, is offered once and sent again', async ({
  page,
  host,
}) => {
  const phone = await openOfflineFirst(page, host);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  await sidebar.open();
  await sidebar.button('Настроить календарь «Работа»').click();
  await form.title.fill('Служба');
  const value = { message: 'no', type: 'forbidden' };
  // The spread supplies the kind and the single time, while the value is replaced by a refusal of
  // type "forbidden".
  await host.fail({ request: 'UpdateCalendar', ...REFUSAL, value });
  const release = await host.hold('UpdateCalendar');
  await form.submit('Сохранить');
  // The answer is still held here, so the new name in the sidebar comes from the device and not
  // from the server.
  await expect(sidebar.calendar('Служба')).toBeVisible();
  release();
  const retry = phone.calendar.getByRole('button', { name: 'Повторить' });
  await expect(retry).toBeVisible();
  // After the refusal the old name has to return and the new one to disappear, until the retry
  // sends it again.
  await expect(sidebar.calendar('Работа')).toBeVisible();
  await expect(phone.calendar.getByText('Служба')).toHaveCount(0);
  await retry.click();
  await expect(sidebar.calendar('Служба')).toBeVisible();
  await expect
    .poll(() => host.runElsewhere('{ calendar(uid: "WORK") { title } }'))
    .toEqual({ calendar: { title: 'Служба' } });
});

test('settings that were opened before their last save is refused save all that they show', async ({
  page,
  host,
}) => {
  const phone = await openOfflineFirst(page, host);
  const form = new CalendarFormScreen(phone.calendar);
  await phone.goTo('/calendar/edit/WORK');
  await form.title.fill('Служба');
  await host.fail({ request: 'UpdateCalendar', ...REFUSAL, value: { message: 'no', type: 'forbidden' } });
  // The hold keeps the first save undecided while the form is opened for the second time.
  const release = await host.hold('UpdateCalendar');
  await form.submit('Сохранить');
  await expect(form.title).toHaveCount(0);

  await phone.goTo('/calendar/edit/WORK');
  // The reopened form shows the new title although the server has not agreed to it yet. The
  // refusal then comes while this form is open.
  await expect(form.title).toHaveValue('Служба');
  release();
  await phone.calendar.getByRole('alert').getByRole('button', { name: 'Закрыть' }).click();
  // Nothing but the colour is touched after the refusal. A save of just this change would leave
  // the old title on the server, against what the form shows.
  await form.color(6).check();
  await form.submit('Сохранить');
  await expect
    .poll(() => host.runElsewhere('{ calendar(uid: "WORK") { title color } }'))
    .toEqual({ calendar: { title: 'Служба', color: '#FE9898' } });
});

test('of two saves of one calendar the later one counts, however slow the first is', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  const titles: string[] = [];
  // Requests of other kinds are let through and not recorded. For UpdateCalendar, push returns the
  // new length, so the first title gives 1 and is held, and the second gives 2 and passes.
  const release = await host.holdRequests('**/calendar/graphql', (request) => {
    const { operationName, variables } = request.postDataJSON();
    return operationName === 'UpdateCalendar' && titles.push(variables.calendar.title) === 1;
  });
  await phone.open();
  await sidebar.open();
  await sidebar.button('Настроить календарь «Работа»').click();
  await form.title.fill('Служба');
  await form.submit('Сохранить');
  // The first save must be on its way before the form is left, or there would be nothing for the
  // second to overtake.
  await expect.poll(() => titles).toEqual(['Служба']);
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
  await sidebar.button('Настроить календарь «Работа»').click();
  await form.title.fill('Контора');
  await form.submit('Сохранить');
  // The disabled field shows that the second save has begun while the first is still without an
  // answer.
  await expect(form.title).toBeDisabled();
  release();
  await expect(sidebar.calendar('Контора')).toBeVisible();
  // Each title was sent once, the later one last, so the slow first save cannot overwrite it.
  expect(titles).toEqual(['Служба', 'Контора']);
});

test('the form of a new calendar shows that it waits for the user', async ({ page, host }) => {
  // Set before the page is opened, because the user is asked for while it loads.
  const release = await host.hold('UserQuery');
  await page.goto('/#/calendar/create');
  await expect(page.locator('main [aria-busy=true]')).toBeVisible();
  release();
  await expect(page.getByRole('textbox').first()).toBeVisible();
});

test('a calendar that could not be deleted comes back with its events, and goes after a slow deletion', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  await phone.open();
  await sidebar.open();
  await sidebar.button('Настроить календарь «Работа»').click();

  // The calendar may vanish from the page while it is being deleted. After the refusal both it and
  // its events have to be there again.
  await host.fail({ request: 'DeleteCalendar', ...REFUSAL });
  await form.delete();
  await expect(phone.calendar.getByText('Не смогли удалить календарь')).toBeVisible();
  await phone.pressBack();
  await expect(sidebar.calendar('Работа')).toBeVisible();
  await expect(phone.calendar.getByText('Обсуждение макетов').first()).toBeAttached();

  await sidebar.button('Настроить календарь «Работа»').click();
  // The second deletion succeeds but slowly, and the form is left before it has finished.
  const release = await host.hold('DeleteCalendar');
  await form.delete();
  await phone.pressBack();
  // The list that is asked for on the way back still has it.
  await expect(sidebar.calendar('Работа')).toBeVisible();
  release();
  // The calendar and its events have to go once the answer arrives, even though a list loaded in
  // between still contained them.
  await expect(sidebar.calendar('Работа')).toHaveCount(0);
  await expect(phone.calendar.getByText('Обсуждение макетов')).toHaveCount(0);
});

test('who leaves the calendar of a colleague is not told that it will be lost', async ({ page }) => {
  const phone = new Phone(page);
  await phone.open();
  // The user's own calendar is lost with its events, whereas a colleague's stays with its owner,
  // so the same question needs another text.
  for (const [uid, warning] of [
    ['WORK', 'Их не получится восстановить'],
    ['TEAM', 'У владельца он останется'],
  ] as const) {
    await phone.goTo(`/calendar/edit/${uid}`);
    await phone.calendar.getByRole('button', { name: 'Другие действия' }).click();
    await phone.calendar.getByRole('button', { name: 'Удалить', exact: true }).click();
    const question = phone.calendar.getByRole('alertdialog', { name: 'Удалить календарь?' });
    await expect(question).toContainText(warning);
    // Cancelling deletes nothing and leaves the page free for the next calendar.
    await question.getByRole('button', { name: 'Отменить' }).click();
  }
});

test('no new event begins in a calendar that is being deleted, and goes with it', async ({ page, host }) => {
  await host.change({ features: { 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  const event = new EventPageScreen(phone.calendar);
  // Without a calendar the event goes where the form suggests. Waiting for the title field to
  // disappear makes sure that this form is closed before another is opened.
  const create = async (title: string, calendar?: string) => {
    await phone.goTo('/create');
    await event.title.fill(title);
    if (calendar) await event.choose(event.calendar, calendar);
    await event.save.click();
    await expect(event.title).toHaveCount(0);
  };
  // The first that the form offers, and the one chosen last.
  await host.runElsewhere('mutation { updateCalendar(uid: "WORK", calendar: { sortWeight: -1 }) { uid } }');
  await phone.open();
  await create('Планёрка', 'Работа');

  await phone.goTo('/calendar/edit/WORK');
  // The deletion stays unfinished while the two further events are created.
  const release = await host.hold('DeleteCalendar');
  const calendar = new CalendarFormScreen(phone.calendar);
  await calendar.delete();
  await phone.pressBack();
  await expect(calendar.title).toHaveCount(0);
  // No calendar is chosen here. The suggestion would normally be the one being deleted, and the
  // event would disappear with it.
  await create('Чай');
  // A form in a web view of its own has lists of its own.
  await phone.openPopup('/create');
  const form = new EventPageScreen(phone.popup);
  await form.title.fill('Сок');
  await form.save.click();
  // The event must have reached the server before the deletion is let through, or its survival
  // would prove nothing.
  await expect.poll(() => readEvents(host, 'Сок')).toHaveLength(1);
  release();
  // The first event was put into the deleted calendar on purpose and goes with it. The other two
  // remain, which means that they were stored somewhere else.
  await expect.poll(() => readEvents(host, 'Планёрка')).toEqual([]);
  expect(await readEvents(host, /^(Чай|Сок)$/)).toHaveLength(2);
});

test('an import tells why a link is refused, outlives a failure, and brings the events', async ({
  page,
  host,
}) => {
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const form = new CalendarFormScreen(phone.calendar);
  const link = phone.calendar.getByRole('textbox', { name: 'Ссылка на календарь' });
  // The key contains an encoded slash and an encoded space. The link shown later must be the same
  // text, neither decoded nor encoded twice.
  const goodLink = `${SAMPLES}/timetable.ics?key=a%2Fb%20c`;
  await phone.open();
  await sidebar.open();
  await sidebar.button('Добавить календарь: Из других сервисов').click();

  // The links are tried one after another in the same form, so each refusal has to leave it usable
  // for the next.
  for (const [text, reason] of [
    ['calendar', 'Ссылка не работает — наверное, в ней ошибка'],
    [`${SAMPLES}/gone.ics`, 'По этой ссылке календарь не находится'],
    [`${SAMPLES}/heavy.ics`, 'Календарь слишком тяжелый: он весит больше 30 МБ'],
  ] as const) {
    await link.fill(text);
    await form.submit('Продолжить');
    await expect(phone.calendar.getByText(reason)).toBeVisible();
  }

  await link.fill(goodLink);
  // Enter has to do the same as the button used for the refused links.
  await link.press('Enter');
  await expect(phone.calendar.getByRole('link', { name: goodLink })).toBeVisible();
  await form.title.fill('Спорт');
  // The retry after this refusal must still know both the link and the title.
  await host.fail({ request: 'CreateSyncedCalendar', ...REFUSAL });
  await form.submit('Импортировать календарь');
  await phone.calendar.getByRole('button', { name: 'Повторить' }).click();
  await expect(sidebar.calendar('Спорт')).toBeVisible();
  await expect(phone.calendar.getByText('Бассейн: заплыв на время')).toBeAttached();
  // Whoever has the link can read the calendar.
  expect((await host.getLog()).join()).not.toContain('timetable');
});

test('an import that the app has opened ends in the calendar', async ({ page }) => {
  await page.goto('/?action=openImportCalendarLinkForm');
  const link = page.getByRole('textbox', { name: 'Ссылка на календарь' });
  await link.fill(`${SAMPLES.replace('https', 'webcal')}/timetable.ics`);
  await link.press('Enter');
  await page.getByRole('button', { name: 'Импортировать календарь' }).click();
  await expect(page.getByRole('button', { name: 'Добавить календарь: Личные' })).toBeVisible();
  // The address has to end at the root or the agenda of the application, not at a form of the
  // import.
  await expect(page).toHaveURL(/#\/(agenda.*)?$/);
});

test('a public link shows busy time alone, outlives a lost network, and ends when it is withdrawn', async ({
  page,
  context,
  host,
}) => {
  await host.change({ features: { 'sharing-calendar-with-no-auth-enabled': true } });
  const phone = new Phone(page);
  const share = phone.calendar.getByRole('switch', { name: 'Доступ к занятости по ссылке' });
  await phone.open('/calendar/edit/WORK');
  await share.press('Space');
  // The visitor uses the link exactly as the page shows it.
  const link = await phone.calendar.getByText('/shared-calendar/').innerText();

  const visitor = await context.newPage();
  // Matches a span of time such as "9:00 — 10:00", with any single sign between the two. The cards
  // are found by their time because they must not carry a title.
  const cards = visitor.getByText(/\d:\d\d\s*\S\s*\d?\d:\d\d/);
  await visitor.goto(`${link}?selectedDate=2027-03-17`);
  await expect(cards.first()).toBeAttached();
  // Checked after a card is there, since an empty page would pass this as well.
  await expect(visitor.getByText('Обсуждение макетов')).toHaveCount(0);
  await visitor.getByLabel('Выбрать дату').fill('2027-03-18');
  await expect(visitor).toHaveURL(/selectedDate=2027-03-18/);

  // The connection is dropped on the way to the next day. What was loaded before has to stay
  // beside the retry button.
  await host.fail({ request: 'PublicEvents', kind: 'drop' });
  await visitor.getByRole('button', { name: 'Следующий день' }).click();
  await expect(visitor.getByRole('button', { name: 'Повторить' })).toBeVisible();
  await expect(cards.first()).toBeAttached();
  await host.repair();

  // Pressing a switch that is on asks for confirmation first, so the token is deleted by the
  // button below and not by this key.
  await share.press('Space');
  const turnOff = phone.calendar.getByRole('button', { name: 'Отключить', exact: true });
  // The failed deletion has to leave the question open, because the same button is pressed again
  // after the repair.
  await host.fail({ request: 'DeletePublicToken', kind: 'graphql-error', value: 'internal' });
  await turnOff.click();
  await expect(phone.calendar.getByText('Что-то пошло не так')).toBeVisible();
  await host.repair();
  await turnOff.click();
  await expect(share).not.toBeChecked();
  // The visitor's requests work again by now, so what ends the page is the withdrawn link and not
  // the earlier loss of the network.
  await visitor.getByRole('button', { name: 'Повторить' }).click();
  await expect(visitor.getByText('Ссылка недействительна')).toBeVisible();
});

test('a link is switched for the calendar that is on the screen, and its late answer closes no other question', async ({
  page,
  host,
}) => {
  await host.change({ features: { 'shared-clnd': true }, appConfig: { 'qa-enabled': false } });
  const phone = new Phone(page);
  const sidebar = new Sidebar(phone);
  const link = phone.calendar.getByRole('switch', { name: 'Доступ по ссылке' });
  // Reduces the answer to the titles of calendars with a token, for example { 'Работа': true }, so
  // an empty object means that no calendar is shared by link.
  const readTokens = async () => {
    const query = '{ calendars(onlyAccepted: false) { title sharingToken { token } } }';
    const { calendars } = await host.runElsewhere<{
      calendars: { title: string; sharingToken: { token: string } | null }[];
    }>(query);
    return Object.fromEntries(
      calendars.filter(({ sharingToken }) => sharingToken?.token).map(({ title }) => [title, true]),
    );
  };
  await phone.open('/calendar/edit/WORK');
  await expect(link).toBeChecked();
  // The host's message is delivered inside the frame and opens the sidebar over the settings,
  // which stay open beneath it.
  await phone.getCalendarFrame().evaluate(() => window.hostView?.deliver('ToggleSidebar'));
  await expect(sidebar.panel).toBeVisible();
  await sidebar.panel
    .getByRole('button', { name: /^Поделиться календарём «(?!Работа)/ })
    .first()
    .click();
  await expect(sidebar.shareCard).toBeVisible();
  await phone.pressBack();
  await expect(sidebar.shareCard).toHaveCount(0);
  await phone.pressBack();
  await expect(sidebar.panel).toBeHidden();
  // With the card and the sidebar closed, the switch of the form is the one that is left.
  await expect(link).toHaveCount(1);

  const release = await host.hold('UpdateCalendar');
  await link.press('Space');
  await phone.calendar.getByRole('button', { name: 'Отключить', exact: true }).click();
  // The first question is closed while its answer is held, and the question about deletion is
  // opened in its place.
  await phone.pressBack();
  await phone.calendar.getByRole('button', { name: 'Другие действия' }).click();
  await phone.calendar.getByRole('button', { name: 'Удалить', exact: true }).click();
  const question = phone.calendar.getByRole('alertdialog', { name: 'Удалить календарь?' });
  await expect(question).toContainText('Работа');
  release();
  // Waits until the token is really gone from the server, so that the late answer has been let
  // through before the question is checked.
  await expect.poll(readTokens).toEqual({});
  await expect(question).toBeVisible();
  await question.getByRole('button', { name: 'Отменить' }).click();
  // The late answer closed nothing, yet it still has to reach the switch of its own calendar.
  await expect(link).not.toBeChecked();
});
