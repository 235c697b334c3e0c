/*
 * Moves one calendar from a build to the next and partly back, with events created on the way. The
 * first event is made in the new build while the services are down, the second after every
 * connection is cut. Once the network returns, both must be shown and be on the server.
 */
import type { Page } from '@playwright/test';
import { readEvents } from '../event-pages/server-events';
import { AgendaScreen } from '../screens/agenda-screen';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import { releaseNextBuild } from '../support/next-build';
import { goTo, loseNetwork, loseServer, openReady, waitFor } from './offline-mode';

// Without a server there is no native store here either.
test.use({ keepsStoreTimeout: true });

/**
 * Goes by the hash, so no document is loaded and the form opens without a network too. The wait
 * for the row ensures the event is kept before the caller cuts a connection or leaves the page.
 */
async function create(page: Page, title: string): Promise<void> {
  await goTo(page, '/create');
  const form = new EventPageScreen(page);
  await form.title.fill(title);
  await form.save.click();
  await expect(new AgendaScreen(page).row(title)).toBeVisible();
}

test('a release that changes the tables leaves the last build its calendar, and nothing made in either is lost', async ({
  page,
  context,
  host,
}) => {
  test.setTimeout(300_000);
  const agenda = new AgendaScreen(page);
  const [lunch, early, late] = ['Обед с Олегом', 'В новой сборке', 'В старой сборке'];
  await openReady(page, host);
  await releaseNextBuild(context);
  await page.goto('/');
  await waitFor(page, 'isOfflineDataReady');
  await loseNetwork(host, page);
  await create(page, early);

  // Its files are not stored yet.
  await loseServer(page, host);
  await page.goto('/');
  for (const title of [lunch, early]) await expect(agenda.row(title)).toBeVisible();
  await create(page, late);

  await context.setOffline(false);
  await host.repair();
  await page.goto('/');
  for (const title of [lunch, early, late]) await expect(agenda.row(title)).toBeVisible();
  // Exactly one: none would be a lost event, two a change sent twice.
  for (const title of [early, late]) await expect.poll(() => readEvents(host, title)).toHaveLength(1);
});
