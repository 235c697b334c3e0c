/*
 * Takes four pictures of the calendar in the phone, two light and two dark, and sets them side by
 * side in one JPEG. They are kept as base64 text, because the same page is afterwards emptied and
 * used to lay them out.
 */
import { AgendaScreen } from '../screens/agenda-screen';
import { EventFormScreen } from '../screens/event-form-screen';
import { desk, Phone } from '../screens/phone';
import { TEST_NOW, test } from '../support/calendar-test';

/** Not a test: `npm run shots -- --readme` runs this. */
const file = 'docs/calendar.jpg';
const settleMs = 2500;

test.use({ ...desk, deviceScaleFactor: 1.25 });

test("the README's picture", async ({ page, host }) => {
  test.slow();
  const phone = new Phone(page);
  const pictures: string[] = [];
  const take = async (theme: 'light' | 'dark', route?: string, then?: () => Promise<void>) => {
    await host.change({ theme, profile: 'full' });
    await phone.open(route);
    await then?.();
    // With the desk's background gone and omitBackground set, what surrounds the phone's outline
    // stays transparent and takes the colour of the final sheet.
    await page.addStyleTag({ content: '.desk { background: none !important } .phone { box-shadow: none }' });
    // Takes the pointer away, so that no hover effect gets into the picture.
    await page.mouse.move(0, 0);
    await page.waitForTimeout(settleMs);
    pictures.push((await page.locator('.phone').screenshot({ omitBackground: true })).toString('base64'));
  };

  const scrollTo = (hour: string) => async () => {
    // After the view has found its own place.
    await page.waitForTimeout(settleMs);
    await phone.calendar
      .getByText(hour, { exact: true })
      .first()
      .evaluate((label) => label.scrollIntoView({ block: 'center' }));
  };

  await take('light');
  await take('light', '/week/2027/3/17', scrollTo('15:00'));
  await take('dark', '/day/2027/3/17', scrollTo('12:00'));
  await take('dark', `/agenda/${TEST_NOW}`, async () => {
    await new AgendaScreen(phone.calendar).open('Обсуждение макетов');
    await new EventFormScreen(phone.calendar).form.waitFor();
  });

  // Wide enough for one row: four pictures of 392, three gaps of 36 and twice 44 of padding make
  // 1764.
  await page.setViewportSize({ width: 1800, height: 940 });
  await page.goto('about:blank');
  await page.setContent(`
    <main style="display: inline-flex; gap: 36px; padding: 44px; background: #e7eaf0">
      ${pictures.map((picture) => `<img width="392" src="data:image/png;base64,${picture}">`).join('')}
    </main>`);
  await page.getByRole('main').screenshot({ path: file, quality: 85 });
  console.log(file);
});
