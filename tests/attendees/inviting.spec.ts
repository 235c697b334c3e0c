/*
 * Drives the guest list of a calendar event in a real browser, from typed, pasted and chosen names
 * to the guests and answers the server holds. A test works the page through AttendeesRow and the
 * form's screen object, then checks the chips or asks the server through host, which can also hold
 * requests, make them fail and signal the page. Faults, held requests and response waits are set
 * up before the action they concern, or the request could slip past them. On a new event the
 * user's own chip counts too, as organizer, so one invited guest makes two chips.
 */
import type { Route } from '@playwright/test';
import { ACCOUNT_ZONE_FEATURES, openNewEvent } from '../event-form/open-new-event';
import { leaveFailingSave } from '../event-pages/leave-failing-save';
import { findEvent, getEditRoute, openEvent } from '../event-pages/server-events';
import { goTo, loseNetwork, openSynced, switchOnOfflineMode } from '../offline/offline-mode';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { awaitLateEffects, drag, getFinger, tapTwice } from '../support/gestures';
import {
  ATTENDEE_FEATURES,
  answerAs,
  createMeeting,
  DARYA,
  DENIS,
  findMeeting,
  OLEG,
  OLGA,
} from './server-attendees';

// The arrow hands back the promise of the change, so the features are in place before a test opens
// its page.
test.beforeEach(({ host }) => host.change({ features: ATTENDEE_FEATURES }));

test('those found, typed and pasted are invited, and their answers come back', async ({ page, host }) => {
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await form.title.fill('Совет');
  // Half an address is an address too, and must not be invited along with the person it found.
  await people.pick('oleg.belov@korvalo.ex', OLEG);
  await expect(people.input).toHaveValue('');
  await people.type(OLGA.toUpperCase());
  expect(await people.paste('Соколов')).toBe(true);
  expect(await people.paste(`"Соколов, Денис" <${DENIS}>; ${OLEG}, _ivan@x.example.`)).toBe(false);
  await expect(people.chips).toHaveCount(5);
  await expectAccessible(page);
  await form.save.click();

  // Saving goes on after the click, so the server is polled. The guests stand in the order of
  // their invitation, and the organizer is not among them.
  await expect
    .poll(async () => (await findMeeting(host, 'Совет'))?.guests)
    .toEqual([OLEG, OLGA, DENIS, '_ivan@x.example']);
  // The meeting has to reach the guests with no answer yet before two of them answer it below.
  for (const guest of [OLEG, OLGA, DENIS]) {
    await expect.poll(async () => (await findMeeting(host, 'Совет', guest))?.status).toBe('NEEDS_ACTION');
  }
  await answerAs(host, OLEG, 'Совет', 'ACCEPTED');
  await answerAs(host, OLGA, 'Совет', 'DECLINED');
  await openEvent(page, host, 'Совет');
  // Text is matched with its case, so "Идёт" is not satisfied by the "идёт" inside "Не идёт", and
  // the two answers cannot be confused.
  await expect(people.getChip('Олег Белов')).toContainText('Идёт');
  await expect(people.getChip('Ольга Крылова')).toContainText('Не идёт');
});

test('on a small phone a tap opens the suggestions, and over the keyboard the last can be chosen', async ({
  page,
}) => {
  await page.setViewportSize({ width: 320, height: 480 });
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.input.tap();
  await expect(people.options.first()).toBeInViewport();
  // Cutting the height from 480 to 250 stands for the keyboard that comes up once the input has
  // been tapped. The list, already open, has to adapt to what is left.
  await page.setViewportSize({ width: 320, height: 250 });
  await people.options.last().tap();
  await expect(people.chips).toHaveCount(2);
  // After a choice the input keeps the focus and stays in sight, so that the next person can be
  // typed at once.
  await expect(people.input).toBeFocused();
  await expect(people.input).toBeInViewport();
});

test('the keyboard alone finds, invites and removes', async ({ page }) => {
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  // Focus is put on the picker as a whole, so the single Tab that follows has to find the input by
  // itself.
  await people.picker.focus();
  await page.keyboard.press('Tab');
  await page.keyboard.type('olga.krylova@korvalo.ex');
  // Waiting for a single match comes first: the attribute check below accepts just one element,
  // and the arrow key must not act on a list that is still changing.
  await expect(people.options).toHaveCount(1);
  await page.keyboard.press('ArrowDown');
  await expect(people.options).toHaveAttribute('aria-selected', 'true');
  await page.keyboard.press('Enter');
  await expect(people.chips).toHaveText([/организатор/, /Ольга Крылова/]);
  // Going back from the input lands on the button that removes the guest just invited. Enter
  // removes her, and the focus must return to the input rather than vanish with the button.
  await page.keyboard.press('Shift+Tab');
  await page.keyboard.press('Enter');
  await expect(people.chips).toHaveCount(1);
  await expect(people.input).toBeFocused();
});

test('each new text shows its suggestions from the top, and an emptied input the usual contacts', async ({
  page,
}) => {
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.input.click();
  const usual = (await people.options.first().textContent()) ?? '';
  // The list is scrolled down until its first entry is out of sight. Without this, the check that
  // new text starts from the top would pass even if the scroll position were never reset.
  await people.options.last().scrollIntoViewIfNeeded();
  await expect(people.options.first()).not.toBeInViewport();
  await people.input.fill('Крылов');
  await expect(people.options.first()).toContainText('Крылов');
  await expect(people.options.first()).toBeInViewport({ ratio: 1 });
  // Inviting somebody empties the input, so the list must return to the entry remembered in usual,
  // not stay with the matches for "Крылов".
  await people.type(DENIS);
  await expect(people.options.first()).toHaveText(usual);
});

test('Enter invites what was typed last, not a suggestion highlighted before', async ({ page }) => {
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.input.click();
  await expect(people.options.first()).toBeVisible();
  await page.keyboard.press('ArrowDown');
  await expect(people.options.first()).toHaveAttribute('aria-selected', 'true');
  // insertText puts the text in without key presses, so the input event alone has to make the list
  // forget its highlighted option. Enter follows at once, and the chips show that the address won
  // over the contact.
  await page.keyboard.insertText('guest@far.example');
  await page.keyboard.press('Enter');
  await expect(people.chips).toHaveText([/организатор/, /guest@far\.example/]);
});

test('a double tap takes one item of a list, and not the next one too', async ({ page }) => {
  const form = await openNewEvent(page);
  await awaitLateEffects(page);
  // Before anybody is invited: the times at which all are free would push the reminders down.
  await form.addReminder.click();
  // Two reminders are there at this point. When the first goes, the second may move under the
  // finger, and the other tap of the pair must not delete it as well.
  await tapTwice(page, form.deleteReminder.first());
  await expect(form.deleteReminder).toHaveCount(1);

  const people = new AttendeesRow(page);
  await people.input.click();
  // The second option is taken because others follow it, one of which could slide into its place
  // between the taps.
  await tapTwice(page, people.options.nth(1));
  await expect(people.chips).toHaveCount(2);
  await people.type('b@far.example');
  await people.type('c@far.example');
  // The chips are now the organizer, the chosen contact, b and c. Removing b may bring c under the
  // finger, so c must still be there afterwards, while the pattern /./ accepts whoever the contact
  // was.
  await tapTwice(page, people.picker.getByRole('button', { name: 'Удалить: b@far.example' }));
  await expect(people.chips).toHaveText([/организатор/, /./, /c@far\.example/]);
});

test('an answer that changes the suggestions under a finger invites nobody else', async ({ page }) => {
  await openNewEvent(page);
  await awaitLateEffects(page);
  const people = new AttendeesRow(page);
  await people.input.tap();
  // The place of the first option is measured before the text changes. The finger goes down there
  // later, 60 pixels from the left and 20 from the top, whichever person is shown by then.
  const { x = 0, y = 0 } = (await people.options.first().boundingBox()) ?? {};
  const finger = await getFinger(page, y + 20);
  // The handler only passes the route on and does not answer it, so the search hangs until
  // fallback is called. That fixes the order of events: finger down, new answer, finger up.
  const asked = new Promise<Route>((resolve) => void page.route('**/smart/suggest*', resolve));
  await people.input.fill('и');
  const search = await asked;
  // While the search hangs, the list already offers Мария for "и". The finger goes down on her,
  // and the released answer then puts Иван in her place.
  await expect(people.options.first()).toContainText('Мария');
  await finger('touchStart', x + 60);
  await search.fallback();
  await expect(people.options.first()).toContainText('Иван');
  await finger('touchEnd');
  // Lifting the finger must have chosen neither of them. This click then invites Иван, and exactly
  // two chips prove that nobody came along with him.
  await people.options.first().click();
  await expect(people.chips).toHaveText([/организатор/, /Иван/]);
});

test('whoever is typed before the phone knows its own account is found, and nobody else', async ({
  page,
  host,
}) => {
  // The query for the account is held before the page opens, and the name is typed while it hangs.
  // The search therefore starts without knowing whose address book to ask.
  const release = await host.hold('UserQuery');
  const asked = page.waitForRequest(/\/ab\/smart/);
  await page.goto('/#/create');
  const people = new AttendeesRow(page);
  await people.input.fill('Зимина');
  release();
  // The first request to the address book has to carry the account's address, which shows that it
  // waited for the released query instead of leaving without it.
  expect(new URL((await asked).url()).searchParams.get('email')).toBe(host.email);
  // An empty list would also contain nobody but "Зимина", so the count of others means something
  // only once an option is visible.
  await expect(people.options.first()).toBeVisible();
  await expect(people.options.filter({ hasNotText: 'Зимина' })).toHaveCount(0);
});

test('a contact whom the address book offers for a part of the text drops nobody else whom it names', async ({
  page,
}) => {
  const { form } = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.input.click();
  await expect(people.options.first()).toBeVisible();
  // From here on the address book is asked for "Олег" whatever was typed, so it offers people who
  // do not match the whole text. Changing the request rather than the answer keeps the answer in
  // the server's own form.
  await page.route('**/smart/suggest*', (route) => {
    const url = new URL(route.request().url());
    url.searchParams.set('search', 'Олег');
    return route.fallback({ url: url.href });
  });
  // The text is a complete address of its own, so choosing the offered contact invites both, the
  // address first, and empties the input.
  await people.input.fill('guest@far.example');
  await people.options.first().click();
  await expect(people.chips).toHaveText([/организатор/, /guest@far\.example/, /./]);
  await expect(people.input).toHaveValue('');

  // The space makes this no valid address. The contact still becomes the fourth chip, but the text
  // stays in the input with an error, so that whoever was meant is not lost silently.
  await people.input.fill('ivan@ far.example');
  await people.options.first().click();
  await expect(people.chips).toHaveCount(4);
  await expect(people.input).toHaveValue('ivan@ far.example');
  await expect(form.getByRole('alert')).toHaveText('Неверный формат почты');
});

test('"back" closes the suggestions and the menus of the people, and keeps what is typed', async ({
  page,
  host,
}) => {
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.type(DENIS);
  await people.input.fill('Крыл');
  await expect(people.options.first()).toBeVisible();
  await host.deliver('BackPressed');
  await expect(people.options).toHaveCount(0);
  // Opening the input again shows that "back" closed the list without discarding the unfinished
  // text.
  await people.add.click();
  await expect(people.input).toHaveValue('Крыл');
  await form.title.click();

  const menu = page.getByRole('dialog', { name: 'Права участников' });
  await page.getByRole('button', { name: 'Права участников' }).click();
  await expect(menu).toBeVisible();
  // The same signal closes the menu and nothing beneath it: both chips are still there, and the
  // unfinished "Крыл" has not become a guest.
  await host.deliver('BackPressed');
  await expect(menu).toHaveCount(0);
  await expect(people.chips).toHaveCount(2);
});

test('a tap on the end of a name tells more of the person, and removes nobody', async ({ page, host }) => {
  const people = new AttendeesRow(page);
  await openEvent(page, host, 'Обсуждение макетов');
  const cross = people.getChip('Ольга Крылова').getByRole('button', { name: 'Удалить' });
  const { x = 0, y = 0, height = 0 } = (await cross.boundingBox()) ?? {};
  // Eight pixels left of the cross and halfway down it, the finger is on the end of the name. The
  // tooltip with her address must open there, and the chip must stay.
  await page.touchscreen.tap(x - 8, y + height / 2);
  await expect(page.getByRole('tooltip')).toContainText(OLGA);
  await expect(people.getChip('Ольга Крылова')).toBeVisible();
});

test('an address left in the input is saved, and a removal does not reach the next event', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  const people = new AttendeesRow(page);
  await openEvent(page, host, 'Обсуждение макетов');
  await people.remove('Ольга Крылова');
  await people.add.click();
  // The address is only filled in, with no Enter. Moving to the title has to turn it into a guest
  // before the save.
  await people.input.fill(DENIS);
  await form.title.click();
  await form.save.click();
  await expect
    .poll(async () => (await findMeeting(host, 'Обсуждение макетов'))?.guests)
    .toEqual([DARYA, DENIS]);
  // The server has the change before the page has left the form.
  await expect(page).toHaveURL(/#\/agenda/);
  await openEvent(page, host, 'Планёрка', 1);
  // Another event with the same guest is opened in the same page, so a removal remembered by
  // person rather than by event would show here as a missing chip.
  await expect(people.getChip('Ольга Крылова')).toBeVisible();
});

test('a tap elsewhere invites the typed address, and does what it is meant for', async ({ page, host }) => {
  const form = new EventPageScreen(page);
  const people = new AttendeesRow(page);
  await openEvent(page, host, 'Проверить смету');
  // count reads the page at once without waiting, so the form has to be ready first. Otherwise the
  // later comparison with count + 1 could start from zero.
  await form.addReminder.waitFor();
  const count = await form.reminderTimes.count();
  await people.input.fill('new@outside.example');
  // One tap has two effects: leaving the input invites the address, and the button still adds its
  // reminder, even if the new chip shifts the layout.
  await form.addReminder.tap();
  await expect(people.getChip('new@outside.example')).toBeVisible();
  await expect(form.reminderTimes).toHaveCount(count + 1);
});

test('one tap on "save" invites the typed address and saves', async ({ page, host }) => {
  const form = await openNewEvent(page);
  await form.title.fill('Совет');
  await new AttendeesRow(page).input.fill(DENIS);
  await expect(form.save).toBeDisabled();
  const { x = 0, y = 0 } = (await form.save.boundingBox()) ?? {};
  // The button is disabled while the address is unfinished, and a locator's tap would wait for it
  // to become enabled. A raw touch at its coordinates acts as a finger does, so the form has to
  // invite and save from that single touch.
  await page.touchscreen.tap(x + 20, y + 20);
  await expect.poll(async () => (await findMeeting(host, 'Совет'))?.guests).toEqual([DENIS]);
});

test('nobody can be added to an event that is just being saved', async ({ page, host }) => {
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.type(DENIS);
  await form.title.fill('Совет');
  // Holding the request keeps the form in the middle of saving, and the disabled title below
  // confirms that this state has been reached.
  await host.hold('CreateEvent');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  const link = await people.add.boundingBox();
  // A plain mouse click at the measured place is used because a locator's click would wait for the
  // link to become usable, which might be only after the save.
  await page.mouse.click(Number(link?.x) + 20, Number(link?.y) + 10);
  expect(await people.input.count()).toBe(0);
});

test('the answers to an event follow it when it is moved elsewhere, and to another time and back', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  const people = new AttendeesRow(page);
  const { uid, calendar } = await openEvent(page, host, 'Обсуждение макетов');
  await expect(people.getChip('Дарья Зимина')).toContainText('Не идёт');
  // The event moves to 18:00 without this page taking part, and the page learns of it only through
  // the "Poll" signal below. The move cancels the earlier refusal, so "Не идёт" becomes "Решает".
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    {
      uri: { uid, calendar: calendar.uid },
      event: { from: '2027-03-17T18:00:00+03:00', to: '2027-03-17T19:00:00+03:00' },
    },
  );
  await host.deliver('Poll');
  await expect(people.getChip('Дарья Зимина')).toContainText('Решает');
  await expect(form.startTime).toHaveValue('18:00');
  // An answer holds for the saved hour only. At an unsaved 20:00 the chip tells whether she is
  // free, and back at 18:00 it shows the answer again without a save.
  await form.startTime.fill('20:00');
  await expect(people.getChip('Дарья Зимина')).toContainText('Свободен');
  await form.startTime.fill('18:00');
  await expect(people.getChip('Дарья Зимина')).toContainText('Решает');
});

test('over a keyboard the last suggestion can be swiped to and tapped', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 480 });
  await page.goto('/#/calendar/edit/WORK');
  const group = page.getByRole('group', { name: 'Доступ к редактированию' });
  await group.getByRole('button', { name: 'Добавить' }).click();
  await page.setViewportSize({ width: 320, height: 250 });
  await group.getByRole('combobox').fill('ол');
  const options = page.getByRole('option');
  // A fourth option proves that the list is filled and long enough to need a swipe at this height.
  await expect(options.nth(3)).toBeAttached();
  // One swipe covers 90 pixels in about 160 ms and may not reach the end, so swipe and check are
  // repeated together until the last option is in sight.
  await expect(async () => {
    await drag(page, { x: 160, y: 160 }, { x: 160, y: 70 }, { steps: 10, stepMs: 16 });
    const isInSight = await options.last().evaluate((option) => {
      const { x, y, width, height } = option.getBoundingClientRect();
      // The element at the option's centre must be the option or something within it. Its
      // rectangle alone would not tell whether a footer or the edge of the list covers it.
      return option.contains(document.elementFromPoint(x + width / 2, y + height / 2));
    });
    expect(isInSight).toBe(true);
  }).toPass({ intervals: [200] });
  // The name is read before the tap, since the list may be gone once the option is taken.
  const name = await options.last().locator('div > div').first().innerText();
  // The first tap may only stop a list that still rolls.
  await expect(async () => {
    // isVisible answers at once, so a round in which the earlier tap has already closed the list
    // goes straight on to the check of the group.
    if (await options.last().isVisible()) await options.last().tap({ timeout: 1000 });
    await expect(group).toContainText(name, { timeout: 1000 });
  }).toPass();
});

test('a busy colleague is marked, and an offered time frees him', async ({ page }) => {
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await form.startTime.fill('16:00');
  // The address is typed in capitals and must still lead to the colleague's busy times.
  await people.type(DENIS.toUpperCase());
  await expect(people.chips.last()).toContainText('Занят');
  await form.title.click();
  await expect(page.getByText(/участника? заняты?\./)).toBeVisible();
  await expect(people.slots).toHaveCount(4);
  // Taking the first offered time moves the event to 18 March. Organizer and guest are then both
  // free, and with nobody busy the offers disappear.
  await people.slots.first().click();
  await expect(form.startDate).toHaveValue('2027-03-18');
  await expect(people.chips).toHaveText([/Свободен/, /Свободен/]);
  await expect(people.slots).toHaveCount(0);
});

test('what a failed save was to do to the guests, and was put back, they never hear of', async ({
  page,
  host,
}) => {
  await createMeeting(host, 'Совет', [DARYA, OLGA]);
  // Both accept beforehand, because only an existing answer can show whether a guest was asked
  // again.
  for (const guest of [DARYA, OLGA]) await answerAs(host, guest, 'Совет', 'ACCEPTED');
  await openEvent(page, host, 'Совет');
  const [form, people] = [new EventPageScreen(page), new AttendeesRow(page)];
  await people.remove('Дарья Зимина');
  await form.startTime.fill('21:00');
  // The removal and the move to 21:00 go into a save that fails with 503. The form keeps them and
  // offers to repeat.
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 503 });
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  // The guest and the hour are put back by hand, and the new place is the one change left. The
  // next save must send the net result, not the steps of the failed attempt.
  await people.add.click();
  await people.type(DARYA);
  await form.startTime.fill('20:00');
  await form.place.fill('Дома');
  await form.save.click();
  await expect(form.form).toHaveCount(0);
  expect(await findEvent(host, 'Совет')).toMatchObject({ location: { description: 'Дома' } });
  // Both a new invitation and another hour would ask them anew.
  for (const guest of [DARYA, OLGA])
    expect(await findMeeting(host, 'Совет', guest)).toMatchObject({ status: 'ACCEPTED' });
});

test('who opens an event again after a failed move sees who is busy at the new hour', async ({
  page,
  host,
}) => {
  await createMeeting(host, 'Совет', [DENIS]);
  const event = await openEvent(page, host, 'Совет');
  const [form, people] = [new EventPageScreen(page), new AttendeesRow(page)];
  await form.startDate.fill('2027-03-17');
  await form.startTime.fill('16:00');
  // The move to 16:00 on 17 March never reaches the server. The form opened again below must show
  // it nevertheless, and ask who is busy at that hour rather than at the saved one.
  await leaveFailingSave(form, host);
  await goTo(page, getEditRoute(event));
  await expect(people.getChip('Денис Соколов')).toContainText('Занят');
  await expect(people.slots).toHaveCount(4);
});

test.describe('a phone in Los Angeles with an account in Auckland', () => {
  test.use({ timezoneId: 'America/Los_Angeles' });

  // The busy times must come out the same whether the current time follows the account or the
  // phone, so the flag is tried both ways.
  for (const clock of ['account', 'phone']) {
    test(`a colleague is busy by the account’s day, while "now" is the ${clock}’s`, async ({
      page,
      host,
      now,
    }) => {
      await host.seed({ now, timezone: 'Pacific/Auckland' });
      const zones = { ...ACCOUNT_ZONE_FEATURES, 'use-user-timezone-for-current-time': clock === 'account' };
      await host.change({ features: { ...ATTENDEE_FEATURES, ...zones } });
      // 16:00 on 17 March in Auckland is still 20:00 on 16 March in Los Angeles. Asking for the
      // phone's day would miss the hour at which the colleague is busy.
      await openNewEvent(page, 'from=2027-03-17T16:00&to=2027-03-17T17:00');
      const people = new AttendeesRow(page);
      await people.type(DENIS);
      await expect(people.chips.last()).toContainText('Занят');
    });
  }
});

for (const [reason, fault] of [
  ['the server fails', { kind: 'graphql-error', value: { message: 'internal' } }],
  // As without a network.
  ['the answer names nobody', { kind: 'body', value: '{"data":{"freebusy":[]}}' }],
] as const) {
  test(`nobody is called free when ${reason}, until the network is back`, async ({ page, host }) => {
    const form = await openNewEvent(page);
    const people = new AttendeesRow(page);
    await people.type(DENIS);
    // The guest is first seen as busy, so there is an old label that the failed answer for the new
    // hour has to clear.
    await expect(people.chips.last()).toContainText('Занят');
    await host.fail({ request: 'FreebusyQuery', ...fault });
    // The wait starts before the hour changes, so the answer cannot be missed. postData is null
    // for a request without a body, hence the empty string.
    const answered = page.waitForResponse((response) =>
      /FreebusyQuery/.test(response.request().postData() ?? ''),
    );
    await form.startTime.fill('16:00');
    await answered;
    await people.add.or(people.input).click();
    await expect(people.chips).toHaveCount(2);
    await expect(people.picker).not.toContainText(/Свободен|Занят/);
    await expect(people.slots).toHaveCount(0);
    await host.repair();
    // Going offline and back makes the browser announce that the network has returned. With the
    // fault already repaired, this alone must make the page ask again, with no reload or edit.
    await page.context().setOffline(true);
    await page.context().setOffline(false);
    await expect(people.picker).toContainText(/Свободен|Занят/);
  });
}

test('an address that cannot be invited is told, as it keeps the event from being saved', async ({
  page,
  host,
}) => {
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  const refusal = form.form.getByRole('alert');
  await form.title.fill('Совет');
  // Faster than the pause after which typing counts as finished.
  await people.input.fill('ivan@far');
  // With force the click skips the wait for an enabled button. It tries to save while the half
  // address is still in the input, and the check of the requests further down shows that nothing
  // was sent.
  await form.save.click({ force: true });
  await people.type('mailto:ivan@far.example');
  await expect(refusal).toHaveText('Неверный формат почты');
  await expect(people.input).toHaveAccessibleDescription('Неверный формат почты');
  await expect(form.save).toBeDisabled();
  await people.type('ivan@far.example');
  await expect(refusal).toHaveCount(0);
  await expect(people.chips).toHaveCount(2);
  await expect(form.save).toBeEnabled();

  // Each part has its own fate: OLEG is invited as the third chip, the malformed address stays to
  // be corrected, and the link is dropped without inviting the address inside it.
  await people.paste(`Анна:anna@far.example, ${OLEG}; https://far.example/?to=a@far.example`);
  await expect(people.chips).toHaveCount(3);
  await expect(people.input).toHaveValue('Анна:anna@far.example');
  await expect(refusal).toHaveText('Неверный формат почты');
  await expect(form.save).toBeDisabled();
  // Choosing one of the usual contacts would drop her without a word.
  await expect(people.options).toHaveCount(0);

  await people.input.fill('');
  // The good address becomes the fourth chip, and only the part that cannot be read stays behind.
  await people.paste(`${DENIS}, anna@ far.example`);
  await expect(people.chips).toHaveCount(4);
  await expect(people.input).toHaveValue('anna@ far.example');
  await expect(refusal).toHaveText('Неверный формат почты');

  for (const [text, refused] of [
    ['Анна:anna@far.example, Пётр:petr@far.example', 'Неверный формат почты'],
    ['anna@far,example', 'Неверный формат почты'],
    // While it is typed, a name finds people. Left behind, it would be a guest whom nobody has invited.
    ['Анна', 'Укажите почту'],
  ] as const) {
    // Leaving the input with such a text must neither invite a part of it nor change it. The comma
    // in "anna@far,example" gives two halves, neither of them an address.
    await people.input.fill(text);
    await form.title.click();
    await expect(refusal).toHaveText(refused);
    await expect(people.input).toHaveValue(text);
    await expect(form.save).toBeDisabled();
  }
  expect((await host.read('request')).filter(({ name }) => name === 'CreateEvent')).toEqual([]);
  // As asked for: the name stands before it, and is no part of it.
  await people.paste('anna@far.example');
  await expect(people.chips.last()).toHaveText(/^anna@far/);
  await expect(people.input).toHaveValue('');

  // The address becomes the sixth chip while the surname remains as a search. Choosing OLGA then
  // uses up the surname, so the seventh chip also clears the input's claim on the save.
  await people.type('Крылова, petr@far.example');
  await expect(people.chips).toHaveCount(6);
  await expect(people.input).toHaveValue('Крылова');
  await people.options.filter({ hasText: OLGA }).click();
  await expect(people.chips).toHaveCount(7);
  await expect(refusal).toHaveCount(0);
  await expect(form.save).toBeEnabled();
});

test("in a colleague's calendar she is the organizer, also of a copy, and the user takes no part", async ({
  page,
  context,
  host,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  const features = { 'show-copy-button': true, 'open-in-new-webview-enabled': false };
  await host.change({ features: { ...ATTENDEE_FEATURES, ...features } });
  await openNewEvent(page);
  const form = new EventPageScreen(page);
  const people = new AttendeesRow(page);
  // Used before saving and again on the copy. Exactly two chips, with the owner of the calendar as
  // organizer, mean that the user is not among them.
  const expectPeople = () => expect(people.chips).toHaveText([/Ольга Крылова.*организатор/, /Олег Белов/]);
  await form.title.fill('Совет');
  await form.choose(form.calendar, /Маяк/);
  await people.type(OLEG);
  await expectPeople();
  await people.chooseFromMenu('Копировать список', 'Копировать всех');
  await expect(page.getByText('Участники скопированы')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(`${OLGA}; ${OLEG}`);
  await form.getButton('Сохранить').click();
  // Leaving the form shows that the save is through, so the event can be looked up directly for
  // its copy.
  await expect(page).toHaveURL(/#\/agenda/);

  const { uid, calendar } = await findEvent(host, 'Совет');
  const copied = page.waitForResponse((response) => /"FetchEvent"/.test(response.request().postData() ?? ''));
  await goTo(page, `/create?eventToCopyUID=${uid}&eventToCopyCalendarUID=${calendar.uid}`);
  await copied;
  await expect(form.save).toBeEnabled();
  await expectPeople();
});

test('a meeting of two names itself, unless it has a name', async ({ page, host }) => {
  await host.change({ features: { 'auto-generate-one-on-one-name': true } });
  const form = await openNewEvent(page);
  const people = new AttendeesRow(page);
  await people.pick('Олег Белов', OLEG);
  // The generated title needs just the organizer and one guest. A third person empties it again,
  // since it no longer fits.
  await expect(form.title).toHaveValue(/^1:1 Олег Белов × ./);
  await people.type(OLGA);
  await expect(form.title).toHaveValue('');
  await form.title.fill('Своё');
  // Removing a guest brings the meeting back to two, which would call for a generated title, but
  // one typed by the user must survive.
  await people.getChip('Олег Белов').getByRole('button').click();
  await expect(people.chips).toHaveCount(2);
  await expect(form.title).toHaveValue('Своё');
});

test('without a network the stored address book is searched', async ({ page, host }) => {
  test.slow();
  // The order matters: preloading is switched on before the page syncs, and the network goes only
  // after that, so the address book is already stored when it is searched.
  await switchOnOfflineMode(host, { 'foundation-preload-ab': true });
  await openSynced(page);
  await loseNetwork(host, page);
  await goTo(page, '/create');
  const people = new AttendeesRow(page);
  await people.pick('Зимина', 'Дарья Зимина');
  await expect(people.getChip('Дарья Зимина')).toBeVisible();
});

test('contacts that a login page has kept away are missed aloud, and an address does without them', async ({
  page,
  host,
}) => {
  await openNewEvent(page);
  // The address book answers with a web page instead of data, as happens when a login page steps
  // in. The form is already open, so only the contacts are affected.
  await host.fail({ request: '/host/api/api/v1/ab/*', kind: 'body', value: '<!doctype html>' });
  const people = new AttendeesRow(page);
  const notice = page.getByText('Не удалось загрузить Контакты');
  await people.input.fill('Ольга');
  await expect(notice).toBeVisible();
  await expectAccessible(page);
  // A whole address needs no contacts: it is invited all the same, and the notice goes away with
  // the search that had failed.
  await people.type(OLGA);
  await expect(people.chips).toHaveCount(2);
  await expect(notice).toBeHidden();
});

test("the suggestions stay clear of the form's footer as the list of guests grows", async ({ page }) => {
  await page.setViewportSize({ width: 360, height: 640 });
  await openNewEvent(page);
  const people = new AttendeesRow(page);
  // Three guests make the row taller and push the input down, which leaves less room for the list
  // before the footer.
  for (const email of [OLEG, OLGA, DENIS]) await people.type(email);
  await people.input.fill('а');
  await expect(page.getByRole('listbox', { name: 'Контакты' })).toBeInViewport({ ratio: 1 });
});

test('a question over the form is not covered by suggestions', async ({ page }) => {
  await page.goto('/#/create');
  const row = new AttendeesRow(page);
  await row.type('a@b.ru');
  await expect(row.options.first()).toBeVisible();
  // Changing only the hash keeps the page alive, so the form with its new guest can still ask
  // whether to stay. The open suggestions must make way for that question.
  await page.evaluate(() => location.assign('#/inbox'));
  await expect(page.getByRole('button', { name: 'Остаться' })).toBeVisible();
  await expect(row.options).toHaveCount(0);
});
