/*
 * Tests the handing over of an event to another organizer, in a pop-up or, with
 * 'open-in-new-webview-enabled' off, in a dialog of the same page. Most tests go through
 * askToChange, which sets the features and opens the form, and then handOver, which names the new
 * organizer and confirms. Results are read from three sides: what the page shows, what findMeeting
 * gets from the server, and how many ClosePopup messages the page has sent. The last test is
 * separate and covers the proposal of another time in the gallery.
 */
import type { Page } from '@playwright/test';
import { findEvent, getEditRoute, openEvent } from '../event-pages/server-events';
import { openGallery } from '../kit/gallery';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { ATTENDEE_FEATURES, DARYA, DENIS, findMeeting, OLEG, OLGA } from './server-attendees';

const lunch = 'Обед с Олегом';
const getField = (page: Page) => page.getByRole('combobox', { name: 'Новый организатор' });
const press = (page: Page, name: string) => page.getByRole('button', { name }).click();

/**
 * Features are changed before the event is opened, so that the page starts with them. Those passed
 * in come last and override the common ones, which is how a test asks for the dialog.
 */
async function askToChange(page: Page, host: TestHost, features = {}): Promise<void> {
  await host.change({ features: { ...ATTENDEE_FEATURES, ...features } });
  await openEvent(page, host, lunch);
  await new AttendeesRow(page).chooseFromMenu('Права участников', 'Сменить организатора');
}

/**
 * Waits for the suggestions before pressing the button. It takes either the page or a pop-up,
 * depending on where the form is.
 */
async function handOver(page: Page, email: string): Promise<void> {
  await getField(page).fill(email);
  await expect(page.getByRole('listbox')).toBeVisible();
  await press(page, 'Передать права');
}

/**
 * Counts over all messages sent so far and not since the last call, so a test can tell "not yet"
 * (0) from "exactly once" (1).
 */
async function countClosings(host: TestHost): Promise<number> {
  return (await host.getMessages('out')).filter(({ name }) => name === 'ClosePopup').length;
}

test('a picked guest becomes the organizer, and the pop-up closes once', async ({ page, host }) => {
  await askToChange(page, host);
  const popup = await host.openPopup();
  await getField(popup).fill('Олег Бел');
  // The unfinished surname has to leave exactly one option, or the click below would be ambiguous.
  await expect(popup.getByRole('listbox').getByRole('option')).toHaveCount(1);
  await popup.getByRole('listbox').getByRole('option').click();
  await expect(popup.getByRole('button', { name: 'Удалить: Олег Белов' })).toBeVisible();
  await expectAccessible(popup);
  await press(popup, 'Передать права');
  await expect.poll(() => countClosings(host)).toBe(1);
  expect((await findMeeting(host, lunch))?.organizer.email).toBe(OLEG);
  await host.closePopup(popup);
  // The pattern accepts any white space around the dash, non-breaking spaces included.
  await expect(new AttendeesRow(page).chips.first()).toContainText(/Олег Белов\s—\sорганизатор/);
});

test('above a keyboard the suggestions stay on the screen and off the button; "back" closes them first', async ({
  page,
  host,
}) => {
  await askToChange(page, host);
  const popup = await host.openPopup();
  const list = popup.getByRole('listbox');
  await getField(popup).fill('о');
  await expect(list.getByRole('option').nth(5)).toBeAttached();
  // The two heights stand for what a keyboard leaves of the screen.
  for (const height of [500, 330]) {
    await popup.setViewportSize({ width: 412, height });
    // The layout may need a moment after the resize, so the whole block is repeated until it
    // holds, with a short limit on the inner check. If a box is missing, its numbers become NaN,
    // the comparison fails and another round follows.
    await expect(async () => {
      const box = await list.boundingBox();
      const button = await popup.getByRole('button', { name: 'Передать права' }).boundingBox();
      await expect(list).toBeInViewport({ ratio: 0.99, timeout: 1000 });
      expect(Number(box?.y) + Number(box?.height)).toBeLessThan(Number(button?.y));
    }).toPass();
  }

  // The first "back" is spent on the suggestions and must send no ClosePopup; the second one
  // closes the pop-up.
  await host.deliver('BackPressed', undefined, popup);
  await expect(list).toBeHidden();
  expect(await countClosings(host)).toBe(0);
  await host.deliver('BackPressed', undefined, popup);
  await expect.poll(() => countClosings(host)).toBe(1);
});

test('who has typed something is asked before the event is handed over with it', async ({ page, host }) => {
  // With this feature off the form opens in the same page, so the unsaved changes really are at
  // stake.
  await host.change({ features: { ...ATTENDEE_FEATURES, 'open-in-new-webview-enabled': false } });
  await openEvent(page, host, lunch);
  const title = new EventPageScreen(page).title;
  await title.fill('Обед с тортом');
  const people = new AttendeesRow(page);
  await people.add.click();
  await people.type('anna@korvalo.example');
  // Asked twice: "stay" has to leave the typed title alone, and "leave" has to open the form.
  const ask = () => people.chooseFromMenu('Права участников', 'Сменить организатора');
  await ask();
  await press(page, 'Остаться');
  await expect(title).toHaveValue('Обед с тортом');
  await ask();
  await press(page, 'Уйти');
  await expect(getField(page)).toBeVisible();
  // What was given up is not there any more when they come back.
  await host.deliver('BackPressed');
  await expect(getField(page)).toHaveCount(0);
  await expect(title).toHaveValue(lunch);
  // The organizer and Oleg remain, and the address typed before leaving is gone.
  await expect(people.chips).toHaveCount(2);
});

test('what could not be saved ends with the question whether to leave it', async ({ page, host }) => {
  await host.change({ features: ATTENDEE_FEATURES });
  // Not limited in number, so the save would fail again on each attempt. Only the saving of the
  // event is affected; the change of organizer goes through.
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' } });
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.title.fill('Обед с тортом');
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await new AttendeesRow(page).chooseFromMenu('Права участников', 'Сменить организатора');
  await press(page, 'Уйти');
  const popup = await host.openPopup();
  await handOver(popup, OLEG);
  await expect.poll(() => countClosings(host)).toBe(1);
  await host.closePopup(popup);
  await expect(form.title).toHaveValue(lunch);
  // After the hand-over the refused title is given up, and the offer to save it again goes with
  // it.
  await expect(form.getButton('Повторить')).toHaveCount(0);
});

test('in a dialog the change closes no pop-up', async ({ page, host }) => {
  await askToChange(page, host, { 'open-in-new-webview-enabled': false });
  // Typed in capitals, yet the server must end up with the ordinary lower-case address.
  await handOver(page, OLEG.toUpperCase());
  await expect(page).toHaveURL(/#\/agenda/);
  expect((await findMeeting(host, lunch))?.organizer.email).toBe(OLEG);
  expect(await countClosings(host)).toBe(0);
});

// The server has made the change although its answer never came. Pressing again must therefore
// count as success, and closing the dialog must show the new organizer without a second request.
for (const next of ['presses again', 'closes the dialog']) {
  test(`who ${next}, since the answer was lost, is not left in doubt`, async ({ page, host }) => {
    await askToChange(page, host, { 'open-in-new-webview-enabled': false });
    await host.fail({ request: 'ChangeOrganizer', kind: 'lost-answer' });
    await handOver(page, OLEG);
    await expect(page.getByText('Подключитесь к интернету')).toBeVisible();
    await host.repair();
    if (next === 'presses again') {
      await press(page, 'Передать права');
      await expect(page).toHaveURL(/#\/agenda/);
    } else {
      await host.deliver('BackPressed');
      await expect(new AttendeesRow(page).chips.first()).toContainText(/Олег Белов\s—\sорганизатор/);
    }
  });
}

// Oleg is a guest already and can be made organizer at once. Denis is not, so his path leads
// through an invitation, which is a different request.
for (const [email, operation] of [
  [OLEG, 'ChangeOrganizer'],
  [DENIS, 'AppendAttendee'],
] as const) {
  test(`a late answer to "${operation}" reaches no other event`, async ({ page, host }) => {
    await page.goto('/');
    // Only then does the next address load the page anew, with what is switched on now.
    await expect(page).toHaveURL(/#\/agenda/);
    await askToChange(page, host, { 'open-in-new-webview-enabled': false });
    const answer = await host.hold(operation);
    await handOver(page, email);
    if (email === DENIS) await press(page, 'Добавить во встречу');
    // The first "back" closes the dialog and the second leaves the event. Waiting for the dialog
    // to go keeps the two apart.
    await host.deliver('BackPressed');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await host.deliver('BackPressed');
    await expect(page).toHaveURL(/#\/agenda/);

    const route = getEditRoute(await findEvent(host, 'Обсуждение макетов'));
    // Changing just the hash keeps the page loaded, so the held answer still has somebody to
    // arrive at.
    await page.evaluate((target) => location.assign(`#${target}`), route);
    const form = new EventPageScreen(page);
    // One field is filled before the late answer and another after it. If the answer closed or
    // reset this form, the save below would not give the renamed event its old guests.
    await form.title.fill('Макеты');
    const answered = page.waitForResponse((response) =>
      Boolean(response.request().postData()?.includes(operation)),
    );
    answer();
    await answered;
    await form.place.fill('Дома');
    await form.save.click();
    await expect.poll(async () => (await findMeeting(host, 'Макеты'))?.guests).toEqual([OLGA, DARYA]);
  });
}

test('refusals are told, and lead to an invitation and a reminder', async ({ page, host }) => {
  await askToChange(page, host);
  const popup = await host.openPopup();
  await press(popup, 'Передать права');
  await expect(popup.getByText('Укажите почту')).toBeVisible();
  // The ending has a single letter, which the form does not accept as an address.
  await handOver(popup, 'denis@x.r');
  await expect(popup.getByText('Неверный формат почты')).toBeVisible();
  await press(popup, 'Удалить');

  const message = 'forbidden due to no_edit_access_to_event';
  // One forced refusal for lack of rights. The next attempt gets the server's own answer, which
  // for somebody outside the guest list leads to the invitation.
  await host.fail({ request: 'ChangeOrganizer', kind: 'graphql-error', value: { message }, times: 1 });
  await handOver(popup, DENIS);
  await expect(popup.getByText('Назначить нового организатора может только действующий')).toBeVisible();
  // A tap just as the form comes back with the refusal may be lost.
  const invite = popup.getByRole('button', { name: 'Добавить во встречу' });
  await expect(async () => {
    await press(popup, 'Передать права');
    await expect(invite).toBeVisible({ timeout: 10_000 });
  }).toPass();
  await invite.click();
  await expect(popup.getByText(/^Как только Денис Соколов примет/)).toBeVisible();
  // An invitation alone changes no organizer: Denis is now a guest, and the event still belongs to
  // the host.
  expect(await findMeeting(host, lunch)).toMatchObject({
    organizer: { email: host.email },
    guests: [OLEG, DENIS],
  });

  // A reload starts the form from the beginning. Denis is now invited but has not accepted, so the
  // same steps end in a reminder.
  await popup.reload();
  await handOver(popup, DENIS);
  await press(popup, 'Отправить напоминание');
  await expect(popup.getByText('Напоминание отправлено')).toBeVisible();
  await press(popup, 'Вернуться к событию');
  await expect.poll(() => countClosings(host)).toBe(1);
});

test('another time is proposed with a reason of at most 88 letters', async ({ page }) => {
  await openGallery(page, 'alternative-time');
  await press(page, 'Предложить другое время');
  const reason = page.getByRole('textbox', { name: 'Причина изменения события' });
  // Both sides of the limit are tried: 89 letters block the button, 88 can be sent and come back
  // uncut.
  await reason.fill('я'.repeat(89));
  await expect(page.getByText('Превышено количество символов')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Отправить' })).toBeDisabled();
  await reason.fill('я'.repeat(88));
  await press(page, 'Отправить');
  await expect(page.getByText(`Отправлено: «${'я'.repeat(88)}»`)).toBeVisible();
  await expect(reason).toHaveCount(0);
});
