/*
 * Browser tests for booking meeting rooms outside the calendar's own planner: in a window that the
 * event page opens, or in a booking form that is mounted inside the page. They switch the feature
 * flags on the test host first, because the flags decide which of the two a click on the room
 * prompt leads to. The result comes back either as a message from the window or as callbacks of
 * the mounted form. The tests then look both at what the page shows and at what the host or the
 * room service holds. `bookInWindow` is the shared path through the window.
 */
import type { Page } from '@playwright/test';
import { createMeeting, findMeeting } from '../attendees/server-attendees';
import { openEvent, readEvents } from '../event-pages/server-events';
import { EventPageScreen } from '../screens/event-page-screen';
import { PlannerScreen } from '../screens/planner-screen';
import { expect, test } from '../support/calendar-test';
import { agenda, intranet, planner, readBusy } from './rooms-test';

/**
 * Opens the form at the given route, names the event and confirms the booking in the window. The
 * window is returned even though it may already be closing, so that a caller can ask whether it
 * has closed.
 */
async function bookInWindow(page: Page, route = '/create'): Promise<Page> {
  await page.goto(`/#${route}`);
  await new EventPageScreen(page).title.fill('Собеседование');
  // The wait for the popup starts before the click that opens it. Started afterwards, it could
  // miss a window that opens at once, and the test would hang until its timeout.
  const opening = page.waitForEvent('popup');
  await new PlannerScreen(page).prompt.click();
  const window = await opening;
  await window.getByRole('button', { name: 'Забронировать' }).click({ noWaitAfter: true });
  return window;
}

test('the booking window makes the event, and its message closes the form', async ({ page, host }) => {
  await host.change({ features: intranet });
  const window = await bookInWindow(page);
  await expect(page.getByText('Событие создано')).toBeVisible();
  await expect(page).toHaveURL(agenda);
  await expect(page.getByText('Собеседование')).toBeVisible();
  // Polled, because the window need not be closed yet at the moment when the page shows its
  // message.
  await expect.poll(() => window.isClosed()).toBe(true);
});

test('a draft that is booked in the window is a draft no more', async ({ page, host }) => {
  await host.change({ features: { ...intranet, draft_event_enable: true } });
  const times = { from: '2027-03-18T07:00:00Z', to: '2027-03-18T08:00:00Z' };
  const draft = { ...times, title: 'Собеседование', attendees: [], attaches: [], calendar: {} };
  const key = `${host.email}__draft`;
  // The drafts are one JSON map under one key, from draft id to draft. The `draftUid=one` in the
  // route below picks its entry.
  await host.store({ [key]: JSON.stringify({ one: draft }) });
  await bookInWindow(page, '/create?draftUid=one');
  await expect(page.getByText('Событие создано')).toBeVisible();
  // The map itself stays, without the entry: `{"one": …}` has become `{}`.
  expect((await host.getStore())[key]).toBe('{}');
});

test('a booking that ends after its form was left closes no other one', async ({ page, host }) => {
  await host.change({ features: intranet });
  // Changing the hash keeps the document alive. A full load would end the page that opened the
  // window, and with it the case under test, a late message that reaches a different form.
  const goTo = (route: string) => page.evaluate((hash) => location.assign(`#${hash}`), route);
  const form = new EventPageScreen(page);
  await page.goto('/');
  await goTo('/create');
  const opening = page.waitForEvent('popup');
  await new PlannerScreen(page).prompt.click();
  const window = await opening;
  // The first form goes while its window stays open, so the booking made further down has no form
  // of its own to close.
  await host.deliver('BackPressed');
  await expect(form.form).toHaveCount(0);

  await goTo('/create');
  await form.title.fill('Совсем другое');
  await window.getByRole('button', { name: 'Забронировать' }).click({ noWaitAfter: true });
  await expect(page.getByText('Событие создано')).toBeVisible();
  // The message about the new event has appeared, yet the second form is still there with its own
  // title.
  await expect(form.title).toHaveValue('Совсем другое');
});

for (const kind of ['booking-stranger', 'booking-other-type', 'booking-fails']) {
  test(`a message is ignored: ${kind}`, async ({ page, host }) => {
    await host.change({ features: intranet });
    await host.fail({ kind });
    // The init script runs before the page's own scripts, so the mark on the root element shows
    // that the message did arrive. Without waiting for it, the checks below, which expect nothing
    // to happen, could pass simply because they ran too early.
    await page.addInitScript(() => {
      addEventListener('message', ({ data }) => {
        if (/^confrooms-booking/.test(data?.type)) document.documentElement.dataset.heard = 'yes';
      });
    });
    const window = await bookInWindow(page);
    await expect(page.locator('html')).toHaveAttribute('data-heard', 'yes');
    await expect(new EventPageScreen(page).title).toHaveValue('Собеседование');
    await expect(page.getByText('Событие создаётся')).toHaveCount(0);
    expect(window.isClosed()).toBe(false);
  });
}

test('a series stays a series in the window', async ({ page, host }) => {
  await host.change({ features: { ...intranet, enable_pass_repeat_to_intranet: true } });
  await page.goto('/#/create');
  const form = new EventPageScreen(page);
  // The recurrence is chosen before the helper goes to the same route again, so it has to outlast
  // that step for the window to receive a series.
  await form.choose(form.recurrence, /каждый день|ежедневно/i);
  await bookInWindow(page);
  await expect(page.getByText('Событие создано')).toBeVisible();
  // The 20th is a later date than the event's own, so a booking there shows that the repetition
  // reached the room, not just the first meeting.
  expect(await readBusy(page, 1, 20)).toEqual([`13:00 ${host.email}`]);
});

test('a booking is moved in the window', async ({ page, host }) => {
  await host.change({ features: { ...intranet, 'is-mobile-native-toasts-disabled': true } });
  await openEvent(page, host, 'Переговорная «Байкал»');
  const opening = page.waitForEvent('popup');
  await page.getByRole('button', { name: /^(Изменить|Редактировать)/ }).click();
  const window = await opening;
  await window.getByLabel('Начало').fill('2027-03-18T21:00');
  await window.getByRole('button', { name: 'Забронировать' }).click({ noWaitAfter: true });
  await expect(page.getByText('Событие изменено')).toBeVisible();
  const busy = await readBusy(page, 3, 18);
  // Other people's bookings of the room are filtered out. The exact match on one entry shows that
  // the old hour was given up as well as the new one taken.
  expect(busy.filter((booking) => booking.includes(host.email))).toEqual([`21:00 ${host.email}`]);
});

test('other offices lead to the booking form, also after a restart, and from there back', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...intranet, ...planner, 'is-conf-room-booking-form-enabled': true } });
  await page.goto('/#/create');
  const rooms = new PlannerScreen(page);
  const otherOffices = page.getByRole('button', { name: 'Другие офисы' });
  await rooms.prompt.click();
  await otherOffices.click();
  await expect(page.getByPlaceholder('Тема брони')).toBeVisible();
  // After the reload the same prompt leads straight to the booking form, without another click on
  // the button for other offices. The last choice therefore outlives the page.
  await page.reload();
  await rooms.prompt.click();
  await expect(page.getByPlaceholder('Тема брони')).toBeVisible();
  await otherOffices.click();
  await expect(rooms.chips).toHaveCount(5);
});

test('where other offices have but a window, the planner stays the way to the rooms', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...intranet, ...planner } });
  await host.store({ [`${host.email}:confrooms-planner-system`]: 'old' });
  await page.goto('/#/create');
  const rooms = new PlannerScreen(page);
  for (const room of ['Селигер', 'Ладога']) {
    // In the first round there is no room yet and the prompt is shown; in the second, the row of
    // the room chosen before stands in its place. The combined locator fits both.
    await rooms.prompt.or(rooms.getChosen('Селигер')).click();
    await rooms.getChip(room).click();
    const opening = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Другие офисы' }).click();
    // The window is closed without a booking, and the planner still has to be the way in on the
    // next round.
    await (await opening).close();
    await expect(rooms.panel).toBeHidden();
  }
});

test('a booking is cancelled in the window', async ({ page, host }) => {
  const title = 'Переговорная «Байкал»';
  await host.change({ features: { ...intranet, 'is-mobile-native-toasts-disabled': true } });
  await openEvent(page, host, title);
  const opening = page.waitForEvent('popup');
  await new EventPageScreen(page).chooseFromMenu('Удалить');
  await (await opening).getByRole('button', { name: 'Отменить встречу' }).click({ noWaitAfter: true });
  await expect(page.getByText('Событие отменено')).toBeVisible();
  expect(await readEvents(host, title)).toEqual([]);
});

test('a series of two that is moved in the booking form stays one of two', async ({ page, host }) => {
  const features = { ...intranet, 'is-conf-room-booking-form-enabled': true, draft_event_enable: true };
  await host.change({ features });
  const recurrence = { freq: 'WEEKLY', interval: 1, weekdays: [{ day: 'TU', offset: null }], count: 2 };
  const times = { from: '2027-03-23T07:00:00Z', to: '2027-03-23T08:00:00Z' };
  // The draft is a weekly series of two on Tuesdays, starting on Tuesday, 23 March.
  const draft = { ...times, title: 'Сверка', attendees: [], attaches: [], calendar: {}, recurrence };
  await host.store({ [`${host.email}__draft`]: JSON.stringify({ one: draft }) });
  await page.goto('/#/create?draftUid=one');
  await page.evaluate(() => {
    window.mountBookingForm = (_container, props) => {
      // The callbacks wait for a timer so that they run after the mount function has returned its
      // cleanup function.
      setTimeout(() => {
        // The rule names Friday but no count. The two meetings must come from the event itself: 26
        // March and, a week later, 2 April.
        props.onSeriesChange?.({ freq: 'WEEKLY', interval: 1, byday: ['FR'] });
        props.onStartChange?.(new Date('2027-03-26T07:00:00Z'));
        props.onEndChange?.(new Date('2027-03-26T08:00:00Z'));
        props.onClose('closed');
      });
      return () => undefined;
    };
  });
  await new PlannerScreen(page).prompt.click();
  const form = new EventPageScreen(page);
  await expect(form.form.getByText('По пятницам, 2 раза')).toBeVisible();
  await form.save.click();
  await expect
    .poll(async () => (await readEvents(host, 'Сверка')).map(({ from }) => from.slice(0, 10)))
    .toEqual(['2027-03-26', '2027-04-02']);
});

test('a guest who is added in the booking form takes nobody out who has loaded meanwhile', async ({
  page,
  host,
}) => {
  const features = {
    ...intranet,
    'attendees-pagination': true,
    'is-conf-room-booking-form-enabled': true,
    'is-conf-room-booking-enabled-in-edit': true,
  };
  await host.change({ features });
  const guests = ['a', 'b', 'c', 'd', 'e'].map((name) => `${name}@far.example`);
  await createMeeting(host, 'Сбор', guests);
  // With this answer held back, the booking form opens before the page has the whole guest list.
  const release = await host.hold('FetchAttendeesEvent');
  await openEvent(page, host, 'Сбор');
  await page.evaluate(() => {
    window.mountBookingForm = (_container, props) => {
      // The listener lets the test decide when the form reports its guests, here after the rest of
      // the list has arrived.
      document.addEventListener('guests-change', () => {
        // The form leaves out the first guest on purpose and adds a new one. Just that removal and
        // that addition may reach the event, so b, c, d and e have to stay even where the form was
        // not told of them.
        const [_organizer, _first, ...others] = [props.invitedUsers].flat().map(String);
        props.onInvitedUsersChange?.([...others, 'new@far.example']);
        props.onClose('closed');
      });
      return () => undefined;
    };
  });
  await new PlannerScreen(page).prompt.click();
  await expect(page.getByRole('dialog')).toBeVisible();
  release();
  await expect(page.getByLabel('Написать всем участникам')).toBeVisible();
  await page.evaluate(() => document.dispatchEvent(new Event('guests-change')));
  await new EventPageScreen(page).save.click();
  await expect
    .poll(async () => (await findMeeting(host, 'Сбор'))?.guests)
    .toEqual([...guests.slice(1), 'new@far.example']);
});

test('the booking form hands its changes to the event, and says when it is missing', async ({
  page,
  host,
}) => {
  await host.change({ features: { ...intranet, 'is-conf-room-booking-form-enabled': true } });
  await page.goto('/#/create');
  const [form, { prompt }] = [new EventPageScreen(page), new PlannerScreen(page)];
  await prompt.click();
  await expect(page.locator('[data-booking-theme]')).toHaveAttribute('data-booking-theme', 'mail');
  await page.getByPlaceholder('Тема брони').fill('Из брони');
  await form.getButton('Закрыть').click();
  await expect(form.title).toHaveValue('Из брони');

  // With the mount function gone, the next click on the prompt has nothing to start, and the page
  // has to show its notice and a way to close it.
  await page.evaluate('delete window.mountBookingForm');
  await prompt.click();
  await expect(page.getByText('Уже чиним')).toBeVisible();
  await form.getButton('Закрыть форму').click();
  await expect(form.title).toBeVisible();
});
