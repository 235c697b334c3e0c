/*
 * Drives the guest list of one long meeting through the event page, with the test host failing,
 * holding or repairing the requests that load it. Tests open the meeting, bring the list into a
 * certain state through AttendeesRow, and then read the result from the page, the server, a
 * downloaded file or the clipboard. Order matters throughout: a failure or a hold has to be set
 * before the action that sends the request, and a wait for a request or download has to begin
 * before its cause.
 */
import { readFile } from 'node:fs/promises';
import { countRequests, openEvent } from '../event-pages/server-events';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import { ATTENDEE_FEATURES, createMeeting, findMeeting } from './server-attendees';

test.beforeEach(({ host }) => host.change({ features: ATTENDEE_FEATURES }));

test('the rest of a long list loads, after a failure too, and its last person can be removed', async ({
  page,
  host,
}) => {
  // The first answer passes because of "after: 1", the second comes back without an event, and
  // "times: 1" lets the third through. So the page opens normally, the next portion fails, and the
  // retry succeeds.
  await host.fail({
    request: 'FetchAttendeesEvent',
    kind: 'body',
    value: '{"data":{"event":null}}',
    after: 1,
    times: 1,
  });
  const before = (await findMeeting(host, 'Общее собрание'))?.guests ?? [];
  await openEvent(page, host, 'Общее собрание');
  const people = new AttendeesRow(page);
  // The row leaves three people out of this number: 120 in the list, 117 behind the button.
  await expect(people.more).toHaveText('Ещё 117 участников');
  await people.more.click();
  const list = people.picker.locator('[data-show-attendees-count]');
  const scrollToEnd = () => list.evaluate((element) => element.scrollTo(0, element.scrollHeight));
  // The failing second request must have been sent before the list is scrolled to its end, where
  // the retry is pressed.
  await expect.poll(() => countRequests(host, 'FetchAttendeesEvent')).toBe(2);
  await scrollToEnd();
  await page.getByRole('button', { name: 'Повторить' }).click();
  await expect(list).toHaveAttribute('data-show-attendees-count', '120');
  await scrollToEnd();
  // The last guest is in the part that loads late, so removing this person proves that the retried
  // portion can really be edited. The fallback to an empty string serves the type, for an event
  // without guests.
  const last = before[before.length - 1] ?? '';
  await people.remove(last);
  await new EventPageScreen(page).save.click();
  // Saving goes on after the click, hence the poll. Comparing with the earlier list minus its last
  // entry also shows that nobody else was lost and that the order is kept.
  await expect
    .poll(async () => (await findMeeting(host, 'Общее собрание'))?.guests)
    .toEqual(before.slice(0, -1));
});

test('whoever wants to add somebody to a list that did not load sees why not yet', async ({ page, host }) => {
  await openEvent(page, host, 'Общее собрание');
  const people = new AttendeesRow(page);
  await expect.poll(() => countRequests(host, 'FetchAttendeesEvent')).toBe(1);
  const value = { message: 'internal' };
  // Set after the first request was counted, so that it strikes the one that follows. Being
  // limited to one time, it leaves the retry to succeed.
  await host.fail({ request: 'FetchAttendeesEvent', kind: 'graphql-error', value, times: 1 });
  await people.add.click();
  const retry = page.getByRole('button', { name: 'Повторить' });
  // A ratio of 1 demands the whole button on the screen, with no part cut off.
  await expect(retry).toBeInViewport({ ratio: 1 });
  await retry.click();
  await expect(people.input).toBeFocused();
});

test('a whole list stays in use while it is fetched anew, and drops who was removed elsewhere', async ({
  page,
  host,
}) => {
  const { uid, calendar } = await openEvent(page, host, 'Общее собрание');
  const people = new AttendeesRow(page);
  const list = people.picker.locator('[data-show-attendees-count]');
  await people.add.click();
  await people.input.fill('denis');
  await expect(list).toHaveAttribute('data-show-attendees-count', '120');

  // The answer is held before the removal and the poll, which leaves a stretch of time in which
  // the old list is still shown and can be typed into.
  const answer = await host.hold('FetchAttendeesEvent');
  const asked = page.waitForRequest((request) =>
    Boolean(request.postData()?.includes('FetchAttendeesEvent')),
  );
  // Destructuring takes the first of the last three guests, that is, the third from the end.
  const [attendee] = (await findMeeting(host, 'Общее собрание'))?.guests.slice(-3) ?? [];
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $input: DeleteAttendeeInput!) { deleteAttendee(uri: $uri, input: $input) { email } }',
    { uri: { uid, calendar: calendar.uid }, input: { attendee } },
  );
  await host.deliver('Poll');
  await asked;
  // These keys go to whatever has the focus. The value expected at the end, "denis" with this text
  // after it, shows that neither the refetch nor its answer took the focus or the text away.
  await page.keyboard.type('@far.example');
  answer();
  await expect(list).toHaveAttribute('data-show-attendees-count', '119');
  await expect(people.input).toHaveValue('denis@far.example');
});

for (const isLoadedLater of [false, true]) {
  test(`an address typed while the list fails to load ${isLoadedLater ? 'is invited once it has' : 'can be taken out again'}`, async ({
    page,
    host,
  }) => {
    const { uid, calendar } = await openEvent(page, host, 'Общее собрание');
    const people = new AttendeesRow(page);
    const form = new EventPageScreen(page);
    const rename = async (title: string) => {
      await host.runElsewhere(
        'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
        { uri: { uid, calendar: calendar.uid }, event: { title } },
      );
      await host.deliver('Poll');
    };
    await people.add.click();
    await people.input.fill('new@far.example');
    const value = { message: 'internal' };
    // Without "times" the failure lasts until repair() is called, so every reload caused by
    // rename() fails in the meantime.
    await host.fail({ request: 'FetchAttendeesEvent', kind: 'graphql-error', value });
    await rename('Собрание');
    await expect(page.getByRole('button', { name: 'Повторить' })).toBeAttached();
    // Leaving the field must not drop the address. It stays as plain text, and saving is blocked
    // while it is there.
    await form.title.click();
    await expect(people.input).toHaveValue('new@far.example');
    await expect(form.save).toBeDisabled();
    if (isLoadedLater) {
      await host.repair();
      await rename('Большое собрание');
      // The address has become a guest: 121 people less the three in the row make 118.
      await expect(people.more).toHaveText(/118/);
    } else {
      await people.input.fill('');
    }
    await expect(form.save).toBeEnabled();
  });
}

test('more than a thousand people are exported and copied whole', async ({ page, context, host }) => {
  test.slow();
  // These 1200 guests are more than findMeeting asks for, which is 1000, so the results are
  // compared with this array instead.
  const guests = Array.from({ length: 1200 }, (_, index) => `person-${index}@far.example`);
  await createMeeting(host, 'Съезд', guests);
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await openEvent(page, host, 'Съезд');
  const people = new AttendeesRow(page);

  const download = page.waitForEvent('download');
  await people.chooseFromMenu('Копировать список', /^Сохранить в/);
  const lines = (await readFile(await (await download).path(), 'utf8')).split('\r\n');
  // The second column has to hold the heading, the organizer and the guests in their order, 1202
  // lines in all. A line break at the end of the file would add one more entry and fail the
  // comparison.
  expect(lines.map((line) => line.split(';')[1])).toEqual(['email', host.email, ...guests]);
  await expect(page.getByText('CSV файл с участниками создан')).toBeVisible();

  await page.getByText('Копировать всех').click();
  await expect(page.getByText('Участники скопированы')).toBeVisible();
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe([host.email, ...guests].join('; '));

  // The export asks the server anew even after one that succeeded, otherwise this failure would
  // not show.
  await host.fail({ request: 'FetchAttendeesEvent', kind: 'graphql-error', value: { message: 'internal' } });
  await page.getByText(/^Сохранить в/).click();
  await expect(page.getByText('Не удалось создать CSV файла с участниками')).toBeVisible();
});
