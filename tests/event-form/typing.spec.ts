/*
 * Drives the new-event form with the keyboard and checks both what the form shows and what the
 * server ends up with. Feature flags go to the host before the form opens; a test that needs
 * others sets them again ahead of openNewEvent, which returns the form's fields and its save
 * button. The tests then type, press keys or fill fields, and ask the host through readEvents and
 * countRequests what was stored and how often it was asked. The redraw test looks inside React's
 * own bookkeeping instead.
 */
import { countRequests, readEvents } from '../event-pages/server-events';
import { expect, test } from '../support/calendar-test';
import { openNewEvent, setFeatures } from './open-new-event';

test.beforeEach(({ host }) => setFeatures(host));

test('Enter saves the letters typed just before it, and only once', async ({ page, host }) => {
  // With a minute's delay the debounced form state cannot catch up in time, so the title is saved
  // in full only if the save reads what the field holds now.
  await setFeatures(host, { 'debounce-form-state': 60_000 });
  const form = await openNewEvent(page);
  await form.title.fill('Быстро');
  // All of this runs inside the page, so no round trip to the test gives React time to settle
  // between the attempts. The key and the first submit share one task; the second submit comes in
  // a later one.
  await form.title.evaluate((title: HTMLTextAreaElement) => {
    title.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
    title.form?.requestSubmit();
    setTimeout(() => title.form?.requestSubmit());
  });
  await expect.poll(() => readEvents(host, 'Быстро')).toHaveLength(1);
  // The event may exist while a second request is still on its way; counting before the network is
  // quiet could miss it.
  await page.waitForLoadState('networkidle');
  expect(await countRequests(host, 'CreateEvent')).toBe(1);
});

test('dates and times can be typed on a keyboard', async ({ page, host }) => {
  const form = await openNewEvent(page);
  await form.title.fill('Вахта');
  // The browser decides whether the day or the month comes first.
  const typed = [
    [form.startDate, '04042027'],
    [form.startTime, '1345'],
    // Left before the year is whole: the year stays as it was.
    [form.startDate, '040420'],
    [form.endTime, '1815'],
    [form.endDate, '050527'],
  ] as const;
  // The digits go in as single key presses into the parts of the native field. Day and month are
  // equal in each date (04.04, 05.05), so the browser's order does not matter. The last date has a
  // year of two digits, yet the event must end in 2027.
  for (const [field, digits] of typed) {
    await field.focus();
    await field.pressSequentially(digits);
  }
  // Enter comes while the end date still has the focus, so the save must not depend on a blur.
  await form.endDate.press('Enter');
  await expect.poll(() => readEvents(host, 'Вахта')).toHaveLength(1);
  const [event] = await readEvents(host, 'Вахта');
  expect([event?.from, event?.to]).toEqual(['2027-04-04T13:45:00+03:00', '2027-05-05T18:15:00+03:00']);
});

test('an end that passes the hour of the start on its way makes the event no longer', async ({ page }) => {
  const form = await openNewEvent(page);
  await form.startTime.fill('20:00');
  // 08:00 is before the start at 20:00, so the end moves to the next day.
  await form.endTime.fill('08:00');
  await form.endTime.blur();
  expect(await form.readRange()).toBe('2027-03-17 20:00 – 2027-03-18 08:00');

  await form.endTime.focus();
  // Fourteen presses take the end from 08:00 to 22:00. Up to 19:00 it lies before the start, from
  // 21:00 after it; the end must come back to the 17th and not stay on the 18th.
  for (let hour = 8; hour < 22; hour += 1) await form.endTime.press('ArrowUp');
  await form.endTime.blur();
  expect(await form.readRange()).toBe('2027-03-17 20:00 – 2027-03-17 22:00');

  // As a picker reports them that is rolled from one to the next.
  for (const time of ['21:00', '20:00', '08:00', '19:00', '20:00', '21:30']) await form.endTime.fill(time);
  expect(await form.readRange()).toBe('2027-03-17 20:00 – 2027-03-17 21:30');
});

test('a text of several lines becomes a title of one', async ({ page }) => {
  const form = await openNewEvent(page);
  await form.title.fill('Поезд 112\r\n  вагон 7 \n\nместо 12');
  await expect(form.title).toHaveValue('Поезд 112 вагон 7 место 12');
});

test('a missing title and a long text stop the save until they are mended', async ({ page, host }) => {
  await setFeatures(host, { 'validate-form-title-by-empty': true });
  const form = await openNewEvent(page);
  const alert = form.form.getByRole('alert');
  await form.save.click();
  await expect(alert).toHaveText('Название обязательно');
  await expect(form.title).toBeFocused();
  // 128 letters are one too many: with 127 below, the title's complaint goes away.
  await form.title.fill('я'.repeat(128));
  await expect(alert).toHaveText('Превышено количество символов');
  await form.description.fill('я'.repeat(1001));
  await form.title.fill('я'.repeat(127));
  // The title is mended by now, so the one alert left belongs to the description of 1001 letters,
  // and it alone keeps the button disabled.
  await expect(alert).toHaveCount(1);
  await expect(form.save).toBeDisabled();
  await form.description.fill('я'.repeat(990));
  await expect(form.form.getByText('осталось 10/1000 символов')).toBeVisible();
  await expect(form.save).toBeEnabled();
  expect(await countRequests(host, 'CreateEvent')).toBe(0);
});

test('warnings know the title just typed; cancelling returns, saving saves', async ({ page, host }) => {
  await setFeatures(host, {
    'show-event-warning-popup': true,
    'show-event-warning-popup-title-empty-message': true,
    'debounce-form-state': 60_000,
  });
  const form = await openNewEvent(page, 'emails=oleg@korvalo.example&description=План');
  await form.title.fill('Совет');
  await form.title.press('Enter');
  const popup = page.getByRole('alertdialog');
  // An array makes toHaveText check the number of items too: a warning about an empty title, which
  // is switched on here, would fail the test.
  await expect(popup.getByRole('listitem')).toHaveText(['Начало уже сегодня']);
  await popup.getByRole('button', { name: 'Отменить' }).click();
  await expect(popup).toHaveCount(0);
  await form.save.click();
  await popup.getByRole('button', { name: 'Сохранить' }).click();
  await expect.poll(() => readEvents(host, 'Совет')).toHaveLength(1);
});

test('a key press redraws no other row', async ({ page, host }) => {
  await setFeatures(host, { 'event-colors-enabled': true });
  const form = await openNewEvent(page);
  // React leaves on each element the props that it last drew it with.
  const watch = await form.form.evaluateHandle((element) => {
    const controls = [...element.querySelectorAll('textarea, input, section button')];
    // The key ends in a random suffix, hence the search by prefix. A redraw leaves a new props
    // object, so comparing identity is enough.
    const readProps = (control: Element) =>
      Object.entries(control).find(([key]) => key.startsWith('__reactProps'))?.[1];
    let known = controls.map(readProps);
    // The handle keeps this function in the page. A call reports what was redrawn since the last
    // one and takes a new snapshot.
    return () => {
      const redrawn = controls.filter((control, index) => readProps(control) !== known[index]);
      known = controls.map(readProps);
      return redrawn.map((control) => control.getAttribute('aria-label') ?? control.textContent);
    };
  });

  for (const [field, name] of [
    [form.title, 'Название'],
    [form.description, 'Описание'],
  ] as const) {
    await field.focus();
    await page.waitForLoadState('networkidle');
    // Focus and late answers may redraw rows as well; this call throws their result away, so that
    // the next one tells of the typing alone.
    await watch.evaluate((takeRedrawn) => takeRedrawn());
    await field.pressSequentially('abc');
    expect(await watch.evaluate((takeRedrawn) => takeRedrawn())).toEqual([name]);
  }
});

test('the field and the save button stay above the keyboard', async ({ page }) => {
  const form = await openNewEvent(page);
  await form.description.focus();
  // The lower viewport plays the part of the opened keyboard, after the field has got its focus.
  await page.setViewportSize({ width: 360, height: 300 });
  await expect(form.description).toBeInViewport({ ratio: 0.9 });
  await expect(form.save).toBeInViewport({ ratio: 1 });
});
