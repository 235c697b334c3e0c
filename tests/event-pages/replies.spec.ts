/*
 * Tests how an invitation is answered: with the buttons of the form, in the agenda and through a
 * link with reactStatus. Most tests put the server into some state, open the page, answer, and
 * then poll the server until it holds the expected status, since a click returns before its
 * request is done. Requests are held or made to fail before the click that sends them, and the
 * function that hold() gives lets them go on. A single invitation, `demo`, serves most tests;
 * series of three times show which of them an answer reaches.
 */
import type { Page } from '@playwright/test';
import { AgendaScreen } from '../screens/agenda-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { expectAccessible } from '../support/accessibility';
import type { TestHost } from '../support/native-host';
import { expect, test } from './pages-test';
import {
  countRequests,
  createElsewhere,
  findEvent,
  getEditRoute,
  openEvent,
  readEvents,
  type ServerEvent,
  setRemindersElsewhere,
} from './server-events';

const demo = 'Показ новой версии';
/**
 * Gives one status for each event found under the title, so a single invitation yields an array of
 * one and a series of three yields three in order. An answer to the middle time alone reads
 * NEEDS_ACTION, DECLINED, NEEDS_ACTION.
 */
const readAnswers = async (host: TestHost, title: string) =>
  (await readEvents(host, title)).map(({ status }) => status);

test('an invitation warns of what else is on, and is answered', async ({ page, host }) => {
  const { from, to } = await findEvent(host, demo);
  // The haircut takes over the exact start and end of the invitation, so the two overlap whatever
  // hours the demo data has.
  await createElsewhere(host, 'Стрижка', from, to);
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  // The dots in the pattern match any one character, so a no-break space between the words is as
  // good as a plain one.
  const warning = page.getByText(/В.это.время.«Стрижка»/);
  await expect(warning).toBeVisible();
  await expect(form.save).toHaveCount(0);
  await expectAccessible(page);
  await form.getButton('Иду').click();
  await expect(warning).toBeHidden();
  expect(await readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await expect(form.getButton('Не иду')).toBeEnabled();
});

test('an invitation that was moved while the phone slept shows its new time, and what else is on then', async ({
  page,
  host,
}) => {
  const { from, to } = await findEvent(host, demo);
  await createElsewhere(host, 'Стрижка', from, to);
  await openEvent(page, host, demo);
  await expect(page.getByText('12:30', { exact: true })).toBeVisible();
  await expect(page.getByText(/В.это.время.«Стрижка»/)).toBeVisible();
  await page.request.post('/host/control/calendar/play/postpone');
  // Hidden first and then shown: this return to the front is the one thing that happens to the
  // page after the move, with no reload and no click. If hostView were missing, the optional call
  // would pass quietly, and the wait for 14:30 would be what fails.
  for (const isHidden of [true, false])
    await page.evaluate((value) => window.hostView?.setHidden(value), isHidden);
  await expect(page.getByText('14:30', { exact: true })).toBeVisible();
  await expect(page.getByText(/В.это.время.«Разбор договора»/)).toBeVisible();
});

test("an answer to hours that are no longer the meeting's is asked for anew", async ({ page, host }) => {
  await openEvent(page, host, demo);
  const accept = new EventPageScreen(page).getButton('Иду');
  // The old hour has to be on the screen before the meeting is moved. Otherwise the page could
  // load 14:30 at once, and the first answer would be valid.
  await expect(page.getByText('12:30', { exact: true })).toBeVisible();
  await page.request.post('/host/control/calendar/play/postpone');
  await accept.click();
  const notice = page
    .getByRole('alert')
    .filter({ hasText: 'Событие перенесли. Ответьте на приглашение ещё раз' });
  await expect(notice).toBeVisible();
  await expect(page.getByText('14:30', { exact: true })).toBeVisible();
  // The refused answer must leave no trace on either side: the button is not pressed, and the
  // server still waits for an answer. The second click is then given to 14:30, which the page
  // shows by now, and it also takes the notice away.
  await expect(accept).toHaveAttribute('aria-pressed', 'false');
  expect(await readAnswers(host, demo)).toEqual(['NEEDS_ACTION']);
  await accept.click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await expect(notice).toHaveCount(0);
});

test('a guest who was added with such an answer is invited all the same when the page is left', async ({
  page,
  host,
}) => {
  await page.goto('/');
  await openEvent(page, host, demo);
  const people = new AttendeesRow(page);
  await people.add.click();
  await people.type('anna@korvalo.example');
  await page.request.post('/host/control/calendar/play/postpone');
  // Held from here on, so the fetch of the moved event is still open when the page is left. It is
  // let go after the agenda has come up, and the guest has to be saved nonetheless.
  const newest = await host.hold('FetchEvent');
  await new EventPageScreen(page).getButton('Иду').click();
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(/#\/agenda/);
  newest();
  // The two fields tell the two halves apart: the answer to the old hours does not count, while
  // the added guest brings the number of people to three.
  await expect
    .poll(() => readEvents(host, demo))
    .toMatchObject([{ status: 'NEEDS_ACTION', attendeesCount: 3 }]);
});

test('an invitation goes into the calendar that was chosen with the answer', async ({ page, host }) => {
  // Another event lends its calendar: the title is needed to pick the option, and the object to
  // compare with what the server holds afterwards.
  const { calendar } = await findEvent(host, 'Планёрка');
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await page.getByRole('combobox', { name: 'Календарь' }).click();
  await page.getByRole('option', { name: calendar.title }).click();
  await form.getButton('Может быть').click();
  // Status and calendar are matched in the same reading, so the poll ends when the answer stands
  // in the new calendar. The next answer then has to reach the event there, from a page that was
  // opened under the old one.
  await expect.poll(() => readEvents(host, demo)).toMatchObject([{ status: 'TENTATIVE', calendar }]);
  await form.getButton('Иду').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await expect(form.title).toHaveValue(demo);
});

/**
 * Opens the invitation and picks the calendar of another event in the form. The move is not sent
 * by the choice but by the answer or the save button that follows, so callers can still set up
 * failures and held requests after this returns.
 */
async function chooseOtherCalendar(page: Page, host: TestHost) {
  const { calendar } = await findEvent(host, 'Планёрка');
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await form.choose(form.calendar, calendar.title);
  return { form, calendar };
}

test('an invitation that has moved only with the second try can be answered again', async ({
  page,
  host,
}) => {
  const { form, calendar } = await chooseOtherCalendar(page, host);
  // With `times: 1` the first UpdateEvent is refused and the second one passes, so the retry
  // button can finish both the move and the answer.
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await form.getButton('Может быть').click();
  await form.getButton('Повторить').click();
  await expect.poll(() => readEvents(host, demo)).toMatchObject([{ status: 'TENTATIVE', calendar }]);
  await expect(form.getButton('Может быть')).toHaveAttribute('aria-pressed', 'true');
  // A poll comes between the move and the next answer, so the page must still know the event in
  // its new calendar after fresh data has arrived.
  await host.deliver('Poll');
  await form.getButton('Иду').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await expect(form.title).toHaveValue(demo);
});

test('an invitation that has moved without the page hearing of it is saved by its button', async ({
  page,
  host,
}) => {
  const { form, calendar } = await chooseOtherCalendar(page, host);
  // Both ways of hearing about the move are shut. A lost answer means that the server does the
  // work and the page sees a failure, and the held FindMovedEvent keeps that question open as
  // well.
  await host.hold('FindMovedEvent');
  await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
  await form.getButton('Может быть').click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  await form.save.click();
  await expect(page).toHaveURL(/#\/agenda/);
  // The page has been left through the save button by now, so one reading is enough: the move and
  // the answer must both be there.
  expect(await readEvents(host, demo)).toMatchObject([{ status: 'TENTATIVE', calendar }]);
});

// Run for yes and for no. The reminder of 3600 differs from the 600 that the calendar gives in the
// next test, so an answer that put the calendar's reminders in its place would show.
for (const answer of ['Иду', 'Не иду'] as const) {
  test(`the answer "${answer}" in the form keeps the reminders that the invitation has`, async ({
    page,
    host,
  }) => {
    const reminders = [{ type: 'push', interval: 3600 }];
    await setRemindersElsewhere(host, demo, reminders);
    await openEvent(page, host, demo);
    await new EventPageScreen(page).getButton(answer).click();
    // Waiting for anything but NEEDS_ACTION suits both answers, which end as ACCEPTED and
    // DECLINED.
    await expect.poll(() => readAnswers(host, demo)).not.toEqual(['NEEDS_ACTION']);
    expect(await findEvent(host, demo)).toMatchObject({ reminders });
  });
}

test('the first answer brings the reminders of its calendar, also before that has come, and later ones do not', async ({
  page,
  host,
}) => {
  const reminders = [{ type: 'push', interval: 600 }];
  await setRemindersElsewhere(host, demo, []);
  // CalendarsQuery stays held until the last line, so the reminder of 600 has to reach the event
  // although the page has not been given the calendars.
  const release = await host.hold('CalendarsQuery');
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await form.getButton('Иду').click();
  await expect.poll(() => findEvent(host, demo)).toMatchObject({ status: 'ACCEPTED', reminders });

  // The reminders are emptied once more, so that one brought by the second answer could be told
  // from one left by the first. The button is pressed and enabled again when the answer is done,
  // which is why a single reading follows.
  await setRemindersElsewhere(host, demo, []);
  await page.reload();
  await form.getButton('Может быть').click();
  await expect(form.getButton('Может быть')).toHaveAttribute('aria-pressed', 'true');
  await expect(form.getButton('Может быть')).toBeEnabled();
  expect(await findEvent(host, demo)).toMatchObject({ status: 'TENTATIVE', reminders: [] });
  release();
});

test('a reminder that came after the answer was given, and was taken away before it was sent, stays away', async ({
  page,
  host,
}) => {
  await setRemindersElsewhere(host, demo, []);
  // Two requests are held and let go in turn. The answer is clicked first, then the calendars
  // arrive and bring a reminder into the form, it is deleted there, and after that ReactEvent may
  // go on. The server must end with the empty list that the form shows, not with the reminder of
  // the calendar.
  const calendars = await host.hold('CalendarsQuery');
  const answer = await host.hold('ReactEvent');
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await form.getButton('Иду').click();
  calendars();
  await form.deleteReminder.click();
  answer();
  await expect(form.getButton('Иду')).toHaveAttribute('aria-pressed', 'true');
  await expect(form.getButton('Иду')).toBeEnabled();
  expect(await findEvent(host, demo)).toMatchObject({ status: 'ACCEPTED', reminders: [] });
});

test('an invitation has the reminders of its calendar, also when another one was chosen first', async ({
  page,
  host,
}) => {
  const { calendar } = await findEvent(host, demo);
  // An email at 900 is unlike the push at 600 that this calendar gives otherwise, so a match at
  // the end proves that the changed setting was used.
  const reminders = [{ type: 'email', interval: 900 }];
  await host.runElsewhere(
    'mutation ($uid: UID!, $calendar: UpdateCalendarInput!) { updateCalendar(uid: $uid, calendar: $calendar) { uid } }',
    { uid: calendar.uid, calendar: { reminders } },
  );
  await setRemindersElsewhere(host, demo, []);
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await expect(form.reminderTimes).toHaveCount(1);
  // Going to another calendar and back must leave one reminder, neither two from adding it twice
  // nor none.
  await form.choose(form.calendar, 'Работа');
  await form.choose(form.calendar, calendar.title);
  await expect(form.reminderTimes).toHaveCount(1);
  await form.getButton('Иду').click();
  await expect.poll(() => findEvent(host, demo)).toMatchObject({ status: 'ACCEPTED', reminders });
});

test('a link in a letter declines what was accepted before, once', async ({ page, host }) => {
  const event = await findEvent(host, demo);
  const { uid, calendar } = event;
  // Answers on the server without the page, as another device would, so the page learns of it from
  // its next fetch.
  const answerElsewhere = (status: string) =>
    host.runElsewhere('mutation ($input: ReactEventWithStatusInput!) { reactEvent(input: $input) { uid } }', {
      input: { uid, calendar: calendar.uid, status },
    });
  await answerElsewhere('ACCEPTED');
  const link = `/#${getEditRoute(event)}&reactStatus=declined`;
  await page.goto(link);
  await expect.poll(() => readAnswers(host, demo)).toEqual(['DECLINED']);
  // From an older copy on the device, the next start would give it again.
  const readKept = async () => {
    // When nothing has been stored yet, the empty object makes readKept give undefined, and the
    // poll goes on instead of failing on JSON.parse.
    const copy = JSON.parse((await host.getStore())[`calendar-cache-${host.email}`] ?? '{}');
    return Object.values<Partial<ServerEvent>>(copy).find((kept) => kept.uid === uid)?.status;
  };
  await expect.poll(readKept).toBe('DECLINED');

  // Its answer stands already, and another one is given while the page is open.
  await page.goto('about:blank');
  // From the blank page this is a full start of the app. Going straight from the same address
  // would change no more than the hash and load nothing anew.
  await page.goto(link);
  await expect(page).not.toHaveURL(/reactStatus/);
  await answerElsewhere('ACCEPTED');
  const accept = new EventPageScreen(page).getButton('Иду');
  // The first one may share the answer of an older question that is still on its way.
  await expect(async () => {
    await host.deliver('Poll');
    // Each round sends a new poll and gives the button two seconds before toPass starts the next
    // round.
    await expect(accept).toHaveAttribute('aria-pressed', 'true', { timeout: 2000 });
  }).toPass();
  // Had the link been followed a second time, its DECLINED would have replaced the answer that was
  // given elsewhere.
  expect(await readAnswers(host, demo)).toEqual(['ACCEPTED']);
});

test('one occurrence of a series is declined, at the second attempt', async ({ page, host }) => {
  await host.fail({ request: 'ReactEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  // The index counts from zero, so 1 is the second of three times, the one that reads DECLINED at
  // the end.
  await openEvent(page, host, 'Встреча команды', 1);
  const form = new EventPageScreen(page);
  await form.getButton('Не иду').click();
  await expect(form.rangeDialog.getByRole('radio')).toHaveCount(2);
  await form.chooseRange('Только это событие', 'Сохранить');
  // The retry asks for no range: the one chosen for the refused attempt has to be remembered, or
  // the neighbours would change as well.
  await form.getButton('Повторить').click();
  await expect
    .poll(() => readAnswers(host, 'Встреча команды'))
    .toEqual(['NEEDS_ACTION', 'DECLINED', 'NEEDS_ACTION']);
});

test('a declined time of a series is named when its page is left, and can still be accepted', async ({
  page,
  host,
}) => {
  const agenda = new AgendaScreen(page);
  const form = new EventPageScreen(page);
  const team = 'Встреча команды';
  await page.goto('/');
  await agenda.open(team);
  await form.getButton('Не иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  await expect(form.getButton('Не иду')).toHaveAttribute('aria-pressed', 'true');
  await page.goBack();
  // For one time of a series the notice carries the date. The notice for a single event, in the
  // next test, has none.
  await expect(page.getByText(`Вы не идёте 19 марта: «${team}»`)).toBeVisible();
  await expect(agenda.row(team)).toHaveCount(0);
  await form.getButton('Изменить ответ').click();
  await form.getButton('Иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  await expect.poll(() => readAnswers(host, team)).toEqual(['ACCEPTED', 'NEEDS_ACTION', 'NEEDS_ACTION']);
  await page.goBack();
  await expect(agenda.row(team)).toBeVisible();
  await expect(page.getByText('Вы не идёте')).toHaveCount(0);
});

test('nobody is told any longer that they do not go when they are invited to another hour', async ({
  page,
  host,
}) => {
  await page.goto('/');
  const agenda = new AgendaScreen(page);
  await agenda.answer(demo, 'Не иду');
  const declined = page.getByText(`Вы не идёте: «${demo}»`);
  await expect(declined).toBeVisible();
  await page.request.post('/host/control/calendar/play/postpone');
  await host.deliver('Poll');
  // The button is back in the row because the move has reset the invitation. The notice about the
  // old answer would be untrue from then on, so it has to go without anybody closing it.
  await expect(agenda.row(demo).getByText('Не иду')).toBeVisible();
  await expect(declined).toHaveCount(0);
});

test('a failed answer is no longer offered once another one was given', async ({ page, host }) => {
  const event = await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await host.fail({ request: 'ReactEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await form.getButton('Иду').click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.deliver('BackPressed');
  await expect(form.form).toHaveCount(0);
  // Changing the hash keeps the document alive, and with it whatever the app holds in memory of
  // the failed answer. That is the state in which an outdated retry could still be offered or
  // sent.
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
  await form.getButton('Не иду').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['DECLINED']);
  await expect(form.getButton('Повторить')).toHaveCount(0);
  // Whatever else had been sent would be on its way before this one.
  await form.getButton('Может быть').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['TENTATIVE']);
  // The refused yes, the no and the last maybe make three, as refused requests count too. A fourth
  // would mean that the failed answer had been sent again.
  expect(await countRequests(host, 'ReactEvent')).toBe(3);
});

test('nor is one for the whole series, given on another day', async ({ page, host }) => {
  const team = 'Встреча команды';
  await host.fail({ request: 'ReactEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await openEvent(page, host, team);
  const form = new EventPageScreen(page);
  await form.getButton('Не иду').click();
  await form.chooseRange('Все события', 'Сохранить');
  await expect(form.getButton('Повторить')).toBeVisible();
  // The route of the second day. The refused answer was given on the first day but for all of
  // them, so an answer for the whole series must replace it from any day.
  const other = getEditRoute(await findEvent(host, team, 1));
  await host.deliver('BackPressed');
  await expect(form.form).toHaveCount(0);
  await page.evaluate((route) => location.assign(`#${route}`), other);
  await form.getButton('Может быть').click();
  await form.chooseRange('Все события', 'Сохранить');
  await expect.poll(() => readAnswers(host, team)).toEqual(['TENTATIVE', 'TENTATIVE', 'TENTATIVE']);
  await expect(form.getButton('Повторить')).toHaveCount(0);
  // One more answer, for this day alone, closes the queue as in the test before. The total is
  // three again: the refused one, the one for the series and this one.
  await form.getButton('Иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  await expect.poll(() => readAnswers(host, team)).toContain('ACCEPTED');
  expect(await countRequests(host, 'ReactEvent')).toBe(3);
});

test('an answer whose confirmation was lost can be given anew, also when it is the one that seemed to stand', async ({
  page,
  host,
}) => {
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await form.getButton('Иду').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await host.fail({ request: 'ReactEvent', kind: 'lost-answer' });
  await form.getButton('Не иду').click();
  await expect(form.getButton('Повторить')).toBeVisible();
  // The server has taken the no, while the page takes it for failed and may still believe in the
  // yes from before.
  expect(await readAnswers(host, demo)).toEqual(['DECLINED']);
  await host.repair();
  // This is the answer that the page saw confirmed last. It must be sent all the same and not be
  // dropped as no change, because the server holds DECLINED.
  await form.getButton('Иду').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
  await expect(form.getButton('Повторить')).toHaveCount(0);
});

test('a second answer knows of the first one, which is still on its way', async ({ page, host }) => {
  const team = 'Встреча команды';
  await openEvent(page, host, team, 1);
  const form = new EventPageScreen(page);
  // Held before the first click, so both answers are given while none has been confirmed. Once
  // they are let go, the later one has to win on the server and in the button.
  const send = await host.hold('ReactEvent');
  await form.getButton('Не иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  await form.getButton('Иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  send();
  await expect.poll(() => readAnswers(host, team)).toEqual(['NEEDS_ACTION', 'ACCEPTED', 'NEEDS_ACTION']);
  await expect(form.getButton('Иду')).toBeEnabled();
  await expect(form.getButton('Иду')).toHaveAttribute('aria-pressed', 'true');
});

test('so does one in the form of an answer that the agenda is sending', async ({ page, host }) => {
  const team = 'Встреча команды';
  await page.goto('/');
  const form = new EventPageScreen(page);
  const send = await host.hold('ReactEvent');
  const row = page.getByRole('listitem').filter({ hasText: team }).first();
  await row.getByRole('button', { name: 'Не иду' }).click();
  await form.chooseRange('Только это событие', 'Сохранить');
  const route = getEditRoute(await findEvent(host, team));
  // The form is opened by the hash within the running app, while the answer from the agenda is
  // still held. Sender and form are different screens, so they must share what is on its way.
  await page.evaluate((target) => location.assign(`#${target}`), route);
  await form.getButton('Иду').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  send();
  await expect.poll(() => readAnswers(host, team)).toEqual(['ACCEPTED', 'NEEDS_ACTION', 'NEEDS_ACTION']);
});

test('"back" does not ask about what is saved with the answer on its way', async ({ page, host }) => {
  await page.goto('/');
  const { form, calendar } = await chooseOtherCalendar(page, host);
  const answer = await host.hold('ReactEvent');
  await form.getButton('Может быть').click();
  // The chosen calendar has not been confirmed at this point. Reaching the agenda shows that no
  // question about unsaved changes stood in the way, and the last check shows that the choice was
  // saved with the answer.
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(/#\/agenda/);
  answer();
  await expect.poll(() => readEvents(host, demo)).toMatchObject([{ status: 'TENTATIVE', calendar }]);
});

// The same case on two screens. Both start at the agenda, and `isOpen` decides which button is
// pressed and what must be left: the form says that there is no event, the agenda drops the row.
for (const isOpen of [true, false])
  test(`an answer ${isOpen ? 'in the form' : 'in the agenda'} to what has been called off meanwhile is no use a second time`, async ({
    page,
    host,
  }) => {
    await page.goto('/');
    const row = page.getByRole('listitem').filter({ hasText: demo });
    // Without `exact` the name would also match the button for "Не иду", since Playwright looks
    // for a part of the name and ignores case.
    const accept = row.getByRole('button', { name: 'Иду', exact: true });
    if (isOpen) await openEvent(page, host, demo);
    const button = isOpen ? new EventPageScreen(page).getButton('Иду') : accept;
    // The button has to be there before the event is called off, or the page might load without it
    // and there would be nothing to press.
    await expect(button).toBeVisible();
    await page.request.post('/host/control/calendar/play/cancel');
    await button.click();
    await expect(page.getByText('Не удалось найти событие')).toBeVisible();
    await expect(page.getByRole('button', { name: 'Повторить' })).toHaveCount(0);
    if (isOpen) await expect(page.getByText('Тут нет события')).toBeVisible();
    else await expect(row).toHaveCount(0);
  });

const daily = 'Летучка';

const darya = 'darya.zimina@korvalo.example';

/** Of Darya, on three days in a row. Gives what she has. */
async function inviteToSeries(host: TestHost): Promise<ServerEvent> {
  // Three meetings of fifteen minutes, on 18, 19 and 20 March at 11:00. `attendeesCanInvite` is
  // what lets a later test add a guest from the invited side.
  const event = {
    uid: 'DAILY',
    title: daily,
    description: '',
    from: '2027-03-18T11:00:00+03:00',
    to: '2027-03-18T11:15:00+03:00',
    recurrence: { freq: 'DAILY', count: 3 },
    attendeesCanInvite: true,
    attendees: [{ email: host.email, role: 'REQUIRED' }],
  };
  // The last argument makes the organizer the one who creates it, so the calendar in the reply is
  // hers. The query asks for uid, from and calendar.uid and nothing else; a caller that needs
  // another field has to add it here.
  const { createEvent } = await host.runElsewhere<{ createEvent: ServerEvent }>(
    'mutation ($event: EventInput!) { createEvent(event: $event) { uid from calendar { uid } } }',
    { event },
    darya,
  );
  return createEvent;
}

test('a series that is accepted in the agenda asks on none of its days any more', async ({ page, host }) => {
  await inviteToSeries(host);
  await page.goto('/');
  // Two other events wait for an answer, too.
  const buttons = page.getByRole('button', { name: 'Иду', exact: true });
  // Three days of the series and the two others make five. One click must bring that down to two,
  // so the answer counts for all three days without asking for a range.
  await expect(buttons).toHaveCount(5);
  await buttons.first().click();
  await expect(buttons).toHaveCount(2);
  expect(await readAnswers(host, daily)).toEqual(['ACCEPTED', 'ACCEPTED', 'ACCEPTED']);
});

test('a series is accepted at a day that was called off meanwhile, without a word', async ({
  page,
  host,
}) => {
  // These come from the organizer's side: her calendar is needed to delete in her name, and `from`
  // is the start of the first day, which serves as the recurrenceID of the day to call off.
  const { uid, from, calendar } = await inviteToSeries(host);
  await page.goto('/');
  const rows = page.getByRole('listitem').filter({ hasText: daily });
  await expect(rows).toHaveCount(3);
  await host.runElsewhere(
    'mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }',
    { event: { uid, calendar: calendar.uid, recurrenceID: from } },
    darya,
  );
  await rows.first().getByRole('button', { name: 'Иду', exact: true }).click();
  // The day that is gone may leave the list before the answer is given.
  await expect.poll(() => readAnswers(host, daily)).toEqual(['ACCEPTED', 'ACCEPTED']);
  await expect(rows).toHaveCount(2);
  // A single event that is gone brings this message, as tested above. Here the series lives on
  // with two days, so the answer has found its place and there is nothing to report.
  await expect(page.getByText('Не удалось найти событие')).toHaveCount(0);
});

test('a link in a letter over unsaved text says that staying there gives no answer', async ({
  page,
  host,
}) => {
  const link = `${getEditRoute(await findEvent(host, demo))}&reactStatus=accepted`;
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  const followLink = () =>
    page.evaluate((path) => {
      // Encoding keeps the route in one piece inside `path`: "&reactStatus=accepted" becomes
      // "%26reactStatus%3Daccepted" and is not taken for a parameter beside it.
      location.hash = `path=${encodeURIComponent(path)}`;
    }, link);
  await followLink();
  await expect(page.getByText('ответ на приглашение не отправится')).toBeVisible();
  await form.getButton('Остаться').click();
  await expect(form.title).toHaveValue('Поздний обед');
  // The same link has to work again after "Остаться", which has kept the text and sent no answer.
  // Leaving the form this time is what gives it.
  await followLink();
  await form.getButton('Уйти').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['ACCEPTED']);
});

test('the link of a letter answers a whole series', async ({ page, host }) => {
  await inviteToSeries(host);
  const event = await findEvent(host, daily);
  // With recurrenceID set to null the route names the series and not one of its days. An answer
  // from there reaches all three, and the button in the form then asks for no range either.
  await page.goto(`/#${getEditRoute({ ...event, recurrenceID: null })}&reactStatus=accepted`);
  await expect.poll(() => readAnswers(host, daily)).toEqual(['ACCEPTED', 'ACCEPTED', 'ACCEPTED']);
  await new EventPageScreen(page).getButton('Не иду').click();
  await expect.poll(() => readAnswers(host, daily)).toEqual(['DECLINED', 'DECLINED', 'DECLINED']);
});

test('whoever may come to one time of a series invites others to that one alone', async ({ page, host }) => {
  await inviteToSeries(host);
  await openEvent(page, host, daily, 1);
  const people = new AttendeesRow(page);
  await people.add.click();
  await people.type('anna@korvalo.example');
  const form = new EventPageScreen(page);
  await form.getButton('Может быть').click();
  await form.chooseRange('Только это событие', 'Сохранить');
  // Two people on each day to begin with. The range chosen for the answer must hold for the new
  // guest as well, so the middle day alone grows to three.
  const countPeople = async () => (await readEvents(host, daily)).map(({ attendeesCount }) => attendeesCount);
  await expect.poll(countPeople).toEqual([2, 3, 2]);
});

test('an answer finds the invitation that a slow save has moved', async ({ page, host }) => {
  const { calendar } = await findEvent(host, 'Планёрка');
  const event = await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  // Held before the calendar is chosen, so the move stays open while the first answer already
  // reaches the server.
  const save = await host.hold('UpdateEvent');
  await form.choose(form.calendar, calendar.title);
  await form.getButton('Может быть').click();
  await expect.poll(() => readAnswers(host, demo)).toEqual(['TENTATIVE']);
  await host.deliver('BackPressed');
  await expect(form.form).toHaveCount(0);
  // This route comes from the event as it was read before the move. The yes is clicked while the
  // save is still held and must end up on the event in its new calendar.
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
  await form.getButton('Иду').click();
  save();
  await expect.poll(() => readEvents(host, demo)).toMatchObject([{ status: 'ACCEPTED', calendar }]);
});

test('a guest takes a whole series to another calendar, without a question', async ({ page, host }) => {
  const team = 'Встреча команды';
  const { calendar } = await findEvent(host, 'Планёрка');
  await openEvent(page, host, team, 1);
  const form = new EventPageScreen(page);
  await form.getButton('Иду').click();
  await expect(form.getButton('Иду')).toHaveAttribute('aria-pressed', 'true');
  await form.choose(form.calendar, calendar.title);
  await form.save.click();
  await expect(page).toHaveURL(/#\/agenda/);
  // The form was opened on the second day, yet all three must have moved. toMatchObject also
  // compares the length of the array, so a time that was lost or doubled would fail here.
  expect(await readEvents(host, team)).toMatchObject([{ calendar }, { calendar }, { calendar }]);
});

test('deleting an invitation declines it', async ({ page, host }) => {
  await host.change({ features: { 'delete-is-decline': true } });
  await openEvent(page, host, demo);
  await new EventPageScreen(page).chooseFromMenu('Удалить');
  // The event is still found afterwards, with the status DECLINED. Had it really been deleted, the
  // list would be empty.
  await expect.poll(() => readAnswers(host, demo)).toEqual(['DECLINED']);
});

test('a complaint of spam that fails is told and can be made again', async ({ page, host }) => {
  await host.change({ features: { 'show-spam-button': true } });
  await host.fail({
    request: 'ComplaintSpam',
    kind: 'graphql-error',
    value: { message: 'refused' },
    times: 1,
  });
  await openEvent(page, host, demo);
  const form = new EventPageScreen(page);
  await form.chooseFromMenu('Спам');
  await expect(page.getByText('Что-то пошло не так!')).toBeVisible();
  // The toast is closed and the complaint is made again from the menu. `times: 1` lets this second
  // one through, and a complaint that succeeds leads back to the agenda.
  await page.getByRole('button', { name: 'Закрыть' }).click();
  await form.chooseFromMenu('Спам');
  await expect(page).toHaveURL(/#\/agenda/);
});
