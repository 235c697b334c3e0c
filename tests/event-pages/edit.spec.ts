/*
 * Drives the page for editing an event through screen objects and judges the outcome by what the
 * server holds afterwards. A typical test opens an event with `openEvent`, types into the
 * `EventPageScreen`, lets another device write through the `…Elsewhere` helpers or
 * `host.runElsewhere`, then saves or deletes and reads the result back with `readEvents`.
 * `host.fail`, `host.hold` and `host.repair` decide whether and when answers reach the page, so
 * they must be in place before the click they are meant for. Times are written for Moscow, three
 * hours ahead of UTC, and compared as moments or UTC days.
 */
import type { Page } from '@playwright/test';
import { colleagues } from '../../host/calendar/seed/people';
import { AgendaScreen } from '../screens/agenda-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { ALL, EventPageScreen, LATER, ONE } from '../screens/event-page-screen';
import { expectAccessible } from '../support/accessibility';
import type { TestHost } from '../support/native-host';
import { leaveWhileSaving } from './leave-failing-save';
import { expect, test } from './pages-test';
import {
  changeElsewhere,
  countRequests,
  createElsewhere,
  deleteElsewhere,
  findEvent,
  getEditRoute,
  openEvent,
  readEvents,
  type ServerEvent,
  setRemindersElsewhere,
} from './server-events';

/**
 * Matches anywhere in the address. Reaching the agenda is how the tests know that a save or a
 * deletion has ended, so the server is usually read only after this has matched.
 */
const agenda = /#\/agenda/;
const lunch = 'Обед с Олегом';

/**
 * Builds the short form used in the expectations: UTC day, title, Moscow hour. A start at
 * 2027-03-24T18:30+03:00 is 15:30 in UTC and gives "24 Английский 18"; the minutes are dropped.
 * The day is not shifted along with the hour, so a start before 03:00 in Moscow would show the day
 * before and an hour above 23.
 */
const toDayAndHour = ({ title, from }: ServerEvent) =>
  `${new Date(from).getUTCDate()} ${title} ${new Date(from).getUTCHours() + 3}`;

/** The server takes the save, and only its answer is lost; with "drop", it never hears of it. */
async function loseSave(
  host: TestHost,
  form: EventPageScreen,
  range?: string,
  kind = 'lost-answer',
): Promise<void> {
  // The fault has to be set before the click, or the request could get an ordinary answer first.
  await host.fail({ request: 'UpdateEvent', kind });
  await form.save.click();
  // The question about the range comes for a series. Callers with a single event leave `range`
  // out, because waiting for a dialog that does not open would end in a timeout.
  if (range) await form.chooseRange(range, 'Изменить');
  // The button to try again is the sign that the page has noticed the loss. The connection is
  // repaired after that, so that the caller's next step meets a working server and a form that
  // still holds the failed save.
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
}

test('an event that others have moved since it was opened is not deleted', async ({ page, host }) => {
  const { uid, calendar } = await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  // Waits until the form has loaded the old version. If the other device wrote before that, the
  // form would start from the new times and there would be no reason to refuse the deletion.
  await expect(form.title).toHaveValue(lunch);
  const times = { from: '2027-03-17T16:00:00+03:00', to: '2027-03-17T17:00:00+03:00' };
  await changeElsewhere(host, { uid, calendar }, times);
  await form.chooseFromMenu('Удалить');
  await expect(page.getByText(/^Не удалено: «.*»\. С тех пор это изменили/)).toBeVisible();
  expect(await readEvents(host, lunch)).toHaveLength(1);
  // After the refusal the form shows the new start. The second deletion therefore rests on what
  // the person has now seen, and it goes through without another objection.
  await expect(form.startTime).toHaveValue('16:00');
  await form.chooseFromMenu('Удалить');
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, lunch)).toHaveLength(0);
});

const series = 'Зарядка';

// In each row, `index` is the time that is opened and `changed` the time that others alter. Where
// `changed` is undefined, the alteration goes to the series as a whole.
for (const [what, index, changed, times] of [
  ['moved one of its times', 0, 1, { from: '2027-03-18T19:00:00+03:00', to: '2027-03-18T20:00:00+03:00' }],
  ['renamed all of it', 0, undefined, { title: 'Зарядка с Ольгой' }],
] as const) {
  test(`nothing of a series is deleted where others have ${what} since it was opened`, async ({
    page,
    host,
  }) => {
    const { uid, calendar } = await openEvent(page, host, series, index);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(series);
    // With `changed` undefined the expression falls through to an empty object, so `recurrenceID`
    // is undefined and the change is addressed to the series. An index of 0 would fall through in
    // the same way, since 0 is falsy; a row that alters a single time therefore needs an index of
    // at least 1.
    const { recurrenceID } = (changed && (await readEvents(host, series))[changed]) || {};
    await changeElsewhere(host, { uid, calendar, recurrenceID }, times);
    const remove = async () => {
      await form.chooseFromMenu('Удалить');
      await form.chooseRange('Все события', 'Удалить');
    };
    await remove();
    await expect(page.getByText(/^Не удалено: «.*»\. С тех пор это изменили/)).toBeVisible();
    // The pattern matches the beginning of the title, so that it finds the series under its old
    // name as well as under "Зарядка с Ольгой". An exact title would count nothing after the
    // renaming and would make the last expectation hold for the wrong reason.
    expect((await readEvents(host, /^Зарядка/)).length).toBeGreaterThan(1);
    await remove();
    await expect(page).toHaveURL(agenda);
    expect(await readEvents(host, /^Зарядка/)).toHaveLength(0);
  });
}

test('an event without a name is deleted', async ({ page, host }) => {
  const { uid, calendar } = await openEvent(page, host, lunch);
  await changeElsewhere(host, { uid, calendar }, { title: '' });
  // Loads the event anew under its changed title. Without this the form could still rest on the
  // earlier version, and a deletion is refused when others have changed the event since it was
  // opened.
  await page.reload();
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue('Без названия');
  await form.chooseFromMenu('Удалить');
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, /^$/)).toHaveLength(0);
});

// `theirs` is what others write while the form is open, `joined` what the save must make of both.
// For the end, their start at 12:15 stays and the chosen 15:30 becomes the end. For the start,
// 15:30 is put on the form's day, the 17th and not their 18th, and the end follows an hour later
// at 16:30.
for (const { part, what, chosen, theirs, joined } of [
  {
    part: 'end',
    what: 'leaves the rest as others have made it',
    chosen: '15:30',
    theirs: ['17T12:15', '17T14:00'],
    joined: ['17T12:15', '17T15:30'],
  },
  {
    part: 'start',
    what: 'gets the day that the form shows, though others have chosen another',
    chosen: '15:30',
    theirs: ['18T13:00', '18T14:00'],
    joined: ['17T15:30', '17T16:30'],
  },
] as const) {
  test(`whoever changes the ${part} ${what}`, async ({ page, host }) => {
    const { uid, calendar } = await openEvent(page, host, lunch);
    const form = new EventPageScreen(page);
    // The name is put together from `part`, giving `startTime` or `endTime`. The `as const` on the
    // table keeps `part` narrow enough for the compiler to accept that.
    await form[`${part}Time`].fill(chosen);
    // Completes the short notation of the table: "17T12:15" becomes "2027-03-17T12:15:00+03:00".
    const toMoments = (times: readonly string[]) => times.map((time) => `2027-03-${time}:00+03:00`);
    const [from, to] = toMoments(theirs);
    await changeElsewhere(host, { uid, calendar }, { from, to });
    await form.save.click();
    await expect(page.getByText('Сохранено, но время изменили и другие')).toBeVisible();
    const saved = await findEvent(host, lunch);
    // Both sides are parsed first, because the same moment can be written with different offsets.
    // Comparing the strings would fail on spelling alone.
    expect([saved.from, saved.to].map(Date.parse)).toEqual(toMoments(joined).map(Date.parse));
  });
}

test('an event opened from the agenda is changed, and the agenda shows it', async ({ page }) => {
  await page.goto('/');
  await page.getByText(lunch).click();
  const form = new EventPageScreen(page);
  await expect(form.title).toHaveValue(lunch);
  await expectAccessible(page);
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  await expect(page.getByText('Поздний обед')).toBeVisible();
  await expect(page.getByText(lunch)).toHaveCount(0);
});

// The browser's zone changes while the events stay the same moments. Zones behind and ahead of
// Moscow bring out a form that mixes up local and calendar days, which would show as a change that
// nobody made.
for (const timezoneId of ['America/Los_Angeles', 'Europe/Moscow', 'Pacific/Auckland']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('no sample event sends anything when it is saved untouched', async ({ page, host }) => {
      test.slow();
      // Events with lesser access are left out, since the loop has to press the save button on
      // each one.
      const own = (await readEvents(host)).filter(({ access }) => access === 'FULL');
      // Keyed by title, so a series that is read as several times is opened once, at the last of
      // them. The size check after it guards against a loop that passes because it has next to
      // nothing to go through.
      const samples = new Map(own.map((event) => [event.title, event]));
      expect(samples.size).toBeGreaterThan(15);
      const form = new EventPageScreen(page);
      await page.goto('/');
      await expect(page).toHaveURL(agenda);
      for (const event of samples.values()) {
        // Setting the hash moves within the loaded app, where `page.goto` on a new address could
        // start it afresh. What the page remembers from one event to the next is thus part of the
        // check.
        await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
        await expect(form.title).toHaveValue(event.title);
        await form.save.click();
        // The second argument is the message on failure. It names the event at which the loop
        // stopped.
        await expect(page, event.title).toHaveURL(agenda);
        // The old form has to be gone before the next round. Otherwise the next title check or
        // save could still reach the form of the event before.
        await expect(form.title).toHaveCount(0);
      }
      // Counted once for the whole loop: an untouched form must find no difference from the event
      // it was opened with, and then there is nothing to send.
      expect(await countRequests(host, 'UpdateEvent')).toBe(0);
    });

    for (const title of ['Разбор договора', 'Поездка на дачу']) {
      test(`a new title of "${title}" changes nothing else`, async ({ page, host }) => {
        const before = await openEvent(page, host, title);
        const form = new EventPageScreen(page);
        await form.title.fill('Другое');
        await form.save.click();
        // The whole event is compared with the version from before, so any other field that the
        // save had altered would fail here. Polling is needed because the test does not wait for
        // the agenda after the click.
        await expect.poll(() => readEvents(host, 'Другое')).toEqual([{ ...before, title: 'Другое' }]);
      });
    }
  });
}

// The series is seen on 17, 24 and 31 March at 18:30, at indexes 0, 1 and 2. Many tests open index
// 1, because it has a neighbour on either side: a change for one, for the later ones and for all
// then gives three different results.
test.describe('a series', () => {
  // Weekly on Wednesdays; the second of these three is opened.
  const lessons = 'Английский';

  // `changed` lists the three titles after renaming from the second time on, and `left` the days
  // that remain after deleting. For "Это и последующие события" the second and third are renamed,
  // and only the 17th survives a deletion.
  for (const [range, changed, left] of [
    ['Только это событие', [lessons, 'Немецкий', lessons], [17, 31]],
    ['Это и последующие события', [lessons, 'Немецкий', 'Немецкий'], [17]],
    ['Все события', ['Немецкий', 'Немецкий', 'Немецкий'], []],
  ] as const) {
    test(`is changed for "${range}"`, async ({ page, host }) => {
      // Remembers the starts before the change. A new title may split the series or make an
      // exception, but it must not move any of its times.
      const starts = (await readEvents(host, lessons)).map(({ from }) => Date.parse(from));
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await form.title.fill('Немецкий');
      await form.saveFor(range);
      await expect(page).toHaveURL(agenda);
      // Both titles are read together so that the result comes back as one list. A time that was
      // doubled or lost would then show in its length.
      const after = await readEvents(host, /^(Английский|Немецкий)$/);
      expect(after.map(({ title }) => title)).toEqual(changed);
      expect(after.map(({ from }) => Date.parse(from))).toEqual(starts);
    });

    test(`is deleted for "${range}"`, async ({ page, host }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      await expect(page).toHaveURL(agenda);
      expect((await readEvents(host, lessons)).map(({ from }) => new Date(from).getUTCDate())).toEqual(left);
    });
  }

  test('goes to another calendar from an occurrence on, once that is asked', async ({ page, host }) => {
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.choose(form.calendar, 'Мой календарь');
    await form.save.click();
    // A change of calendar leaves two answers to choose from, not the three that the tests before
    // this one go through. The count fails if the third is offered again.
    await expect(form.rangeDialog.getByRole('radio')).toHaveCount(2);
    await form.chooseRange('Это и последующие события', 'Изменить');
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, lessons);
    expect(after.map(({ calendar }) => calendar.title === 'Мой календарь')).toEqual([false, true, true]);
  });

  test('is changed again from a day that still shows it as it was', async ({ page, host }) => {
    const { from } = await findEvent(host, lessons, 1);
    // The address of the third time is taken before anything changes. It is used at the end to
    // show that an old address still leads to the right event after the series has been split.
    const next = getEditRoute(await findEvent(host, lessons, 2));
    const [agendaScreen, form] = [new AgendaScreen(page), new EventPageScreen(page)];
    await page.goto(AgendaScreen.getAddress(from));
    await agendaScreen.open(lessons);
    await form.startTime.fill('20:00');
    // Holding the agenda's request keeps the old hour on the screen after the save. The next
    // expectation, 18:30 in the row, proves that the page really is in that stale state before the
    // event is opened again.
    const release = await host.hold('FetchEvents');
    await form.saveFor('Это и последующие события');
    await expect(agendaScreen.row(lessons)).toContainText('18:30');
    // With the event's own answer held as well, the page has only the stale agenda to go by. It
    // must show that it is loading and not offer 18:30, which it knows to be outdated.
    const answer = await host.hold('FetchEvent');
    await agendaScreen.open(lessons);
    await expect(page.locator('main [aria-busy=true]').first()).toBeVisible();
    await expect(page.getByText('18:30')).toHaveCount(0);
    answer();
    await expect(form.startTime).toHaveValue('20:00');
    await form.title.fill('Немецкий');
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    // Released only now, so that the second save was made entirely while the agenda was stale.
    // Releasing it earlier could have refreshed the page and hidden the case.
    release();
    const after = await readEvents(host, /^(Английский|Немецкий)$/);
    expect(after.map(({ title }) => title)).toEqual([lessons, 'Немецкий', lessons]);
    // The third time was changed by the first save and left out of the second, so it has the new
    // hour.
    await page.goto(`/#${next}`);
    await expect(form.startTime).toHaveValue('20:00');
  });

  test('is left as it was when its calendar and its rhythm are changed and put back', async ({
    page,
    host,
  }) => {
    // Intervals are in seconds, so this is 15 minutes.
    const reminders = [{ type: 'email', interval: 15 * 60 }];
    const times = ['2027-03-18T10:00:00+03:00', '2027-03-18T11:00:00+03:00'] as const;
    await createElsewhere(host, 'Курс', ...times, {
      reminders,
      recurrence: { freq: 'DAILY', interval: 3, count: 3 },
    });
    const before = await readEvents(host, 'Курс');
    await openEvent(page, host, 'Курс', 1);
    const form = new EventPageScreen(page);
    // Picks whichever of the two calendars the event is not in, then goes back. The fallback to an
    // empty title only satisfies the compiler; a missing second time would already have stopped
    // `openEvent`.
    const own = before[1]?.calendar.title ?? '';
    await form.choose(form.calendar, own === 'Работа' ? 'Мой календарь' : 'Работа');
    await form.choose(form.calendar, own);
    await form.choose(form.recurrence, 'Не повторять');
    // This is the rhythm given at creation, every third day and three times, hence 18, 21 and 24
    // March. Choosing it again has to bring back the same rule and not one that merely looks like
    // it.
    await form.choose(form.recurrence, 'Каждый третий день, 3 раза');
    await form.save.click();
    await expect(page).toHaveURL(agenda);
    // Whole events are compared, reminders included. Going to another calendar and back must not
    // leave anything behind that differs from the start.
    expect(await readEvents(host, 'Курс')).toEqual(before);
  });

  /** The page hears nothing of the save. */
  async function renameUnheard(
    page: Page,
    host: TestHost,
    range: string,
    kind?: string,
  ): Promise<EventPageScreen> {
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.title.fill('Немецкий');
    // An undefined `kind` falls back to the default of `loseSave`, "lost-answer". The server has
    // then renamed the times while the page still believes that the save failed.
    await loseSave(host, form, range, kind);
    return form;
  }

  test('is split once when the answer is lost and the save is tried again', async ({ page, host }) => {
    const form = await renameUnheard(page, host, 'Это и последующие события');
    // The series was already split by the first attempt. Sending the same split once more could
    // cut it again or double its times, so the retry has to recognise what has arrived.
    await form.getButton('Повторить').click();
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, /^(Английский|Немецкий)$/);
    expect(after.map(({ title }) => title)).toEqual([lessons, 'Немецкий', 'Немецкий']);
  });

  test('keeps what others write to the later times that a lost save has split off', async ({
    page,
    host,
  }) => {
    const form = await renameUnheard(page, host, 'Это и последующие события');
    // The server took the save, so the later times can be found under their new title. They now
    // form a series with a `uid` of its own, and the other device writes to that one.
    const { uid, calendar, recurrenceID } = await findEvent(host, 'Немецкий');
    await host.runElsewhere(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, recurrenceRange: ALL, event: $event) { uid }
      }`,
      { uri: { uid, calendar: calendar.uid, recurrenceID }, event: { description: 'Учебник' } },
    );
    await form.description.fill('Тетрадь');
    await form.saveFor('Это и последующие события');
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, /^(Английский|Немецкий)$/);
    // The two descriptions are joined line by line, the other device's first. Both times share one
    // `uid`, which shows that the second save went into the split-off series and did not split it
    // again.
    const both = { uid, description: 'Учебник\nТетрадь' };
    expect(after).toMatchObject([{ title: lessons, description: '' }, both, both]);
  });

  // Deleting all must reach both halves, the series from before and the one that the lost save has
  // split off. Deleting from the opened time on leaves the first time alone.
  for (const [range, left] of [
    ['Это и последующие события', [lessons]],
    ['Все события', []],
  ] as const)
    test(`is deleted with what a lost save has split off (${range})`, async ({ page, host }) => {
      const form = await renameUnheard(page, host, 'Это и последующие события');
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, /^(Английский|Немецкий)$/);
      expect(after.map(({ title }) => title)).toEqual(left);
    });

  test('keeps its other times as they were when one is deleted after a save that never arrived', async ({
    page,
    host,
  }) => {
    // With "drop" the rename never reached the server. The deletion that follows must not carry it
    // along: the other two are looked up under their old title and must still be there.
    const form = await renameUnheard(page, host, 'Все события', 'drop');
    await form.chooseFromMenu('Удалить');
    await form.chooseRange('Только это событие', 'Удалить');
    await expect(page).toHaveURL(agenda);
    expect(await readEvents(host, lessons)).toHaveLength(2);
  });

  // The opened time is on Wednesday, 24 March. The first row therefore keeps its day and changes
  // the title alone, while the second row moves it to Thursday.
  for (const [range, date] of [
    ['Только это событие', '2027-03-24'],
    ['Это и последующие события', '2027-03-25'],
  ] as const)
    test(`is changed as a whole when that is the answer after a lost save for "${range}"`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await form.title.fill('Немецкий');
      await form.startDate.fill(date);
      await loseSave(host, form, range);
      await form.saveFor('Все события');
      await expect(page).toHaveURL(agenda);
      const days = (await readEvents(host, 'Немецкий')).map(({ from }) => new Date(from).getUTCDay());
      // A date without a time is read as UTC, so 2027-03-24 gives 3 and 2027-03-25 gives 4. The
      // starts stay well within the same UTC day, which makes the weekdays comparable. The
      // narrower save has arrived, so the answer for all has to take in the exception or the
      // split-off part, too.
      expect(days).toEqual(Array(3).fill(new Date(date).getUTCDay()));
      expect(await readEvents(host, lessons)).toHaveLength(0);
    });

  // `first` and `second` are the ranges of two saves that overlap. Titles and descriptions show
  // how far the first one went, places how far the second one did. In the first row one time is
  // renamed while all three get a place.
  for (const [first, second, titles, places] of [
    ['Только это событие', 'Все события', [lessons, 'Немецкий', lessons], ['Дом', 'Дом', 'Дом']],
    ['Все события', 'Только это событие', ['Немецкий', 'Немецкий', 'Немецкий'], ['', 'Дом', '']],
  ] as const) {
    test(`gets each change where it was meant, the first for "${first}", though both wait for an answer`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await form.title.fill('Немецкий');
      await form.description.fill('Словарь');
      // Neither save gets past this request, so the second is made while the first is still
      // waiting. The page has to queue them and to keep their ranges apart.
      const answer = await host.hold('FetchEvent');
      await leaveWhileSaving(form, host, first);
      await openEvent(page, host, lessons, 1);
      // The server still has the old title. The form shows the new one because a change on its way
      // counts for the page already, and the second edit is laid on top of it.
      await expect(form.title).toHaveValue('Немецкий');
      await form.place.fill('Дом');
      await form.saveFor(second);
      // Disabled fields show that the second save has begun. Only then is the request let go.
      await expect(form.title).toBeDisabled();
      answer();
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, /^(Английский|Немецкий)$/);
      expect(after.map(({ title }) => title)).toEqual(titles);
      expect(after.map(({ location }) => location?.description ?? '')).toEqual(places);
      // The first save carried the title and the description together, so the word must appear at
      // exactly those times that were renamed.
      expect(after.map(({ description }) => description.includes('Словарь'))).toEqual(
        titles.map((title) => title !== lessons),
      );
    });
  }

  // For which times the first change is on its way, which one is opened then, what is typed there, and for which times.
  for (const [name, [first, index, typed, range], expected] of [
    [
      'an hour of its own for one time while all are on their way to another',
      [ALL, 2, { startTime: '15:00' }, ONE],
      '18 Немецкий 11, 25 Немецкий 11, 1 Немецкий 15',
    ],
    [
      'another title for the last one while it is on its way to another day',
      [LATER, 2, { title: 'Испанский' }, LATER],
      '17 Английский 18, 25 Немецкий 11, 1 Испанский 11',
    ],
    [
      'another hour for all while the later ones are on their way to another day',
      [LATER, 0, { startTime: '15:00' }, ALL],
      '17 Английский 15, 25 Немецкий 15, 1 Немецкий 15',
    ],
    [
      'in all later times what is saved for them once more while one is on its way to it',
      [ONE, 1, {}, LATER],
      '17 Английский 18, 25 Немецкий 11, 1 Немецкий 11',
    ],
    [
      'another day for all while the later ones are on their way to another hour',
      [LATER, 2, { startDate: '2027-04-02' }, ALL],
      '19 Английский 18, 26 Немецкий 11, 2 Немецкий 11',
    ],
    [
      'a third day for one time while it is on its way to the second',
      [ONE, 1, { startDate: '2027-03-26' }, ONE],
      '17 Английский 18, 26 Немецкий 11, 31 Английский 18',
    ],
    [
      'one time back on its day while all are on their way to another',
      [ALL, 1, { startDate: '2027-03-24' }, ONE],
      '18 Немецкий 11, 24 Немецкий 11, 1 Немецкий 11',
    ],
    [
      'its later times back as they were while all are on their way to something else',
      [ALL, 1, { title: lessons, startDate: '2027-03-24', startTime: '18:30' }, LATER],
      '18 Немецкий 11, 24 Английский 18, 31 Английский 18',
    ],
    [
      'another day for all after the answer to the first move was lost',
      ['lost', 1, { startDate: '2027-03-26' }, ALL],
      '19 Немецкий 11, 26 Немецкий 11, 2 Немецкий 11',
    ],
  ] as const)
    test(`gets ${name}`, async ({ page, host }) => {
      // The first change is the same in each row: the second time goes from 24 March 18:30 to 25
      // March 11:00 under a new title. Sent for all, it gives 18 and 25 March and 1 April; sent
      // for the later ones, the 17th stays as it was.
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      // The request is held before anything is typed, so the second edit is made while the first
      // change is under way.
      const answer = await host.hold('UpdateEvent');
      await form.title.fill('Немецкий');
      await form.startDate.fill('2027-03-25');
      await form.startTime.fill('11:00');
      // Here the first save runs to its end and loses its answer, so the request is let go at
      // once. The button to try again has to show before the repair, or the second edit would
      // begin before the page knows of the loss.
      if (first === 'lost') {
        await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
        await leaveWhileSaving(form, host, 'Все события');
        answer();
        await expect(form.getButton('Повторить')).toBeVisible();
        await host.repair();
      } else await leaveWhileSaving(form, host, first);
      // `openEvent` looks the title up on the server. A held request has not changed it yet, while
      // a save with a lost answer has.
      await openEvent(page, host, first === 'lost' ? 'Немецкий' : lessons, index);
      // The second time is the only one that the first change covers for each range, so 11:00 can
      // be expected there in every row. Waiting for it makes sure that the typing starts from the
      // pending version.
      if (index === 1) await expect(form.startTime).toHaveValue('11:00');
      // `Object.entries` forgets the names of the keys, hence the cast. An empty object types
      // nothing: that row saves the pending change once more, for a wider range.
      for (const [field, value] of Object.entries(typed))
        await form[field as 'title' | 'startDate' | 'startTime'].fill(value);
      await form.saveFor(range);
      // In the row with the lost answer this is the second call, since the request was let go
      // before. The test relies on a repeated call doing no harm.
      answer();
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, /^(Английский|Немецкий|Испанский)$/);
      // An example with a move on top of a move: the later ones are on their way to 25 March and 1
      // April when the last is put on Friday, 2 April, for all. The first time then goes from the
      // 17th to Friday the 19th, but keeps its old title and hour, which the first change had left
      // alone.
      expect(after.map(toDayAndHour).join(', ')).toBe(expected);
      // The notice about changes made by others must stay away. The page's own earlier save is no
      // foreign change, even though it alters the event between opening and saving.
      await expect(page.getByText(/изменили/)).toHaveCount(0);
    });

  test('has another hour at its first time alone when the later ones have just got theirs', async ({
    page,
    host,
  }) => {
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.startTime.fill('11:00');
    await form.saveFor(LATER);
    await expect(page).toHaveURL(agenda);
    // Until they come, the page knows the series only as it was.
    await host.fail({ request: 'FetchEvent', kind: 'delay', value: 1500 });
    await openEvent(page, host, lessons, 0);
    await form.startTime.fill('15:00');
    // "Later" from the first time on would have covered the whole series before. The first save
    // has split it, so now this reaches the 17th alone, and the other two keep 11:00.
    await form.saveFor(LATER);
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, lessons);
    expect(after.map(toDayAndHour).join(', ')).toBe('17 Английский 15, 24 Английский 11, 31 Английский 11');
  });

  // Both rows send a title for one time and then a place for all. They differ in whether the
  // failure of the first is known before the second is made.
  for (const [name, isWaiting] of [
    ['has failed when another one follows', false],
    ['fails while another one waits', true],
  ] as const) {
    test(`gets a change for one time that ${name} for all, each where it was meant`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      // `times: 1` refuses the first update only. The retry and the second save get ordinary
      // answers without a repair.
      const refusal = { kind: 'graphql-error', value: { message: 'refused' }, times: 1 };
      await host.fail({ request: 'UpdateEvent', ...refusal });
      const answer = await host.hold('UpdateEvent');
      await form.title.fill('Немецкий');
      await leaveWhileSaving(form, host, 'Только это событие');
      if (!isWaiting) {
        answer();
        await expect(form.getButton('Повторить')).toBeVisible();
      }
      await openEvent(page, host, lessons, 1);
      await form.place.fill('Дом');
      // The second save is left waiting behind the first, and only then does the first one fail.
      // The retry has to bring both to their end, each with its own range.
      if (isWaiting) {
        await leaveWhileSaving(form, host, 'Все события');
        answer();
        await form.getButton('Повторить').click();
      } else {
        await form.saveFor('Все события');
      }
      await expect(page).toHaveURL(agenda);
      // In the row with two waiting saves the agenda is already on the screen, so its address says
      // nothing about whether they are done. The place at the first time does, because only the
      // save for all writes there.
      await expect.poll(async () => (await readEvents(host, lessons))[0]?.location?.description).toBe('Дом');
      const after = await readEvents(host, /^(Английский|Немецкий)$/);
      expect(after.map(({ title }) => title)).toEqual([lessons, 'Немецкий', lessons]);
      expect(after.map(({ location }) => location?.description)).toEqual(['Дом', 'Дом', 'Дом']);
    });
  }

  for (const [range, left] of [
    ['Только это событие', 2],
    ['Все события', 0],
  ] as const)
    test(`is deleted while the person is still renaming one of its times (${range})`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      const answer = await host.hold('UpdateEvent');
      await form.title.fill('Немецкий');
      await leaveWhileSaving(form, host, 'Только это событие');
      await openEvent(page, host, lessons, 1);
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      answer();
      await expect(page).toHaveURL(agenda);
      // Both titles are counted, because the rename may or may not have reached the server before
      // the deletion. Looking for one of them alone could miss a time that came back under the
      // other.
      expect(await readEvents(host, /^(Английский|Немецкий)$/)).toHaveLength(left);
    });

  // With "status" the save for all has not taken effect, and the new title goes to the one time
  // chosen. With "lost-answer" it has: the old title is typed again, so the form equals what it
  // was opened with, yet the save must still undo the rename at all three.
  for (const [fault, typed, answer, titles] of [
    ['status', 'Испанский', 'Только это событие', [lessons, 'Испанский', lessons]],
    // Nothing is left to ask about, but the lost save has arrived.
    ['lost-answer', lessons, undefined, [lessons, lessons, lessons]],
  ] as const) {
    test(`keeps its other times when a save for all fails by "${fault}" and another one follows`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await host.fail({ request: 'UpdateEvent', kind: fault, value: 500 });
      await form.title.fill('Немецкий');
      await form.saveFor('Все события');
      await expect(form.getButton('Повторить')).toBeVisible();
      await host.repair();
      await form.title.fill(typed);
      await form.save.click();
      // Where `answer` is undefined no question is expected, and the save has to go on to the
      // agenda by itself.
      if (answer) await form.chooseRange(answer, 'Изменить');
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, /^(Английский|Немецкий|Испанский)$/);
      expect(after.map(({ title }) => title)).toEqual(titles);
    });
  }

  test('says that others may have changed, too, when a save for all was lost and one of them is meant after all', async ({
    page,
    host,
  }) => {
    const form = await renameUnheard(page, host, 'Все события');
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    await expect(page.getByRole('alert')).toContainText('Возможно, изменились и другие события серии');
    // The narrower answer cannot take back what the lost save did to the others. All three stay
    // renamed, and the warning tells the person why the result may be wider than asked for.
    expect(await readEvents(host, 'Немецкий')).toHaveLength(3);
  });

  test('gets a guest at all times whose first save for one of them was lost, though another one was put back since', async ({
    page,
    host,
  }) => {
    await openEvent(page, host, lessons, 2);
    const form = new EventPageScreen(page);
    const people = new AttendeesRow(page);
    await people.add.click();
    await people.type('anna@korvalo.example');
    // Moves the focus out of the field for guests, so that the typed address is taken over before
    // the next step.
    await form.title.click();
    await people.remove('Дарья');
    // After this the server has the new guest at the last time and lacks the removed one there.
    // The other two times are unchanged.
    await loseSave(host, form, 'Только это событие');
    await people.add.click();
    await people.type('darya.zimina@korvalo.example');
    await form.title.click();
    await form.saveFor('Все события');
    await expect(page).toHaveURL(agenda);
    const counts = (await readEvents(host, lessons)).map(({ attendeesCount }) => attendeesCount);
    // Seen from the lost save, only the returned guest is new; seen from the other times, it is
    // the first one. Three at each time shows that the save compared with both and added whoever
    // was absent.
    expect(counts).toEqual([3, 3, 3]);
  });

  // The lost save moves all by the same number of days. From the 24th to the 25th gives 18, 25 and
  // 1; from the 24th to the 29th gives 22, 29 and 5, and deleting the opened one leaves 22 and 5.
  // The page has to look for its time on the new day, not on the one it was opened with.
  for (const [name, day, end, left] of [
    [
      'changed',
      '2027-03-25',
      async (form: EventPageScreen) => {
        await form.title.fill('Немецкий');
        await form.saveFor('Только это событие');
      },
      ['18 Английский', '25 Немецкий', '1 Английский'],
    ],
    [
      'deleted',
      '2027-03-29',
      async (form: EventPageScreen) => {
        await form.chooseFromMenu('Удалить');
        await form.chooseRange('Только это событие', 'Удалить');
      },
      ['22 Английский', '5 Английский'],
    ],
  ] as const)
    test(`has one time ${name} on the day to which a lost save has moved them all`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await form.startDate.fill(day);
      await loseSave(host, form, 'Все события');
      await end(form);
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, /^(Английский|Немецкий)$/);
      expect(after.map(({ title, from }) => `${new Date(from).getUTCDate()} ${title}`)).toEqual(left);
    });

  test('is not there twice when another device has moved it and the following meanwhile', async ({
    page,
    host,
  }) => {
    const { uid, calendar, recurrenceID } = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.title.fill('Немецкий');
    // The fields of a mutation run one after the other, so the series made by the split exists
    // when the second field moves it. Its `uid` is given here because the move has to name it.
    await host.runElsewhere(
      `mutation ($uri: EventURI!, $later: EventURI!, $event: UpdateEventInput!) {
        splitFromFollowing(uri: $uri, newUID: "LATER") { uid }
        updateEvent(uri: $later, recurrenceRange: ALL, event: $event) { uid }
      }`,
      {
        uri: { uid, calendar: calendar.uid, recurrenceID },
        later: { uid: 'LATER', calendar: calendar.uid },
        event: { from: '2027-03-24T08:00:00+03:00', to: '2027-03-24T09:00:00+03:00' },
      },
    );
    // Read after the other device has finished, so that these starts are the ones to be kept. The
    // save may add the new title at the second time and nothing more; a fourth entry would mean
    // that the old time had been written again beside the moved one.
    const moved = await readEvents(host, lessons);
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    expect(await readEvents(host, /^(Английский|Немецкий)$/)).toMatchObject(
      moved.map(({ from }, index) => ({ from, title: index === 1 ? 'Немецкий' : lessons })),
    );
  });

  /** To Moscow's `start`, for an hour. */
  const moveSeries = (
    host: TestHost,
    { uid, calendar, recurrenceID }: ServerEvent,
    start: string,
    fields: { description?: string } = {},
  ) =>
    host.runElsewhere(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, recurrenceRange: ALL, event: $event) { uid }
      }`,
      {
        uri: { uid, calendar: calendar.uid, recurrenceID },
        event: {
          from: `${start}:00+03:00`,
          to: new Date(Date.parse(`${start}:00+03:00`) + 3_600_000).toISOString(),
          ...fields,
        },
      },
    );
  // 25 March is a Thursday, and the hour stays 18:30. When `fields` is left out, the undefined
  // value brings in the empty default of `moveSeries`.
  const moveToThursdays = (host: TestHost, event: ServerEvent, fields?: { description?: string }) =>
    moveSeries(host, event, '2027-03-25T18:30', fields);
  // Shifts the moment by three hours and cuts the UTC notation, so 2027-03-24T15:30Z reads
  // "2027-03-24 18:30". This does not depend on the zone in which the tests run.
  const toMoscow = (time: string) =>
    new Date(Date.parse(time) + 3 * 3_600_000).toISOString().slice(0, 16).replace('T', ' ');

  test('keeps the hour that another device has just given it when it gets another rhythm', async ({
    page,
    host,
  }) => {
    const event = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.choose(form.recurrence, 'Каждый день');
    await moveSeries(host, event, '2027-03-24T20:00');
    await form.saveFor(ALL);
    await expect(page).toHaveURL(agenda);
    // The hour starts at position 11 of "2027-03-24 20:00".
    const hours = (await readEvents(host, lessons)).map(({ from }) => toMoscow(from).slice(11));
    // The weekly series shows three times, so more than three proves that the daily rhythm was
    // saved. The comparison of hours alone would also pass if the new rhythm had been lost.
    expect(hours.length).toBeGreaterThan(3);
    expect(new Set(hours)).toEqual(new Set(['20:00']));
  });

  test('has one time found when another device has moved it to another weekday', async ({ page, host }) => {
    const event = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.title.fill('Немецкий');
    await moveToThursdays(host, event);
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    await expect(page.getByText('Сохранено, но время изменили и другие')).toBeVisible();
    const days = (await readEvents(host, 'Немецкий')).map(({ from }) => new Date(from).getUTCDate());
    // The chosen time moved from the 24th to the 25th together with the series. It has to be found
    // there and to stay on that day, since the form changed the title only.
    expect(days).toEqual([25]);
  });

  test('is changed as a whole on the weekday to which another device has moved it, and keeps what that one wrote', async ({
    page,
    host,
  }) => {
    const event = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.description.fill('тетрадь');
    await moveToThursdays(host, event, { description: 'словарь' });
    await form.saveFor('Все события');
    await expect(page).toHaveURL(agenda);
    const after = await readEvents(host, lessons);
    // The edit is applied to the moved series: its days come from the other device, and the
    // description holds the lines of both.
    expect(after.map(({ from, description }) => [new Date(from).getUTCDate(), description])).toEqual(
      [18, 25, 1].map((day) => [day, 'словарь\nтетрадь']),
    );
  });

  test('is followed by its open form when another device moves it to another weekday', async ({
    page,
    host,
  }) => {
    const event = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(lessons);
    await moveToThursdays(host, event);
    // Makes the page look for changes while the form is open. Unlike in the tests before, the form
    // learns of the move before the save and shows the new day itself.
    await host.deliver('Poll');
    await expect(form.startDate).toHaveValue('2027-03-25');
    await form.title.fill('Немецкий');
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    expect((await readEvents(host, 'Немецкий')).map(({ from }) => new Date(from).getUTCDate())).toEqual([25]);
  });

  test('keeps the day to which another device has moved it beside an hour that was chosen before', async ({
    page,
    host,
  }) => {
    const event = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.startTime.fill('20:00');
    await moveSeries(host, event, '2027-03-25T18:30');
    await form.saveFor('Только это событие');
    await expect(page).toHaveURL(agenda);
    await expect(page.getByText('Сохранено, но время изменили и другие')).toBeVisible();
    // Day and hour are joined separately: the 25th comes from the other device, 20:00 from the
    // form. The neighbours have the day and hour of the move alone.
    expect((await readEvents(host, lessons)).map(({ from }) => toMoscow(from))).toEqual([
      '2027-03-18 18:30',
      '2027-03-25 20:00',
      '2027-04-01 18:30',
    ]);
  });

  for (const hears of [true, false])
    test(`ends an open night as it was chosen when another device lets all begin after midnight, ${hears ? 'heard' : 'unheard'}`, async ({
      page,
      host,
    }) => {
      // The second night runs from 18 March 20:00 to 19 March 08:00, so its end lies on the day
      // after its start. That is what makes the case hard once the start itself moves past
      // midnight.
      const [from, to] = ['2027-03-17T20:00:00+03:00', '2027-03-18T08:00:00+03:00'];
      await createElsewhere(host, 'Дежурство', from, to, { recurrence: { freq: 'DAILY', count: 3 } });
      const { uid, calendar, recurrenceID } = await openEvent(page, host, 'Дежурство', 1);
      const form = new EventPageScreen(page);
      await form.endTime.fill('10:00');
      await host.runElsewhere(
        `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
          updateEvent(uri: $uri, recurrenceRange: ALL, event: $event) { uid }
        }`,
        {
          uri: { uid, calendar: calendar.uid, recurrenceID },
          event: { from: '2027-03-19T00:30:00+03:00', to: '2027-03-19T08:00:00+03:00' },
        },
      );
      if (hears) {
        await host.deliver('Poll');
        // Their start at 00:30 on the 19th is joined with the chosen end at 10:00. The end stays
        // on the 19th; counting it again as "the day after the start" would put it on the 20th and
        // make the night a day longer.
        await expect.poll(() => form.readRange()).toBe('2027-03-19 00:30 – 2027-03-19 10:00');
      }
      await form.saveFor('Только это событие');
      await expect(page).toHaveURL(agenda);
      const after = await readEvents(host, 'Дежурство');
      expect(after.map((night) => `${toMoscow(night.from)} – ${toMoscow(night.to)}`)).toEqual([
        '2027-03-18 00:30 – 2027-03-18 08:00',
        '2027-03-19 00:30 – 2027-03-19 10:00',
        '2027-03-20 00:30 – 2027-03-20 08:00',
      ]);
    });

  // `start` is where the opened time is put, and the others shift with it. A move by hour keeps 17
  // and 31 March, a move to the 25th turns them into 18 March and 1 April, and a move to the 23rd
  // leaves 16 March as the one before the deleted part.
  for (const [range, start, left] of [
    ['Только это событие', '2027-03-24T20:00', ['2027-03-17 20:00', '2027-03-31 20:00']],
    ['Только это событие', '2027-03-25T18:30', ['2027-03-18 18:30', '2027-04-01 18:30']],
    ['Это и последующие', '2027-03-23T18:30', ['2027-03-16 18:30']],
    ['Все события', '2027-03-25T18:30', []],
  ] as const)
    test(`is deleted where another device has moved it meanwhile (${range}, ${start})`, async ({
      page,
      host,
    }) => {
      const event = await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      // The form has to know the old time first. A deletion addressed to a time that is no longer
      // there must then be led to where it has moved.
      await expect(form.title).toHaveValue(lessons);
      await moveSeries(host, event, start);
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      await expect(page).toHaveURL(agenda);
      expect((await readEvents(host, lessons)).map(({ from }) => toMoscow(from))).toEqual(left);
    });

  test('of tasks is deleted where another device has moved it meanwhile', async ({ page, host }) => {
    await host.change({ features: { 'calendar-tasks-enabled': true } });
    const { uid, calendar } = await findEvent(host, lessons);
    await host.runElsewhere(
      'mutation ($input: MoveEventToCalendarInput!) { moveEventToCalendar(input: $input) { uid } }',
      { input: { uid, oldCalendar: calendar.uid, newCalendar: 'TASKS' } },
    );
    // Opened after the move into the calendar of tasks, because the address needs the new
    // calendar. The object returned here carries it, too, for the later move to Thursdays.
    const task = await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(lessons);
    await moveToThursdays(host, task);
    await form.getButton('Удалить задачу').click();
    await form.chooseRange('Только это событие', 'Удалить');
    await expect(page).toHaveURL(agenda);
    expect((await readEvents(host, lessons)).map(({ from }) => toMoscow(from))).toEqual([
      '2027-03-18 18:30',
      '2027-04-01 18:30',
    ]);
  });

  // The opened time is already gone, and that must not count as a failure. One leaves the two
  // others, the later ones leave the first, and all leave nothing.
  for (const [range, left] of [
    ['Только это событие', 2],
    ['Это и последующие', 1],
    ['Все события', 0],
  ] as const)
    test(`is deleted from a time that another device has deleted before (${range})`, async ({
      page,
      host,
    }) => {
      const { uid, calendar, recurrenceID } = await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      await expect(form.title).toHaveValue(lessons);
      await host.runElsewhere('mutation ($event: DeleteEventInput!) { deleteEvent(event: $event) { uid } }', {
        event: { uid, calendar: calendar.uid, recurrenceID, recurrenceRange: 'ONE' },
      });
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      await expect(page).toHaveURL(agenda);
      expect(await readEvents(host, lessons)).toHaveLength(left);
    });

  /** From its time of that index on. */
  const splitElsewhere = async (host: TestHost, index: number) => {
    // Looked up anew at each call. After a split at index 1, the third time belongs to the new
    // series, so an address read earlier would no longer fit. The index in the new `uid` keeps two
    // splits from using the same one.
    const { uid, calendar, recurrenceID } = await findEvent(host, lessons, index);
    await host.runElsewhere(
      'mutation ($uri: EventURI!, $newUID: UID!) { splitFromFollowing(uri: $uri, newUID: $newUID) { uid } }',
      { uri: { uid, calendar: calendar.uid, recurrenceID }, newUID: `LATER-${index}` },
    );
  };

  // A split changes neither titles nor times, so the three are still found under one name. Split
  // at index 1, the opened time is the first of the second half; split at index 2, it is the last
  // that is seen of the first half. "All" has to reach both halves either way.
  for (const [range, splitIndex, left] of [
    ['Только это событие', 1, 2],
    ['Все события', 1, 0],
    ['Все события', 2, 0],
  ] as const)
    test(`deletes what was meant, not half a series for all of it, when another device has split it (${range}, ${splitIndex})`, async ({
      page,
      host,
    }) => {
      await openEvent(page, host, lessons, 1);
      const form = new EventPageScreen(page);
      // Waits until the form knows the rhythm of the undivided series. That is what tells the page
      // later that the half it finds is not the whole that the person meant.
      await expect(form.form).toContainText('По средам, 8 раз');
      await splitElsewhere(host, splitIndex);
      await form.chooseFromMenu('Удалить');
      await form.chooseRange(range, 'Удалить');
      await expect(page).toHaveURL(agenda);
      expect(await readEvents(host, lessons)).toHaveLength(left);
    });

  test('is changed as a whole when another device splits it twice before the person says so', async ({
    page,
    host,
  }) => {
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await expect(form.form).toContainText('По средам, 8 раз');
    await form.title.fill('Немецкий');
    await form.save.click();
    // Both splits happen while the question is open. The answer is therefore given about a series
    // that the server no longer holds in one piece.
    await splitElsewhere(host, 1);
    await splitElsewhere(host, 2);
    await host.deliver('Poll');
    // The old count has to vanish first, which proves that the page has taken in the splits. The
    // answer must still mean the series as it was when the person began.
    await expect(form.form).not.toContainText('По средам, 8 раз');
    await form.chooseRange('Все события', 'Изменить');
    await expect(page).toHaveURL(agenda);
    expect(await readEvents(host, 'Немецкий')).toHaveLength(3);
  });

  test('shows its days once they are known, also where its time was moved first', async ({ page, host }) => {
    // Holds back the query for the series as a whole and lets the one for a single time through,
    // told apart by whether `recurrentID` is set. The form can then open and be edited before the
    // rhythm is known.
    const release = await host.holdRequests('**/calendar/graphql', (request) => {
      const { operationName, variables } = request.postDataJSON();
      return operationName === 'FetchEvent' && !variables.recurrentID;
    });
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await form.startDate.fill('2027-03-25');
    // As long as the rhythm is unknown the field is absent, so nobody can choose over a value that
    // the form has not loaded.
    await expect(form.recurrence).toHaveCount(0);
    release();
    // The date was moved to a Thursday before the rhythm arrived. The rhythm must be shown as
    // following that date, and the save must send it so: weekday 4 three times.
    await expect(form.form).toContainText('По четвергам');
    await form.saveFor('Все события');
    await expect(page).toHaveURL(/#\/agenda/);
    const days = (await readEvents(host, lessons)).map(({ from }) => new Date(from).getUTCDay());
    expect(days).toEqual([4, 4, 4]);
  });

  test('shows in its open form that another one of its days has moved', async ({ page, host }) => {
    const weekdays = [{ day: 'WE' }, { day: 'TH' }];
    await createElsewhere(host, 'Клуб', '2027-03-17T19:00+03:00', '2027-03-17T20:00+03:00', {
      recurrence: { freq: 'WEEKLY', interval: 1, weekdays },
    });
    const thursday = await findEvent(host, 'Клуб', 1);
    await openEvent(page, host, 'Клуб');
    const form = new EventPageScreen(page);
    await expect(form.form).toContainText('По средам и четвергам');
    // The Thursday at index 1 goes from 18 March 19:00 to 19 March 17:00. This exchanges Thursday
    // for Friday in the rule and gives the new hour to the Wednesdays as well, which is why the
    // open Wednesday form changes although its own day stays.
    await moveSeries(host, thursday, '2027-03-19T17:00');
    await host.deliver('Poll');
    await expect(form.startTime).toHaveValue('17:00');
    await expect(form.form).toContainText('По средам и пятницам');
  });

  test('moves to another weekday from an occurrence on', async ({ page, host }) => {
    await openEvent(page, host, lessons, 1);
    const form = new EventPageScreen(page);
    await expect(form.form).toContainText('По средам');
    await form.startDate.fill('2027-03-25');
    await form.saveFor('Это и последующие события');
    await expect(page).toHaveURL(agenda);
    // The first time stays on Wednesday the 17th, and the later ones land on Thursdays, 25 March
    // and 1 April.
    expect((await readEvents(host, lessons)).map(({ from }) => new Date(from).getUTCDate())).toEqual([
      17, 25, 1,
    ]);
  });

  test('with a count keeps its length when its rest moves to another weekday', async ({ page, host }) => {
    // Then every query for an event has to name a format.
    await host.change({ features: { 'formatted-event-description-enabled': true } });
    // Two Tuesdays, 16 and 23 March.
    const input = {
      uid: 'course',
      title: 'Курс',
      description: '',
      from: '2027-03-16T19:00:00+03:00',
      to: '2027-03-16T20:00:00+03:00',
      recurrence: { freq: 'WEEKLY', interval: 1, count: 2, weekdays: [{ day: 'TU', offset: 0 }] },
    };
    await host.runElsewhere('mutation ($input: EventInput!) { createEvent(event: $input) { uid } }', {
      input,
    });
    await openEvent(page, host, 'Курс', 1);
    const form = new EventPageScreen(page);
    await expect(form.form).toContainText(/вторник/);
    await form.startDate.fill('2027-03-25');
    await form.saveFor('Это и последующие события');
    await expect(page).toHaveURL(agenda);
    // One of the two times has passed before the split, so the rest may count just one. Taking
    // over the full count of two would add a third time on 1 April.
    expect((await readEvents(host, 'Курс')).map(({ from }) => new Date(from).getUTCDate())).toEqual([16, 25]);
  });

  test("takes a place from its exception, but not that one's title and time", async ({ page, host }) => {
    // The pattern also takes in the exception with its longer title, which has to come through
    // with its own title and time.
    const before = await readEvents(host, /^Зарядка/);
    await openEvent(page, host, 'Зарядка в парке');
    const form = new EventPageScreen(page);
    await form.place.fill('Стадион');
    await form.saveFor('Все события');
    await expect(page).toHaveURL(agenda);
    const location = { description: 'Стадион', geo: null };
    // Everything but the place must equal the state before. Were the form's title and time sent
    // along for all, the whole series would take them over from the exception.
    expect(await readEvents(host, /^Зарядка/)).toEqual(before.map((event) => ({ ...event, location })));
  });

  test('stays open and can be saved when the question is closed with "back"', async ({ page, host }) => {
    await openEvent(page, host, lessons);
    const form = new EventPageScreen(page);
    await form.title.fill('Немецкий');
    await form.save.click();
    await expect(form.rangeDialog).toBeVisible();
    // "Back" belongs to the question while that is open. It must close the dialog alone and leave
    // the form with its typed title, and no request may have gone out.
    await host.deliver('BackPressed');
    await expect(form.rangeDialog).toBeHidden();
    await expect(form.title).toHaveValue('Немецкий');
    await expect(form.save).toBeEnabled();
    expect(await countRequests(host, 'UpdateEvent')).toBe(0);
  });
});

test('the text and the reminders that two devices add to at the same time keep what both have added', async ({
  page,
  host,
}) => {
  const fields = { description: 'молоко\nхлеб', reminders: [{ type: 'email', interval: 900 }] };
  await createElsewhere(host, 'Покупки', '2027-03-17T16:00Z', '2027-03-17T17:00Z', fields);
  const { uid, calendar } = await openEvent(page, host, 'Покупки');
  const form = new EventPageScreen(page);
  // Against the text at opening this removes "молоко" and adds "яйца", while the other device adds
  // "сыр". Such edits can be joined by comparing both with the opened version.
  await form.description.fill('хлеб\nяйца');
  await form.addReminder.click();
  await form.choose(form.reminderTimes.last(), 'за 1 день');
  await host.runElsewhere(
    `mutation ($uri: EventURI!, $event: UpdateEventInput!, $input: UpdateRemindersInput!) {
      updateEvent(uri: $uri, event: $event) { uid }
      updateReminders(input: $input) { type }
    }`,
    {
      uri: { uid, calendar: calendar.uid },
      event: { description: 'молоко\nхлеб\nсыр' },
      input: {
        event: uid,
        calendar: calendar.uid,
        reminders: [...fields.reminders, { type: 'email', interval: 3600 }],
      },
    },
  );
  // Nothing is saved over what nobody can tell.
  await host.fail({ request: 'FetchEvent', kind: 'status', value: 500 });
  // The save first has to learn what the others have written, and that request fails. It must stop
  // there, since sending the form's text blindly would wipe out "сыр".
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.repair();
  await form.getButton('Повторить').click();
  await expect(page).toHaveURL(agenda);
  const { description, reminders } = await findEvent(host, 'Покупки');
  // "молоко" stays removed although the other device still sent it, because that one had merely
  // left it unchanged. The additions of both sides are in.
  expect(description).toBe('хлеб\nсыр\nяйца');
  // 900 was there from the start, 3600 comes from the other device and 86,400, one day in seconds,
  // from the form. They are sorted since their order is not the point.
  expect(reminders?.map(({ interval }) => interval).sort((a, b) => a - b)).toEqual([900, 3600, 86_400]);
});

for (const kind of ['drop', 'lost-answer'])
  test(`so does the retry of a save without an answer, and what is typed after it (${kind})`, async ({
    page,
    host,
  }) => {
    // The next attempt would find out by itself that the first one has arrived.
    await host.change({ features: { 'oauth-max-refresh': 0 } });
    const event = await findEvent(host, 'Обед с Олегом');
    const uri = { uid: event.uid, calendar: event.calendar.uid };
    const form = new EventPageScreen(page);
    // The lines are sorted, so the test judges which lines are there and how often, not where the
    // joining puts them.
    const read = async () => (await findEvent(host, 'Обед с Олегом')).description?.split('\n').sort();
    const addElsewhere = async (line: string) => {
      // Adds a line to whatever the server has, as another device would. Splitting an empty text
      // gives one empty entry, which the filter drops so that no blank line gets into the
      // description.
      const description = [...((await read()) ?? []), line].filter(Boolean).join('\n');
      await host.runElsewhere(
        'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
        { uri, event: { description } },
      );
    };
    // Hides the function of the same name at the top: this one opens the event itself and takes
    // the text to type instead of a range.
    const loseSave = async (text: string) => {
      await openEvent(page, host, 'Обед с Олегом');
      // At first the form shows what the agenda knows. A newer text would come between the selection and the typing.
      const known = ((await read()) ?? []).join();
      await expect
        .poll(async () => (await form.description.inputValue()).split('\n').sort().join())
        .toBe(known);
      await host.fail({ request: 'UpdateEvent', kind });
      await form.description.fill(text);
      await form.save.click();
      await expect(form.getButton('Повторить')).toBeVisible();
      await host.repair();
    };
    await loseSave('хлеб');
    await addElsewhere('сыр');
    // With "drop" the server has "сыр" alone, with "lost-answer" it has both lines already. The
    // retry must end with the same two, neither losing the foreign line nor adding its own twice.
    await form.getButton('Повторить').click();
    await expect(page).toHaveURL(/#\/agenda/);
    expect(await read()).toEqual(['сыр', 'хлеб']);

    await loseSave('сыр\nхлеб\nяйца');
    await addElsewhere('чай');
    // Lengthens the last line after the failed save, so "яйца" becomes "яйца и соль". Where the
    // lost save has arrived, the shorter line is already on the server and has to be replaced, not
    // kept beside the longer one.
    await form.description.fill(`${await form.description.inputValue()} и соль`);
    await form.save.click();
    await expect(page).toHaveURL(/#\/agenda/);
    expect(await read()).toEqual(['сыр', 'хлеб', 'чай', 'яйца и соль']);
  });

test('a failed save keeps the form, and its retry takes what was typed since', async ({ page, host }) => {
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await host.fail({ request: 'UpdateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await form.title.fill('Поздний обед');
  await form.save.click();
  await expect(page.getByText('Не смогли сохранить изменения')).toBeVisible();
  // Typed between the failure and the retry. The retry has to send the form as it is now;
  // repeating the old request would lose the place.
  await form.place.fill('Столовая');
  await form.getButton('Повторить').click();
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Поздний обед')).toMatchObject([{ location: { description: 'Столовая' } }]);
});

test('what is turned away each time can be corrected, though others have changed the event', async ({
  page,
  host,
}) => {
  await page.route('**/calendar/graphql', (route) => {
    const { operationName, variables } = route.request().postDataJSON();
    // The title is looked at only for updates, since other requests have no such variable. As long
    // as the sign is in the title the save is rejected, however often it is tried.
    const isTooMuch = operationName === 'UpdateEvent' && variables.event.title.includes('🍕');
    return isTooMuch ? route.fulfill({ status: 413 }) : route.fallback();
  });
  const { uid, calendar } = await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.title.fill('Обед 🍕');
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid, calendar: calendar.uid }, event: { description: 'чай' } },
  );
  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  // Trying the same again would be rejected again, so the corrected title has to replace the
  // rejected one. The other device's description shows that the new attempt is still joined with
  // the current event.
  await form.title.fill('Пицца');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Пицца')).toMatchObject([{ description: 'чай' }]);
});

test('whoever leaves after a save without an answer hears that the server may have it', async ({
  page,
  host,
}) => {
  const form = new EventPageScreen(page);
  const warning = page.getByText('Изменения на этой странице пропадут, если сервер не успел их сохранить');
  await openEvent(page, host, lunch);
  await form.title.fill('Поздний обед');
  await loseSave(host, form);
  await host.deliver('BackPressed');
  await expect(warning).toBeVisible();
  await form.getButton('Уйти').click();
  // The save had arrived after all, and the agenda shows its title. That is why the warning speaks
  // of the server possibly not having saved, and not of a certain loss.
  await expect(page.getByText('Поздний обед')).toBeVisible();

  await page.getByText('Поздний обед').click();
  await form.title.fill('Ужин');
  await host.fail({ request: 'UpdateEvent', kind: 'lost-answer' });
  // Holding the request gives time to leave while the save is still running. No question is asked
  // then, because its outcome is open; the loss is told on the agenda once it is known.
  const answer = await host.hold('UpdateEvent');
  await form.save.click();
  await expect(form.title).toBeDisabled();
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(agenda);
  answer();
  await expect(page.getByRole('alert')).toContainText('Возможно, сервер уже сохранил изменения');
});

test('"back" asks before it drops what was typed, and nothing where there is nothing to lose', async ({
  page,
  host,
}) => {
  await openEvent(page, host, 'Английский');
  const form = new EventPageScreen(page);
  await form.title.fill('Немецкий');
  await host.deliver('BackPressed');
  // Staying must leave the typed title in place. The second "back" has to ask again, as the first
  // answer settles nothing for later.
  await form.getButton('Остаться').click();
  await expect(form.title).toHaveValue('Немецкий');
  await host.deliver('BackPressed');
  await form.getButton('Уйти').click();
  await expect(page).toHaveURL(agenda);

  // The form has put the calendar's reminders into the invitation.
  await openEvent(page, host, 'Субботник');
  await expect(form.getButton('Иду')).toBeVisible();
  // These reminders come from the form and not from the person, so leaving must not ask about
  // them.
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(agenda);
});

test('so does a copy, which takes the place of the form', async ({ page, host }) => {
  await host.change({ features: { 'show-copy-button': true } });
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.description.fill('Столик у окна');
  await form.chooseFromMenu('Копировать событие');
  await form.getButton('Остаться').click();
  await expect(form.description).toHaveValue('Столик у окна');
  await form.chooseFromMenu('Копировать событие');
  await form.getButton('Уйти').click();
  // The message to the host shows that the copy is opened only after the person has agreed to
  // leave. It is polled for because the message can go out a little after the click.
  await expect
    .poll(async () => (await host.getMessages('out')).map(({ name }) => name))
    .toContain('OpenPopup');
});

test('a tap beside the open menu only closes it', async ({ page, host }) => {
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  const label = 'Событие на весь день';
  const wholeDay = page.getByRole('switch', { name: label });
  // The page minds its taps only once it has had nothing else to do.
  await expect(async () => {
    // Read anew in each attempt, because an earlier attempt may have switched it before the page
    // was ready. `toPass` repeats the whole block until one run holds from start to end.
    const isWholeDay = await wholeDay.isChecked();
    await form.getButton('Другие действия').click();
    await expect(form.getButton('Удалить')).toBeVisible();
    await page.getByText(label).click();
    await expect(form.getButton('Удалить')).toBeHidden();
    // A tap on the label would normally turn the switch. Here the tap has to be used up by closing
    // the menu.
    expect(await wholeDay.isChecked()).toBe(isWholeDay);
  }).toPass();
});

test('the lines of other programs can be read, and an edit that is undone leaves nothing to save', async ({
  page,
  host,
}) => {
  // Line ends with a carriage return, a line break in the place and a space at its end are forms
  // that the fields cannot show as they stand.
  const texts = {
    description: 'Повестка:\r\nсроки',
    location: { description: 'Парк «Яблоко»\nул. Мира, 1 ' },
  };
  await createElsewhere(host, 'Пикник', '2027-03-18T14:00+03:00', '2027-03-18T15:00+03:00', texts);
  await page.goto('/');
  await page.getByRole('button', { name: 'Пикник' }).click();
  const form = new EventPageScreen(page);
  // The single-line field shows the break as a space and drops the one at the end. The form must
  // compare in this shape, or it would take its own tidying for an edit.
  await expect(form.place).toHaveValue('Парк «Яблоко» ул. Мира, 1');
  for (const field of [form.place, form.description]) {
    await field.press('End');
    await field.pressSequentially('!');
    await field.press('Backspace');
  }
  await form.title.focus();
  // Leaving without a question is the proof that nothing counts as changed after the sign was
  // typed and removed again.
  await host.deliver('BackPressed');
  await expect(page).toHaveURL(/#\/agenda/);
});

test('a text that another program made too long stands in the way only while it is changed', async ({
  page,
  host,
}) => {
  const description = `${'я'.repeat(3000)}\n`;
  await createElsewhere(host, 'Вебинар', '2027-03-18T10:00+03:00', '2027-03-18T11:00+03:00', { description });
  await openEvent(page, host, 'Вебинар');
  const form = new EventPageScreen(page);
  await form.description.press('End');
  await form.description.press('a');
  await expect(form.save).toBeDisabled();
  await form.description.press('Backspace');
  // The text is as long as before and is accepted, because it equals what was loaded. The limit
  // applies to a text that the person has changed.
  await expect(form.save).toBeEnabled();
  await form.title.fill('Доклад');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  // Saving the title must leave the long description untouched, down to the line break at its end.
  expect(await findEvent(host, 'Доклад')).toMatchObject({ description });
});

for (const fate of ['moved to another calendar', 'deleted'])
  test(`an event that others have ${fate} is gone once it is deleted here`, async ({ page, host }) => {
    const event = await openEvent(page, host, lunch);
    const form = new EventPageScreen(page);
    await expect(form.title).toHaveValue(lunch);
    if (fate === 'deleted') await deleteElsewhere(host, event);
    else
      await host.runElsewhere(
        'mutation ($input: MoveEventToCalendarInput!) { moveEventToCalendar(input: $input) { uid } }',
        { input: { uid: event.uid, oldCalendar: event.calendar.uid, newCalendar: 'WORK' } },
      );
    await form.chooseFromMenu('Удалить');
    await expect(page).toHaveURL(agenda);
    // The search goes by title and would also find the event in its new calendar. The deletion has
    // to follow it there and must not stop at finding the old place empty.
    expect(await readEvents(host, lunch)).toHaveLength(0);
  });

test('a failed deletion is told, and the event stays', async ({ page, host }) => {
  await openEvent(page, host, lunch);
  await host.fail({ request: 'DeleteEvent', kind: 'graphql-error', value: { message: 'refused' } });
  const form = new EventPageScreen(page);
  await form.chooseFromMenu('Удалить');
  await expect(page.getByText('Не смогли удалить событие')).toBeVisible();
  await expect(form.title).toHaveValue(lunch);
});

test('a deletion whose answer was lost ends like any other once the event is known to be gone', async ({
  page,
  host,
}) => {
  // Keeps the notice up for a minute. Its disappearance at the end is then the page's doing and
  // not the timer's.
  await host.change({ features: { 'notify-stack-auto-hide-delay': 60_000 } });
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  // Leaves an unsaved title in the form. Once the event is known to be gone, the page has to leave
  // without asking about it.
  await form.title.fill('Поздний обед');
  await expect(form.save).toBeEnabled();
  await host.fail({ request: 'DeleteEvent', kind: 'lost-answer' });
  // Keeps the page from finding out at once that the deletion has arrived, so the failure can be
  // seen first. Letting the request go then ends the deletion as a success and takes the notice
  // away.
  const release = await host.hold('FetchEvent');
  await form.chooseFromMenu('Удалить');
  const failure = page.getByText('Подключитесь к интернету, чтобы удалить событие');
  await expect(failure).toBeVisible();
  release();
  await expect(page).toHaveURL(agenda);
  await expect(failure).toHaveCount(0);
});

test('an event is deleted where a save without an answer has put it', async ({ page, host }) => {
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.choose(form.calendar, 'Работа');
  await loseSave(host, form);
  // The page believes the event to be in its old calendar, while the lost save has already moved
  // it. The deletion has to look in both.
  await form.chooseFromMenu('Удалить');
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, lunch)).toHaveLength(0);
});

test.describe('an event that is not in the agenda', () => {
  // With the agenda's answer the page would know it already.
  test.beforeEach(({ host }) => host.fail({ request: 'FetchEvents', kind: 'hang' }));

  test('is not called missing when the server fails, and comes with the next try', async ({ page, host }) => {
    await host.fail({ request: 'FetchEvent', kind: 'status', value: 500 });
    await openEvent(page, host, lunch);
    await expect(page.getByRole('alert')).toContainText('Не удалось загрузить событие');
    await expectAccessible(page);
    await host.repair();
    const form = new EventPageScreen(page);
    await form.getButton('Повторить').click();
    await expect(form.title).toHaveValue(lunch);

    await host.fail({ request: 'FetchEvent', kind: 'status', value: 500 });
    const before = await countRequests(host, 'FetchEvent');
    await host.deliver('Poll');
    // The count proves that the page has asked again and met the failure. Without it the last
    // expectation could pass before anything had happened to the form.
    await expect.poll(() => countRequests(host, 'FetchEvent')).toBeGreaterThan(before);
    await expect(form.title).toHaveValue(lunch);
  });

  test('shows what the invitations say of it while the rest loads', async ({ page, host }) => {
    const release = await host.hold('FetchEvent');
    await page.goto('/#/inbox');
    await page.getByText('Показ новой версии').click();
    const waiting = page.locator('main [aria-busy=true]').first();
    // Title, day and time come from the list of invitations while the event itself is still held
    // back. The button to accept appears only after the release.
    await expect(waiting).toContainText(/Показ новой версии.*18 мар.*12:30/);
    release();
    await expect(new EventPageScreen(page).getButton('Иду')).toBeVisible();
  });
});

test.describe('an event that somebody else has deleted', () => {
  test('is not found when it is opened from a stale agenda', async ({ page, host }) => {
    await page.goto('/');
    await expect(page.getByText(lunch)).toBeVisible();
    // Set after the agenda has been drawn, so the page keeps the list with the event that is about
    // to be deleted.
    await host.fail({ request: 'FetchEvents', kind: 'hang' });
    const event = await findEvent(host, lunch);
    await deleteElsewhere(host, event);
    await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
    await expect(page.getByText('Тут нет события')).toBeVisible();
    await expectAccessible(page);
    await page.getByRole('button', { name: 'Перейти в календарь' }).click();
    await expect(page).toHaveURL(agenda);
  });

  test('leaves the screen, though the form has given it the reminders of its calendar', async ({
    page,
    host,
  }) => {
    const event = await findEvent(host, 'Показ новой версии');
    // With the event's reminders emptied, the one that the form shows next comes from the
    // calendar. It differs from the server, but nobody typed it, so it must not keep the page of a
    // deleted event open.
    await setRemindersElsewhere(host, event.title, []);
    await openEvent(page, host, event.title);
    await expect(new EventPageScreen(page).reminderTimes).toHaveCount(1);
    await deleteElsewhere(host, event);
    await host.deliver('Poll');
    await expect(page.getByText('Тут нет события')).toBeVisible();
  });

  test('keeps what was typed, and says why it is not saved', async ({ page, host }) => {
    const event = await openEvent(page, host, lunch);
    const form = new EventPageScreen(page);
    await form.title.fill('Поздний обед');
    await deleteElsewhere(host, event);
    // The same news as in the test before, but here the person has typed a title. The form stays
    // open with a hint, and the save names the reason for its failure.
    await host.deliver('Poll');
    await expect(form.form).toContainText('Возможно, событие удалили');
    await form.save.click();
    await expect(page.getByText('Не удалось найти событие')).toBeVisible();
    await expect(form.title).toHaveValue('Поздний обед');
  });
});

/** Whoever owns its calendar lets the user only read there from now on. */
const closeElsewhere = (host: TestHost, { calendar }: ServerEvent) =>
  host.runElsewhere(
    `mutation ($uid: UID!, $attendee: CalendarAttendeeInput!) {
      changeCalendarAttendee(uid: $uid, attendee: $attendee) { access }
    }`,
    { uid: calendar.uid, attendee: { email: host.email, access: 'READ' } },
    colleagues.olga.email,
  );

test('an event that others close to changes keeps what was typed, and says why it is not saved', async ({
  page,
  host,
}) => {
  const event = await openEvent(page, host, 'Черновик плана «Маяк»');
  const form = new EventPageScreen(page);
  await form.startTime.fill('21:00');
  await form.description.fill('Тетрадь');
  await closeElsewhere(host, event);
  await host.deliver('Poll');
  await expect(form.form).toContainText('закрыли к нему доступ');
  await expect(form.description).toContainText('Тетрадь');

  await form.save.click();
  await expect(form.getButton('Повторить')).toBeVisible();
  await host.deliver('BackPressed');
  await form.getButton('Уйти').click();
  await expect(page).toHaveURL(agenda);
  await page.evaluate((route) => location.assign(`#${route}`), getEditRoute(event));
  // The edit is still there after the person has left the form and come back. Leaving did not
  // throw away the change whose save had failed.
  await expect(form.startTime).toHaveValue('21:00');
  await expect(form.form).toContainText('закрыли к нему доступ');

  // Nothing unsaved is left to look after.
  await form.description.fill('');
  await form.startTime.fill('15:00');
  // With the description emptied and 15:00 back, the form equals the event again. There is nothing
  // left to protect, so it turns into an ordinary read-only view without the hint.
  await expect(form.startTime).toBeDisabled();
  await expect(form.startTime).toHaveValue('15:00');
  await expect(form.form).not.toContainText('закрыли к нему доступ');
});

test('so does one of which only the save tells that it is closed', async ({ page, host }) => {
  const event = await openEvent(page, host, 'Черновик плана «Маяк»');
  const form = new EventPageScreen(page);
  await form.title.fill('План «Маяк»');
  await closeElsewhere(host, event);
  // The page has not been told to look for changes, so it learns of the lost access from the
  // answer to this save. The typed title must survive that as well.
  await form.save.click();
  await expect(page.getByText('Менять это событие теперь нельзя')).toBeVisible();
  await expect(form.form).toContainText('закрыли к нему доступ');
  await expect(form.title).toHaveValue('План «Маяк»');
});

test('what was typed is saved in the calendar to which another device has moved the event meanwhile', async ({
  page,
  host,
}) => {
  const { uid, calendar } = await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  const { calendars } = await host.runElsewhere<{ calendars: { uid: string; title: string }[] }>(
    '{ calendars { uid title } }',
  );
  const newCalendar = calendars.find(({ title }) => title === 'Работа')?.uid;
  await host.runElsewhere(
    'mutation ($input: MoveEventToCalendarInput!) { moveEventToCalendar(input: $input) { uid } }',
    { input: { uid, oldCalendar: calendar.uid, newCalendar } },
  );
  // The first search finds nothing.
  const fault = { kind: 'graphql-error', value: { message: 'busy' }, times: 1 };
  await host.fail({ request: 'FindMovedEvent', ...fault });
  await host.deliver('Poll');
  // Waits until the first search has been made and has failed. The save then cannot lean on its
  // result and has to search for the event again by itself.
  await expect.poll(() => countRequests(host, 'FindMovedEvent')).toBe(1);
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Поздний обед')).toMatchObject([{ calendar: { title: 'Работа' } }]);
});

test('an event whose new calendar is deleted meanwhile can be saved in its own one', async ({
  page,
  host,
}) => {
  const { calendar } = await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.title.fill('Поздний обед');
  await form.choose(form.calendar, 'Работа');
  await host.runElsewhere('mutation { deleteCalendar(uid: "WORK") }');
  await form.save.click();
  await expect(page.getByText('Событие можно сохранить в прежнем')).toBeVisible();
  // The first save fails because its target calendar is gone, and the form offers the previous
  // one. Saving again must go there and keep the title.
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  expect(await readEvents(host, 'Поздний обед')).toMatchObject([{ calendar }]);
});

test('an address that the server cannot read leads back, not to another try', async ({ page, host }) => {
  const { uid, calendar } = await findEvent(host, lunch);
  // "yesterday" is not a moment that the server can read. Trying again could not help, so the page
  // treats the address as one without an event.
  await page.goto(`/#/edit?uid=${uid}&calendar=${calendar.uid}&recurrenceId=yesterday`);
  await expect(page.getByText('Тут нет события')).toBeVisible();
});

test('an address without an event asks the server nothing, and the app can lead on from there', async ({
  page,
  host,
}) => {
  const { uid, calendar } = await findEvent(host, lunch);
  await page.goto('/#/edit?calendar=HOME');
  await expect(page.getByText('Тут нет события')).toBeVisible();
  // The address lacks the `uid`, so there is nothing to ask for. The message that follows opens an
  // event from this dead end without a reload.
  expect(await countRequests(host, 'FetchEvent')).toBe(0);
  await host.deliver('OpenEventView', { uid, calendar: calendar.uid });
  await expect(new EventPageScreen(page).title).toHaveValue(lunch);
});

test('a task is changed, and deleted after a question', async ({ page, host }) => {
  await host.change({ features: { 'calendar-tasks-enabled': true, 'delete-event-confirm': true } });
  await openEvent(page, host, 'Купить билеты');
  const form = new EventPageScreen(page);
  await form.title.fill('Сдать билеты');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  await page.getByText('Сдать билеты').click();
  await form.getButton('Удалить задачу').click();
  await expect(page.getByRole('alertdialog')).toContainText('Вы уверены что хотите удалить эту задачу?');
  await form.getButton('Удалить').click();
  await expect(page).toHaveURL(agenda);
  // The ending is common to the old and the new title, so neither version of the task may be left.
  expect(await readEvents(host, /билеты$/)).toEqual([]);
});

test('an event that becomes a task keeps the row in which something is wrong', async ({ page, host }) => {
  await host.change({ features: { 'calendar-tasks-enabled': true } });
  await openEvent(page, host, lunch);
  const form = new EventPageScreen(page);
  await form.place.fill('я'.repeat(5000));
  await expect(form.save).toBeDisabled();
  // The place is too long and blocks the save. Were its row hidden on becoming a task, the person
  // could no longer shorten it and the form would stay blocked.
  await form.choose(form.calendar, 'Задачи');
  await form.place.fill('Столовая');
  await form.save.click();
  await expect(page).toHaveURL(agenda);
  expect(await findEvent(host, lunch)).toMatchObject({
    calendar: { type: 'TASKS' },
    location: { description: 'Столовая' },
  });
});

test.describe('a room booked in the intranet', () => {
  const room = 'Переговорная «Байкал»';
  const features = { 'is-corp-user': true, 'is-conf-room-booking-enabled': true };

  test('cannot be changed on a phone', async ({ page, host }) => {
    await host.change({ features });
    await openEvent(page, host, room);
    const form = new EventPageScreen(page);
    await form.getButton('Редактировать').click();
    await expect(form.title).not.toBeEditable();
    // The hint is looked for among the messages to the host, since it is not shown in the page.
    // Turning them into one string spares the test from knowing their shape.
    expect(JSON.stringify(await host.getMessages('out'))).toContain('можно только на компьютере');
  });

  test('is an ordinary event once the intranet has forgotten it', async ({ page, host }) => {
    await host.change({ features });
    // The intranet answers that it does not know the booking. The page must then lift the
    // restriction and let the event be edited like others.
    await page.route('**/calendars/event/info/**', (route) => route.fulfill({ status: 404, json: {} }));
    await openEvent(page, host, room);
    const form = new EventPageScreen(page);
    await expect(page.getByText(/не найдено в Интранете/)).toBeVisible();
    await expect(form.title).toBeEditable();
    await expect(form.save).toBeEnabled();
  });
});

test('a toast that waits does not cover the list that somebody has opened', async ({ page, host }) => {
  // Ten minutes, so the notice is sure to be on the screen while the list is used.
  await host.change({ features: { 'notify-stack-auto-hide-delay': 600_000 } });
  await openEvent(page, host, 'Обед с Олегом');
  const form = new EventPageScreen(page);
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 503 });
  await form.title.fill('Ужин');
  await form.save.click();
  await expect(page.getByText('Не смогли сохранить изменения')).toBeVisible();
  await form.addReminder.click();
  // A click waits until its target can receive it. If the notice lay over the list, this would run
  // into the timeout, which is why no further expectation follows.
  await form.choose(form.reminderChannels.last(), 'Почта');
});
