/*
 * Walks one page through the routes, inner screens and dialogs of the calendar, in a light and a
 * dark theme, and checks each of them for accessibility. The tables of stops say how to get
 * somewhere; `visit` carries out a stop, waits for its sign and then looks for faults. A test of
 * its own compares the tables with the app's templates and modal ids, so that nothing is passed
 * over unnoticed.
 */
import type { Page } from '@playwright/test';
import { templates } from '../../src/navigation/templates';
import { CalendarModalId, ModalId } from '../../src/ui/modals/modal-ids';
import { openGallery } from '../kit/gallery';
import { ApologyScreen } from '../screens/apology-screen';
import { findSeriousFaults } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { dialogFeatures, galleryDialogStops, screenDialogStops } from './dialog-stops';
import { flaggedRoutes, innerStops, routeStops } from './route-stops';
import type { Stop } from './tour';

// One page walks through many screens.
test.describe.configure({ timeout: 300_000 });
// Actions get a limit of their own, so that a stuck one fails after 30 seconds and does not use up
// the five minutes of the whole walk.
test.use({ contextOptions: { reducedMotion: 'reduce' }, actionTimeout: 30_000 });

/** The tour leaves one screen for the next, whatever has been typed there. */
test.beforeEach(async ({ page }) => {
  // Playwright calls this when the question stands in the way of an action or a retried assertion.
  // A change of the hash alone does not set it off; the hover in `visit` does.
  await page.addLocatorHandler(page.getByRole('alertdialog', { name: 'Уйти без сохранения?' }), (question) =>
    question.getByRole('button', { name: 'Уйти' }).click(),
  );
});

/** Faults of accessibility do not end the walk: one run tells those of all screens. */
async function visit(page: Page, host: TestHost, name: string, stop: Stop, part?: string): Promise<void> {
  const goTo = (route: string) => page.evaluate((hash) => void location.assign(`#${hash}`), route);
  await test.step(name, async () => {
    const sign = await stop({ root: page, host, goTo });
    // Within reach of a finger: nothing lies over it.
    await sign.filter({ visible: true }).first().hover({ trial: true });
    // Comes after the hover, which has waited for the sign, so that no half-drawn screen is
    // examined. Unlike this soft check, the one for the apology screen ends the walk.
    expect.soft(await findSeriousFaults(page, part), name).toEqual([]);
    await expect(new ApologyScreen(page).screen).toHaveCount(0);
  });
}

test('every route and every dialog has its stop', () => {
  // Both sides are sorted, so only the names count: a route without a stop fails, and so does a
  // stop whose route has gone.
  expect(Object.keys(routeStops).sort()).toEqual(Object.keys(templates).sort());
  expect(Object.keys({ ...screenDialogStops, ...galleryDialogStops }).sort()).toEqual(
    Object.values({ ...ModalId, ...CalendarModalId }).sort(),
  );
});

for (const theme of ['light', 'dark'] as const) {
  for (const profile of ['full', 'default'] as const) {
    test(`every route of the ${profile} profile opens, ${theme}`, async ({ page, host }) => {
      await host.change({ theme, profile });
      await page.goto('/');
      for (const [name, stop] of Object.entries(routeStops)) {
        // The default profile lacks what the flagged routes need, so they are visited in the full
        // one alone.
        if (profile === 'full' || !flaggedRoutes.includes(name)) await visit(page, host, name, stop);
      }
    });
  }

  test(`so do the screens inside them, and a calendar's public day, ${theme}`, async ({ page, host }) => {
    await host.change({ theme, profile: 'full' });
    await page.goto('/');
    for (const [name, stop] of Object.entries(innerStops)) await visit(page, host, name, stop);
    await visit(page, host, 'publicDay', async ({ goTo }) => {
      await goTo('/calendar/edit/WORK');
      await page.getByRole('switch', { name: 'Доступ к занятости по ссылке' }).press('Space');
      // The link is read from the page once the switch has brought it up. `goto` then loads it as
      // a page of its own, not as a hash within the app.
      await page.goto(await page.getByText('/shared-calendar/').innerText());
      return page.getByText(/10:15/);
    });
  });

  test(`the page's own headers and a tablet's buttons are drawn, ${theme}`, async ({ page, host }) => {
    const features = { 'touch-header-enabled': true, is_tablet: true };
    await host.change({ theme, profile: 'full', features, appConfig: { 'is-pad': true } });
    await page.goto('/');
    for (const name of ['agenda', 'publicCalendars'] as const)
      await visit(page, host, name, routeStops[name]);
  });

  test.describe('on a device in another zone', () => {
    // The suggestion to update the time zone, first among the stops, comes up only if the device's
    // zone differs.
    test.use({ timezoneId: 'Asia/Yekaterinburg' });

    test(`every dialog of the screens opens, and Back closes it, ${theme}`, async ({ page, host }) => {
      await host.change({ theme, profile: 'full', features: dialogFeatures });
      await page.goto('/');
      for (const [id, stop] of Object.entries(screenDialogStops)) {
        await visit(page, host, id, stop, '[role="dialog"]');
        // A handle stays with this very element, whereas a locator would look again after Back and
        // might find another dialog. Being removed from the page counts as hidden too.
        const dialog = await page.getByRole('dialog').last().elementHandle();
        await host.deliver('BackPressed');
        await dialog?.waitForElementState('hidden');
      }
    });
  });

  test(`every other dialog opens in the gallery, ${theme}`, async ({ page, host }) => {
    for (const [id, [section, stop]] of Object.entries(galleryDialogStops)) {
      // Opened anew for each dialog, so that none is left over from the one before.
      await openGallery(page, section, theme);
      await visit(page, host, id, stop, '[role="dialog"]');
    }
  });
}
