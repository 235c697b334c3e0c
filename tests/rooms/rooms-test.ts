/*
 * Fixed settings and helpers for tests that book meeting rooms. One helper puts a booked event on
 * the host, another reads back through the calendar's own API who holds a room, and the last taps
 * the form's save button and waits until the host has logged the request. All dates lie in March
 * 2027 at Moscow's offset.
 */
import { expect, type Page } from '@playwright/test';
import { createElsewhere } from '../event-pages/server-events';
import type { EventPageScreen } from '../screens/event-page-screen';
import type { TestHost } from '../support/native-host';

export const planner = { 'confrooms-using-calendar-form': true };
export const intranet = {
  'is-corp-user': true,
  'is-conf-room-booking-enabled': true,
  'is-post-message-for-conf-room-booking-enabled': true,
  'post-message-for-conf-room-timeout': 300,
};
export const agenda = /#\/agenda/;

/** When a room is taken on a day of March 2027 in Moscow, and by whom, as anybody else is told. */
export async function readBusy(page: Page, roomId: number, day: number): Promise<string[]> {
  const { token } = await (await page.request.post('/host/control/token')).json();
  // The day goes into the date unpadded, so it needs two digits: 18 gives
  // "2027-03-18T00:00+03:00".
  const answer = await page.request.get('/host/api/calendar/confrooms/api/confrooms/freebusy/', {
    params: { confroom_ids: roomId, from: `2027-03-${day}T00:00+03:00`, to: `2027-03-${day}T23:59+03:00` },
    headers: { authorization: `Bearer ${token}` },
  });
  const busy: { from: string; owner_email: string }[] = (await answer.json()).free_busy[roomId].free_busy;
  // With the zone fixed, the machine's own zone can't shift the result: a start at 14:00+03:00
  // reads "14:00" everywhere.
  const clock = new Intl.DateTimeFormat('ru', { timeStyle: 'short', timeZone: 'Europe/Moscow' });
  return busy.map(({ from, owner_email: owner }) => `${clock.format(new Date(from))} ${owner}`);
}

export async function createBooked(host: TestHost, title: string, roomId: number): Promise<void> {
  const confrooms = [String(roomId)];
  await createElsewhere(host, title, '2027-03-18T14:00+03:00', '2027-03-18T15:00+03:00', { confrooms });
}

/** One tap, also while the rooms are being checked; returns when the server has the change. */
export async function save(host: TestHost, form: EventPageScreen): Promise<void> {
  const countSaves = async () =>
    (await host.read('request')).filter(({ name }) => /^(Create|Update)Event/i.test(name)).length;
  // Counted before the tap; counted after it, a quick save would already be included and the poll
  // would wait for a second one.
  const before = await countSaves();
  await form.save.click();
  await expect.poll(countSaves).toBeGreaterThan(before);
}
