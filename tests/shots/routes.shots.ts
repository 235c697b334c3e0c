import { desk, Phone } from '../screens/phone';
import { test } from '../support/calendar-test';

/** Not a test: `npm run shots` runs this, and says what to take. */
const { routes, profile, width, features } = JSON.parse(process.env.SHOTS ?? '{"routes":[]}');
const settleMs = 1200;

test.use({ ...desk, deviceScaleFactor: 1.5 });

for (const route of routes) {
  for (const theme of ['light', 'dark'] as const) {
    test(`${route} ${theme}`, async ({ page, host }) => {
      await host.change({ theme, profile, features });
      const phone = new Phone(page);
      await phone.open(route === '/' ? undefined : route);
      await phone.setWidth(width);
      await page.waitForTimeout(settleMs);
      const name = route.replace(/\W+/g, ' ').trim().replaceAll(' ', '-').slice(0, 60) || 'start';
      const path = `test-results/shots/${name}-${theme}.png`;
      await phone.glass.screenshot({ path });
      // A page that the profile has switched off, for example, leads to the first one.
      const shown = await phone.getCalendarFrame().evaluate(() => location.hash.slice(1) || '/');
      console.log(shown === route ? path : `${path} shows ${shown}`);
    });
  }
}
