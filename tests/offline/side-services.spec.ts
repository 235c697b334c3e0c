/*
 * Checks what is kept beside the events: attachment files, statistics and the address book. Each
 * test sets its features and failures first and opens the calendar afterwards, since the start
 * itself triggers the work. Results are then polled from what the host has recorded.
 */
import { expect, test } from '../support/calendar-test';
import { loseNetwork, ON_SQLITE, openSynced, switchOnOfflineMode, waitFor } from './offline-mode';

declare const vexor: Record<'send' | 'sendImmediately', (name: string) => void>;

// The features also pick the bridge: `{}` leaves it `legacy`, while `ON_SQLITE` sets
// `use-tesmar-bridge` and so gives `current`.
for (const [path, features] of Object.entries({ older: {}, current: ON_SQLITE })) {
  test(`the files of synced events are saved over the ${path} bridge, again after an expired token`, async ({
    page,
    host,
  }) => {
    await switchOnOfflineMode(host, { ...features, attaches: true, 'offline-attaches': true });
    // Set before the page opens, to meet the first save; `times: 1` lets the next one through.
    await host.fail({ message: 'AttachmentsSave', kind: 'token_expired', times: 1 });
    await openSynced(page);

    const readStatuses = async () =>
      (await host.getMessages('in'))
        .filter(({ name }) => name === 'AttachmentsStatus')
        .map(({ args }) => JSON.stringify(args));
    // Two saves may be on their way at once, and the refused one be answered last.
    await expect.poll(async () => (await readStatuses()).join()).toContain('token_expired');
    await expect.poll(async () => (await readStatuses()).pop()).toContain('"status":"cached"');
    await expect
      .poll(async () => (await host.getLog()).join())
      .toContain('CloudTokenProvider: token_expired received');
  });
}

test('statistics that are made without a network arrive after a restart with one', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'offline-vexor-replay-delay': 0 });
  await openSynced(page);
  await loseNetwork(host, page);
  await page.evaluate(() => {
    vexor.sendImmediately('made_on_the_train');
    vexor.send('made_on_the_train_at_close');
  });
  // A restart while the services still fail, so the entries must outlive the page that made them.
  await page.reload();
  await waitFor(page, 'isOnline', false);

  await host.repair();

  // The shorter name is part of the longer one, so one search finds both entries.
  const count = async () =>
    (await host.read('statistic')).filter((entry) => JSON.stringify(entry).includes('made_on_the_train'))
      .length;
  await expect.poll(count).toBe(2);
});

test('the address book is downloaded once, not at every start', async ({ page, host }) => {
  await switchOnOfflineMode(host, { 'foundation-preload-ab': true });
  const readLog = async () => (await host.getLog()).filter((line) => line.includes('[addressbook]')).join();
  let downloads = 0;
  page.on('request', (request) => {
    if (request.url().includes('/api/v1/ab/smart?limit=100000')) downloads += 1;
  });
  await openSynced(page);
  // The second start may count as a repeat only after the first download is stored.
  await expect.poll(readLog).toContain('[addressbook] saved');

  await openSynced(page);

  expect(downloads).toBe(1);
});
