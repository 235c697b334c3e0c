/*
 * Drives the event form and the list of drafts in a browser against a test host, and checks when a
 * draft is stored, changed, turned into an event or dropped. Tests prepare the host with features,
 * stored drafts, failures or held requests, act through the screen objects, then read drafts and
 * events back. The drafts of an account are one JSON object under one store key, which the helpers
 * and the page both use. A failure or a hold has to be set before the click that sends the
 * request, and `hold` returns the function that lets the answer go.
 */
import type { Page } from '@playwright/test';
import { ACCOUNT_ZONE_FEATURES } from '../event-form/open-new-event';
import { switchOnOfflineMode } from '../offline/offline-mode';
import { planner, readBusy } from '../rooms/rooms-test';
import { AttachmentsScreen } from '../screens/attachments-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { desk, Phone } from '../screens/phone';
import { PlannerScreen } from '../screens/planner-screen';
import type { TestHost } from '../support/native-host';
import { expect, test } from './pages-test';
import { changeElsewhere, countRequests, findEvent, getEditRoute, readEvents } from './server-events';

test.use(desk);
// Runs before each test body, so a body can still set the features anew, as the test without
// drafts does by giving false for this flag.
test.beforeEach(({ host }) => host.change({ features: { draft_event_enable: true } }));

const title = 'Чай с соседями';
const getKey = (host: TestHost) => `${host.email}__draft`;

/**
 * A missing entry counts as no drafts, but one that is not valid JSON makes this throw. The type
 * names the title alone; other fields of a draft are still there at run time, and some tests look
 * for them.
 */
async function readDrafts(host: TestHost): Promise<Record<string, { title: string }>> {
  return JSON.parse((await host.getStore())[getKey(host)] ?? '{}');
}

/**
 * Titles come in the order in which the drafts were added, as object keys do unless they look like
 * integers. Tests that expect several titles rely on that order.
 */
const readTitles = async (host: TestHost) =>
  Object.values(await readDrafts(host)).map((draft) => draft.title);

/**
 * The given fields are spread last and win over the defaults. Their type is a bare object, so a
 * test can also put in values that no sound draft has, such as null for an attendee.
 */
function makeDraft(fields: object) {
  // One hour, with the zone written out as UTC. Tests about time zones pass times without a zone
  // instead.
  const times = { from: '2027-03-18T07:00:00.000Z', to: '2027-03-18T08:00:00.000Z' };
  return {
    ...times,
    title,
    attendees: [],
    attaches: [],
    calendar: { uid: '', color: '#4c84f0', type: 'PERSONAL' },
    ...fields,
  };
}

/** The list of drafts, and over it a form. */
async function openForm(page: Page, query = '') {
  // The list is opened first and the form as a popup over it, so a test can look at the form
  // through `phone.popup` and at the list through `phone.calendar`. Waiting for an enabled save
  // button keeps tests from acting on a form that is not ready.
  const phone = new Phone(page);
  await phone.open('/draft');
  await phone.openPopup(`/create${query}`);
  const form = new EventPageScreen(phone.popup);
  await expect(form.save).toBeEnabled();
  // The match has to be exact: by default a role name matches as a substring, and "Сохранить" is
  // also the start of "Сохранить черновик".
  const answer = (name: string) => phone.alert.getByRole('button', { name, exact: true }).click();
  return { phone, form, answer };
}

// The first "back" is delivered straight into the last frame of the page, right after the typing;
// the second goes through `pressBack`. The wording of the question tells a new draft from a
// changed one.
test('"back" keeps a draft, which is found again, changed and made an event', async ({ page, host }) => {
  const { phone, form, answer } = await openForm(page);
  await form.title.fill(title);
  // Before the form has handed the letters on.
  await page
    .frames()
    .pop()
    ?.evaluate(() => window.hostView?.deliver('BackPressed'));
  await expect(phone.alert).toContainText('Сохранить черновик события?');
  await answer('Сохранить');
  await expect(phone.glass.getByText('Черновик сохранен')).toBeVisible();
  await expect(phone.popups).toHaveCount(0);

  await phone.calendar.getByRole('button', { name: title }).click();
  await form.place.fill('Во дворе');
  await phone.pressBack();
  await expect(phone.alert).toContainText('Сохранить изменения в черновике?');
  await answer('Сохранить');
  await expect(phone.popups).toHaveCount(0);
  // One title and not two: the second save replaced the stored draft instead of adding another.
  await expect.poll(() => readTitles(host)).toEqual([title]);
  // What the user typed must not get into the host's log. Joining the entries lets one check cover
  // them all.
  expect((await host.getLog()).join()).not.toContain(title);

  await phone.calendar.getByRole('button', { name: title }).click();
  await expect(form.place).toHaveValue('Во дворе');
  await form.save.click();
  // The text of the empty list shows that the draft went away when its event was made.
  await expect(phone.calendar.getByText('Здесь будут ваши черновики событий')).toBeVisible();
  // For arrays, toMatchObject also demands the same length, so a second event with this title
  // would fail here.
  expect(await readEvents(host, title)).toMatchObject([{ location: { description: 'Во дворе' } }]);
});

// The title stays empty and no guest is picked from the options, so the text left in the input has
// to be reason enough for the question.
test('a guest who has only been typed is worth a draft', async ({ page }) => {
  const { phone } = await openForm(page);
  const people = new AttendeesRow(phone.popup);
  await people.input.fill('guest@far.example');
  await expect(people.options).toHaveCount(0);
  await phone.pressBack();
  await expect(phone.alert).toContainText('Сохранить черновик события?');
});

test('a failed save, unless it was refused, offers a draft, which joins those that another web view has stored', async ({
  page,
  host,
}) => {
  const { phone, form, answer } = await openForm(page);
  // The other draft is stored after the form has opened. A save that wrote back what the page had
  // read at its start would lose it.
  await host.store({ [getKey(host)]: JSON.stringify({ other: makeDraft({ title: 'Другой' }) }) });
  // An error of type "forbidden" is a refusal: the form shows a message and offers no draft. The
  // second failure below has no type and leads to the offer.
  await host.fail({
    request: 'CreateEvent',
    kind: 'graphql-error',
    value: { message: 'no_access', type: 'forbidden' },
  });
  await form.title.fill(title);
  await form.save.click();
  await expect(phone.popup.getByText('Не смогли сохранить событие')).toBeVisible();
  // Clears the refusal first, so that the second save meets the other error alone.
  await host.repair();
  await host.fail({ request: 'CreateEvent', kind: 'graphql-error', value: { message: 'refused' } });
  await form.save.click();
  await expect(phone.alert).toContainText('Похоже, пропал интернет');
  await answer('Сохранить черновик');
  await expect(phone.popups).toHaveCount(0);
  await expect.poll(() => readTitles(host)).toEqual(['Другой', title]);
});

test('a creation whose answer is lost leaves no draft beside its event', async ({ page, host }) => {
  const { phone, form, answer } = await openForm(page);
  // With a lost answer the host does make the event, but the page sees a failure. The tests below
  // confirm this by counting one event while the form still offers to try again.
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
  await form.title.fill(title);
  await form.save.click();
  await expect(phone.alert).toContainText('Похоже, пропал интернет');
  // The list has not heard yet that the event was made.
  const found = await host.hold('FetchEvent');
  await answer('Сохранить черновик');
  await expect(phone.popups).toHaveCount(0);
  await expect(phone.calendar.getByRole('button', { name: title })).toBeVisible();
  found();
  // The draft was in the list while FetchEvent was held. Once that answer comes, the page can see
  // that the event exists and drops the draft.
  await expect.poll(() => readTitles(host)).toEqual([]);
  expect(await readEvents(host, title)).toHaveLength(1);
});

// Makes two tests that differ in how the failure shows and how the user leaves: with drafts an
// alert offers to keep one, without them the form itself has a button to try again and asks before
// it closes.
for (const hasDrafts of [true, false]) {
  test(`a creation whose answer is lost leaves no event to whoever then wants none, ${hasDrafts ? 'nor a draft' : 'without drafts'}`, async ({
    page,
    host,
  }) => {
    await host.change({ features: { draft_event_enable: hasDrafts } });
    const { phone, form, answer } = await openForm(page);
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    await form.title.fill(title);
    await form.save.click();
    const failure = hasDrafts ? phone.alert : form.getButton('Повторить');
    await expect(failure).toBeVisible();
    // The event must be there at this point, or the zero at the end would prove nothing.
    expect(await readEvents(host, title)).toHaveLength(1);
    await host.repair();
    if (hasDrafts) await answer('Не сохранять');
    else {
      await phone.pressBack();
      await form.getButton('Уйти').click();
    }
    await expect(phone.popups).toHaveCount(0);
    // The popup can close before the event is gone, so the count is polled.
    await expect.poll(() => readEvents(host, title)).toHaveLength(0);
  });
}

test('nor to whoever leaves a form that came filled in, whichever way they go', async ({ page, host }) => {
  const route = `/create?title=${encodeURIComponent(title)}`;
  // Brings a form to the state where its event exists but the form does not know it. It expects
  // exactly one event with the title, so none may be left from an earlier round.
  const loseAnswer = async (form: EventPageScreen) => {
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    await form.save.click();
    await expect(form.getButton('Повторить')).toBeVisible();
    expect(await readEvents(host, title)).toHaveLength(1);
    await host.repair();
  };
  const phone = new Phone(page);
  await phone.open();
  // The title comes from the route and nothing is typed, so "back" closes this form without a
  // question. The event must be taken back all the same.
  await phone.openPopup(route);
  await loseAnswer(new EventPageScreen(phone.popup));
  await phone.pressBack();
  await expect(phone.popups).toHaveCount(0);
  // Has to reach zero before the second round, which counts the events with the same title again.
  await expect.poll(() => readEvents(host, title)).toHaveLength(0);

  // Here the form is the whole page and not a popup, and a message from the host takes the user to
  // the agenda instead of "back".
  await page.goto(`/#${route}`);
  await loseAnswer(new EventPageScreen(page));
  await host.deliver('OpenAgendaView');
  await expect(page).toHaveURL(/#\/agenda/);
  await expect.poll(() => readEvents(host, title)).toHaveLength(0);
});

test('nor to whoever then deletes the draft', async ({ page, host }) => {
  await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
  // The uid in the query is the key under which the draft was stored above.
  const { phone, form } = await openForm(page, '?draftUid=one');
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  expect(await readEvents(host, title)).toHaveLength(1);
  await host.repair();
  // Deleting the draft has to take back the event too, which the lost request made from it.
  await form.getButton('Удалить').click();
  await expect(phone.popups).toHaveCount(0);
  await expect.poll(() => readEvents(host, title)).toHaveLength(0);
});

test('a draft that is kept while its event is being made goes when that is done', async ({ page, host }) => {
  // With this feature off the form opens in the same web view as the calendar. It is therefore
  // looked up in `phone.calendar`, and the page lives on after the form is left, so it can still
  // handle a late answer.
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  await phone.open();
  await phone.calendar.getByText('Обед с Олегом').waitFor();
  await phone.goTo('/create');
  const form = new EventPageScreen(phone.calendar);
  await form.title.fill(title);
  const answer = await host.hold('CreateEvent');
  await form.save.click();
  // A disabled title shows that the save is under way. Without this wait "back" could come before
  // the save and bring up the ordinary question.
  await expect(form.title).toBeDisabled();
  await phone.pressBack();
  await expect(phone.alert).toContainText('Событие уже отправлено и может появиться в календаре');
  await phone.alert.getByRole('button', { name: 'Сохранить', exact: true }).click();
  // The draft has to be in the store before the held answer is let go; otherwise the empty list
  // expected below could be the one from before it was saved.
  await expect.poll(() => readTitles(host)).toEqual([title]);
  await expect(form.title).toHaveCount(0);
  answer();
  await expect.poll(() => readTitles(host)).toEqual([]);
  expect(await readEvents(host, title)).toHaveLength(1);
  await expect(phone.calendar.getByText(title)).toBeVisible();
});

test('the answer to a creation that was left takes no draft from the next form', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  await phone.open('/draft');
  const form = new EventPageScreen(phone.calendar);
  const answer = await host.hold('CreateEvent');
  // The title is given in the route, so leaving during the save brings up no question and keeps no
  // draft.
  await phone.goTo(`/create?title=${encodeURIComponent(title)}`);
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);

  await phone.goTo('/create');
  await expect(form.save).toBeEnabled();
  await form.title.fill('Чай с пирогом');
  await form.title.blur();
  // The answer to the first creation arrives while the second form holds typed text. That form
  // must still count as changed, which the question after "back" shows.
  answer();
  await expect(phone.glass.getByText('Событие создано')).toBeVisible();
  await phone.pressBack();
  await expect(phone.alert).toContainText('Сохранить черновик события?');
});

test('a draft that was worked on while its event is being made stays', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
  const phone = new Phone(page);
  await phone.open('/draft');
  const form = new EventPageScreen(phone.calendar);
  const openDraft = () => phone.calendar.getByRole('button', { name: title }).click();
  await openDraft();
  const answer = await host.hold('CreateEvent');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);

  // The same draft is opened again while its first creation is still held, and is stored with new
  // words. The late answer belongs to the old words and must not remove it.
  await openDraft();
  await form.title.fill('Чай с пирогом');
  await phone.pressBack();
  await phone.alert.getByRole('button', { name: 'Сохранить', exact: true }).click();
  await expect.poll(() => readTitles(host)).toEqual(['Чай с пирогом']);
  answer();
  // The message shows that the answer has been handled. Without this wait the single read below
  // could pass before the page had a chance to drop the draft.
  await expect(phone.glass.getByText('Событие создано')).toBeVisible();
  expect(await readTitles(host)).toEqual(['Чай с пирогом']);
});

test('a draft that another web view has changed outlives the event made of its old words', async ({
  page,
  host,
}) => {
  await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
  // This page keeps the draft open with its old title, while a second page of the same browser
  // context changes and stores it.
  await page.goto('/#/create?draftUid=one');
  const old = new EventPageScreen(page);
  await expect(old.title).toHaveValue(title);
  const { phone, form, answer } = await openForm(await page.context().newPage(), '?draftUid=one');
  await form.title.fill('Чай с пирогом');
  await phone.pressBack();
  await answer('Сохранить');
  await expect.poll(() => readTitles(host)).toEqual(['Чай с пирогом']);
  await old.save.click();
  await expect.poll(() => readEvents(host, title)).toHaveLength(1);
  // Waits until the page has asked the host to close it, which comes at the end of its save. The
  // plain read after it then sees the final state of the drafts.
  await expect
    .poll(async () => (await host.getMessages('out')).map(({ name }) => name))
    .toContain('ClosePopup');
  expect(await readTitles(host)).toEqual(['Чай с пирогом']);
});

// In the first case nobody touches the event that the lost request made, so saving the draft again
// ends with that one event. In the second it gets a new title elsewhere, so it stays as it is and
// the draft makes an event of its own.
for (const [name, later] of [
  ['an untouched draft remembers a lost answer though its form is just left', undefined],
  ['an event that a lost request has made stays when somebody has gone on with it', 'Чай на двенадцать'],
] as const)
  test(name, async ({ page, host }) => {
    await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
    await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
    const { phone, form } = await openForm(page, '?draftUid=one');
    await form.save.click();
    await expect(form.getButton('Повторить')).toBeVisible();
    // The attempt has to be in the stored draft before the form is left, because the form opened
    // next learns of it from there.
    await expect.poll(async () => (await readDrafts(host)).one).toHaveProperty('unansweredAttempts');
    await host.repair();
    // The list has not heard yet that the event was made.
    const answer = await host.hold('FetchEvent');
    await phone.pressBack();
    await expect(phone.popups).toHaveCount(0);
    // The change is made while FetchEvent is held, so the page cannot have heard of it when the
    // draft is opened again.
    if (later) await changeElsewhere(host, await findEvent(host, title), { title: later });

    await phone.calendar.getByRole('button', { name: title }).click();
    await form.place.fill('Во дворе');
    answer();
    await form.save.click();
    await expect(phone.popups).toHaveCount(0);
    expect(await readEvents(host, title)).toMatchObject([{ location: { description: 'Во дворе' } }]);
    // Without a later title this counts the same event again. With one it finds the renamed event,
    // beside the one made from the draft.
    expect(await readEvents(host, later ?? title)).toHaveLength(1);
  });

test('drafts that cannot be shown cost the list only themselves', async ({ page, host }) => {
  // One sound draft among three broken ones: a title that is an object, a null attendee, and a
  // start at the very last moment that a JavaScript Date can hold, so that anything added to it
  // gives an invalid date.
  const drafts = {
    sound: makeDraft({}),
    title: makeDraft({ title: { text: title } }),
    people: makeDraft({ attendees: [null] }),
    times: makeDraft({ from: '+275760-09-13T00:00:00Z' }),
  };
  await host.store({ [getKey(host)]: JSON.stringify(drafts) });
  await page.goto('/#/draft');
  // Locators in assertions are strict. Two of the broken drafts carry this title as well, so a
  // button for either of them would make the match ambiguous and fail the test.
  await expect(page.getByRole('button', { name: title })).toBeVisible();
});

test('damaged drafts do not keep the next one from being stored', async ({ page, host }) => {
  // JSON that ends in the middle of a string and cannot be parsed. The page has to treat it as no
  // drafts and still store the new one.
  await host.store({ [getKey(host)]: '{"cut off' });
  const { phone, form, answer } = await openForm(page);
  await form.title.fill(title);
  await phone.pressBack();
  await answer('Сохранить');
  await expect(phone.popups).toHaveCount(0);
  await expect(phone.calendar.getByRole('button', { name: title })).toBeVisible();
});

test.describe('drafts that come too late', () => {
  test.use({ keepsStoreTimeout: true });

  test('show in their list all the same', async ({ page, host }) => {
    await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
    // The page is loaded before the delay is set, so the read that comes late is the one for the
    // list of drafts.
    await page.goto('/');
    await expect(page.getByRole('main')).toBeVisible();
    await host.fail({ message: 'ReadDataV2', kind: 'delay', value: 5000 });
    // Changing the hash moves to the list without loading the page again.
    await page.evaluate(() => location.assign('#/draft'));
    await expect(page.getByText('Здесь будут ваши черновики')).toBeVisible();
    await host.repair();
    await expect(page.getByRole('button', { name: title })).toBeVisible();
  });

  test('are not written over: the form stays and says so', async ({ page, host }) => {
    const stored = JSON.stringify({ other: makeDraft({ title: 'Другой' }) });
    await host.store({ [getKey(host)]: stored });
    // No stored draft has this uid, so the form opens empty.
    const { phone, form, answer } = await openForm(page, '?draftUid=unknown');
    await form.title.fill(title);
    // Set after the form has opened, so it is the read before the write that comes too late.
    // Without its result the page cannot know of the other draft, and writing would lose it.
    await host.fail({ message: 'ReadDataV2', kind: 'delay', value: 5000 });
    await phone.pressBack();
    await answer('Сохранить');
    await expect(phone.popup.getByText('Не смогли сохранить черновик')).toBeVisible();
    await expect(form.title).toHaveValue(title);
    // Compares the raw string, so even the same drafts written again in another form would fail.
    expect((await host.getStore())[getKey(host)]).toBe(stored);
  });
});

test('a draft for a calendar that may only be read by now is made in another one', async ({ page, host }) => {
  // Takes the calendar from a real event, so that the draft points to one that the server knows.
  // If no such event were found, the value would be undefined and JSON.stringify would leave the
  // field out of the draft.
  const calendar = (await readEvents(host)).find((event) => event.calendar.title === 'Команда')?.calendar;
  await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({ calendar }) }) });
  const { phone, form } = await openForm(page, '?draftUid=one');
  await expect(phone.popup.getByText('Событие можно сохранить в «Мой календарь»')).toBeVisible();
  await form.save.click();
  await expect(phone.popups).toHaveCount(0);
  expect(await readEvents(host, title)).toMatchObject([{ access: 'FULL' }]);
});

test.describe('a draft that comes too late', () => {
  test.use({ keepsStoreTimeout: true });

  test('is not written over by the empty form in its place', async ({ page, host }) => {
    await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({}) }) });
    // Set before the form is opened, so here it is the form's own read of its draft that comes
    // late.
    await host.fail({ message: 'ReadDataV2', kind: 'delay', value: 5000 });
    const { phone, form, answer } = await openForm(page, '?draftUid=one');
    // The form comes once nobody waits for the draft any more.
    await expect(form.title).toHaveValue('');
    await host.repair();
    await form.title.fill('Другой');
    await phone.pressBack();
    await answer('Сохранить');
    // The stored draft keeps its place and its words, and the typed one is added under a key of
    // its own, although the form was opened with the uid of the first.
    await expect.poll(() => readTitles(host)).toEqual([title, 'Другой']);
  });
});

test.describe('on a phone in Auckland', () => {
  test.use({ timezoneId: 'Pacific/Auckland' });

  test("a draft that is saved before the account is known keeps its hours by the account's clock", async ({
    page,
    host,
  }) => {
    await host.change({ features: { ...ACCOUNT_ZONE_FEATURES, draft_event_enable: true } });
    const calendar = { uid: 'WORK', color: '#4c84f0', type: 'PERSONAL' };
    // Without a zone these hours could be read by either clock. Ten o'clock in Auckland, at +13:00
    // in March, would be 21:00 UTC of the day before; the test expects ten o'clock at +03:00,
    // which is 07:00 UTC.
    const times = { from: '2027-03-18T10:00:00', to: '2027-03-18T11:00:00' };
    await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({ ...times, calendar }) }) });
    // Holds back the account, so the save is clicked while its time zone is still unknown. The
    // disabled title shows that the save has begun, and only then is the answer let go.
    const release = await host.hold('UserQuery');
    await page.goto('/#/create?draftUid=one');
    const form = new EventPageScreen(page);
    await form.save.click();
    await expect(form.title).toBeDisabled();
    release();
    await expect
      .poll(() => readEvents(host, title))
      .toMatchObject([{ from: '2027-03-18T10:00:00+03:00', to: '2027-03-18T11:00:00+03:00' }]);
  });

  test('a repeating one that is saved before the account is known keeps the days that its form shows', async ({
    page,
    host,
  }) => {
    await host.change({ features: { draft_event_enable: true } });
    const calendar = { uid: 'WORK', color: '#4c84f0', type: 'PERSONAL' };
    // Eight o'clock on Thursday in Auckland is 22:00 on Wednesday at +03:00. Repeating from Monday
    // to Friday by that other clock would give Thursday, Friday and Saturday in Auckland.
    const times = { from: '2027-03-18T08:00:00', to: '2027-03-18T09:00:00' };
    await host.store({ [getKey(host)]: JSON.stringify({ one: makeDraft({ ...times, calendar }) }) });
    const release = await host.hold('UserQuery');
    await page.goto('/#/create?draftUid=one');
    const form = new EventPageScreen(page);
    await form.choose(form.recurrence, /с понедельника по пятницу/i);
    await form.save.click();
    await expect(form.title).toBeDisabled();
    release();
    // The 18th, 19th and 22nd are a Thursday, a Friday and a Monday, so the weekend is skipped by
    // the days that the form shows. Parsing both sides compares moments, whatever offset the
    // server writes.
    await expect
      .poll(async () => (await readEvents(host, title)).slice(0, 3).map(({ from }) => Date.parse(from)))
      .toEqual([18, 19, 22].map((day) => Date.parse(`2027-03-${day}T08:00+13:00`)));
  });
});

test('a draft is deleted from its form', async ({ page, host }) => {
  await host.store({
    [getKey(host)]: JSON.stringify({ one: makeDraft({}), two: makeDraft({ title: 'Другой' }) }),
  });
  const { phone, form } = await openForm(page, '?draftUid=one');
  await form.getButton('Удалить').click();
  await expect(phone.glass.getByText('Черновик удален')).toBeVisible();
  // Given an array, toHaveText also checks the number of items, so the other draft must be the one
  // entry left.
  await expect(phone.calendar.getByRole('listitem')).toHaveText([/Другой/]);
});

test('a draft that is kept during an upload says that it lacks the file', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, attaches: true, 'disable-cloud-la': true } });
  const { phone, form, answer } = await openForm(page);
  // Keeps the upload from ending, so the save button stays disabled while "back" can still offer a
  // draft.
  await host.holdRequests('**/cloud/api/v1/private/create/**');
  await form.title.fill(title);
  await new AttachmentsScreen(phone.popup).attach(['a.txt', 'a']);
  await expect(form.save).toBeDisabled();
  await phone.pressBack();
  await answer('Сохранить');
  await expect(phone.glass.getByText('Черновик сохранен без файлов, которые не загрузились')).toBeVisible();
  await expect.poll(() => readTitles(host)).toEqual([title]);
});

/** The draft "task" of a user who has no calendar of tasks yet. Its first creation is refused. */
async function prepareFailingFirstTask(host: TestHost): Promise<void> {
  const calendar = { uid: 'new-tasks-calendar', color: '#86DE8C', type: 'TASKS', title: 'Задачи' };
  await host.change({ features: { draft_event_enable: true, 'calendar-tasks-enabled': true } });
  // Finds the user's calendar of tasks and deletes it, so that the first task has to create one.
  // The draft names a calendar by a uid made up here.
  const { calendars } = await host.runElsewhere<{ calendars: { uid: string; type: string }[] }>(
    '{ calendars { uid type } }',
    {},
  );
  const uid = calendars.find(({ type }) => type === 'TASKS')?.uid;
  await host.runElsewhere('mutation ($uid: String!) { deleteCalendar(uid: $uid) }', { uid });
  await host.store({ [getKey(host)]: JSON.stringify({ task: makeDraft({ calendar }) }) });
  // Fails a single time, so the next attempt goes through without a repair.
  await host.fail({ request: 'CreateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
}

test('a task makes the calendar of tasks once, however often it is tried', async ({ page, host }) => {
  await prepareFailingFirstTask(host);
  const { phone, form } = await openForm(page, '?draftUid=task');
  await form.save.click();
  await form.getButton('Повторить').click();
  await expect(phone.popups).toHaveCount(0);
  expect(await readEvents(host, title)).toMatchObject([{ calendar: { type: 'TASKS' } }]);
  // The refused attempt had already made the calendar. A count of one shows that the second
  // attempt used it again.
  expect(await countRequests(host, 'CreateCalendar')).toBe(1);
});

test('a failed first task, made later from its draft, takes the calendar that it left', async ({
  page,
  host,
}) => {
  await prepareFailingFirstTask(host);
  const failed = await openForm(page, '?draftUid=task');
  await failed.form.save.click();
  await expect(failed.form.getButton('Повторить')).toBeVisible();

  // The save comes before the list that has the calendar.
  const answer = await host.hold('CalendarsQuery');
  const { phone, form } = await openForm(page, '?draftUid=task');
  await form.save.click();
  answer();
  await expect(phone.popups).toHaveCount(0);
  expect(await readEvents(host, title)).toMatchObject([{ calendar: { type: 'TASKS' } }]);
  // The count covers both forms: the calendar left by the first is found, though the second was
  // saved before its list of calendars came.
  expect(await countRequests(host, 'CreateCalendar')).toBe(1);
});

test('a draft remembers a lost answer though its form was left before anything was sent', async ({
  page,
  host,
}) => {
  await prepareFailingFirstTask(host);
  // Takes away the refusal set by the helper. This test needs a lost answer in its place.
  await host.repair();
  await host.change({
    features: {
      draft_event_enable: true,
      'calendar-tasks-enabled': true,
      'open-in-new-webview-enabled': false,
    },
  });
  const phone = new Phone(page);
  await phone.open('/draft');
  const form = new EventPageScreen(phone.calendar);
  const openDraft = () => phone.calendar.getByRole('button', { name: title }).click();
  await openDraft();
  // Holding the creation of the calendar stops the save before CreateEvent is sent, so the form is
  // left at that point. Once released, the save goes on without its form and runs into the lost
  // answer.
  const answer = await host.hold('CreateCalendar');
  const list = await host.hold('FetchEvent');
  await host.fail({ request: 'CreateEvent', kind: 'lost-answer' });
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
  answer();
  await expect(form.getButton('Повторить')).toBeVisible();

  await host.repair();
  await openDraft();
  // The title is changed while FetchEvent is still held, so the form has to know of the earlier
  // attempt from the draft.
  await form.title.fill('Чай с пирогом');
  list();
  await form.save.click();
  await expect(form.title).toHaveCount(0);
  // The pattern fits both the old and the new title, so an event left over from the lost request
  // would show up as a second entry.
  expect(await readEvents(host, /^Чай/)).toMatchObject([{ title: 'Чай с пирогом' }]);
});

test('in one web view, an untouched form offers no draft of an edited event', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  const form = new EventPageScreen(phone.calendar);
  await phone.open(getEditRoute(await findEvent(host, 'Обед с Олегом')));
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(form.title).toHaveCount(0);
  await phone.goTo('/create');
  // The new form opens in the same page right after an edit, and must not take over the title of
  // the edited event.
  await expect(form.title).toHaveValue('');
  await phone.pressBack();
  await expect(form.title).toHaveCount(0);
  await expect(phone.alert).toHaveCount(0);
});

test('"back" asks about what was typed before the calendars came, without which there is no draft', async ({
  page,
  host,
}) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  // This hold is not released, so the calendars do not come during the test. What appears is the
  // form's own question about leaving, not the alert that offers a draft.
  await host.hold('CalendarsQuery');
  const phone = new Phone(page);
  const form = new EventPageScreen(phone.calendar);
  await phone.open('/create');
  await form.title.fill(title);
  await phone.pressBack();
  await expect(form.getButton('Остаться')).toBeVisible();
});

test('in one web view, each form saves a draft of its own content', async ({ page, host }) => {
  await host.change({ features: { draft_event_enable: true, 'open-in-new-webview-enabled': false } });
  const phone = new Phone(page);
  const form = new EventPageScreen(phone.calendar);
  await phone.open('/draft');
  const titles = [title, 'Кофе с коллегами'];
  for (const text of titles) {
    await phone.goTo('/create');
    await expect(form.save).toBeEnabled();
    await form.title.fill(text);
    await phone.pressBack();
    await phone.alert.getByRole('button', { name: 'Сохранить', exact: true }).click();
    await expect(form.title).toHaveCount(0);
  }
  // Both drafts are there, each with its own title and in the order of saving, so the second form
  // did not write over the draft of the first.
  await expect.poll(() => readTitles(host)).toEqual(titles);
});

/**
 * Picks a room in a new form, keeps that as a draft and opens it again from the list. The form
 * returned is the reopened one, so the room seen in it came from the draft. The planner features
 * must be on beforehand.
 */
async function openDraftWithRoom(page: Page) {
  const { phone, form, answer } = await openForm(page);
  const rooms = new PlannerScreen(phone.popup);
  await form.title.fill(title);
  await rooms.prompt.click();
  await rooms.getChip('Ладога').click();
  await rooms.done.click();
  await phone.pressBack();
  await answer('Сохранить');
  await expect(phone.popups).toHaveCount(0);
  await phone.calendar.getByRole('button', { name: title }).click();
  await expect(rooms.getChosen('Ладога')).toBeVisible();
  return { phone, form };
}

test('a draft keeps its rooms, and books them', async ({ page, host }) => {
  await host.change({ features: { ...planner, draft_event_enable: true } });
  const { phone, form } = await openDraftWithRoom(page);
  await form.save.click();
  await expect(phone.popups).toHaveCount(0);
  expect(await readBusy(page, 1, 17)).toEqual([`13:00 ${host.email}`]);
});

/** Gives the form of a draft with a room, while that is being checked for the save. */
async function saveUnchecked(page: Page, host: TestHost) {
  const features = { ...planner, draft_event_enable: true, 'open-in-new-webview-enabled': true };
  await switchOnOfflineMode(host, features);
  const { phone, form } = await openDraftWithRoom(page);
  // Set after the draft has been made, so that the check of the room hangs during the save.
  await host.fail({ request: '**/find_overlaps/', kind: 'hang' });
  await form.save.click();
  // The attempt is written into the draft while the check still hangs, before there is an event. A
  // page opened later can finish the save from this note.
  await expect.poll(async () => JSON.stringify(await readDrafts(host))).toContain('unansweredAttempts');
  return { phone, form };
}

test('a draft whose page ended while its room was checked is an event, and a draft no more', async ({
  page,
  host,
}) => {
  // Allows for the long poll below, which alone may take a minute.
  test.setTimeout(120_000);
  const { phone } = await saveUnchecked(page, host);
  await host.repair();
  // Opening the list again ends the page that was waiting for the check. The new one has to make
  // the event from the attempt noted in the draft, and then drop the draft.
  await phone.open('/draft');
  await expect.poll(() => readEvents(host, title), { timeout: 60_000 }).toHaveLength(1);
  await expect(phone.calendar.getByRole('button', { name: title })).toHaveCount(0);
  expect(await readTitles(host)).toEqual([]);
});

test('whoever goes back from a draft while its room is checked has saved nothing', async ({ page, host }) => {
  test.setTimeout(120_000);
  const { phone, form } = await saveUnchecked(page, host);
  await phone.pressBack();
  // Leaving on purpose withdraws the attempt, unlike a page that simply ends, as in the test
  // before.
  await form.getButton('Уйти').click();
  await expect(phone.popups).toHaveCount(0);
  await host.repair();
  // Counted just before the list is opened anew, so an equal count at the end means that opening
  // it made the page look for no event.
  const asked = await countRequests(host, 'FetchEvent');
  await phone.open('/draft');
  await expect(phone.calendar.getByRole('button', { name: title })).toBeVisible();
  expect(await readEvents(host, title)).toHaveLength(0);
  // Nothing is to come of it any more.
  expect(await countRequests(host, 'FetchEvent')).toBe(asked);
});
