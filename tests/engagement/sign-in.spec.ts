/*
 * Signs in to the gallery's sample page through a provider on another origin: by popup, by the
 * provider's own button and by a frame over the page. The outcome is read from the status text,
 * and the page's log is searched for tokens that must not be there. The last group sends the page
 * a handmade answer with one thing wrong at a time, to see which answers it accepts. Each test
 * starts from a freshly opened gallery page.
 */
import type { Frame, Page } from '@playwright/test';
import { openGallery } from '../kit/gallery';
import { expect, test } from '../support/calendar-test';

const FRAMES = 'iframe[title="Вход в аккаунт"]';

const press = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click();
const getOutcome = (page: Page) => page.locator('#sign-in').getByRole('status');

/**
 * The way of opening can be replaced, because the provider's button sits in a frame where press
 * does not look. The wait for the new page starts before the click, which may open it at once.
 */
async function openPopup(page: Page, open = () => press(page, 'В окне')): Promise<Page> {
  const opened = page.context().waitForEvent('page');
  await open();
  const popup = await opened;
  await expect(popup.getByRole('heading', { name: 'Вход в Korvalo' })).toBeVisible();
  return popup;
}

async function readLog(page: Page): Promise<string> {
  await press(page, 'Показать журнал');
  return page.getByRole('log').innerText();
}

test.beforeEach(({ page }) => openGallery(page, 'sign-in'));

test('by popup, then without a question; no token is logged', async ({ page, host }) => {
  await press(page, 'Запросить токен');
  await expect(getOutcome(page)).toHaveText('Токен не выдан');

  const popup = await openPopup(page);
  // The two origins must differ, or the exchange of messages between them would prove nothing.
  expect(new URL(popup.url()).origin).not.toBe(new URL(page.url()).origin);
  await press(popup, 'Продолжить');
  await expect(getOutcome(page)).toHaveText(`Вы вошли как ${host.email}`);

  await press(page, 'Запросить токен');
  await expect(getOutcome(page)).toHaveText('Токен получен');
  // The frame that fetched the token without a question has to be removed afterwards.
  await expect(page.locator('iframe[name^="oauth-"]')).toHaveCount(0);

  const log = await readLog(page);
  expect(log).toContain('"status":"connected"');
  // A token is the session, a dot and 24 hexadecimal digits. Matching the form also finds tokens
  // whose exact value the test never saw.
  const token = new RegExp(`${host.session}\\.[\\da-f]{24}`);
  for (const kept of [log, await host.read('statistic'), await host.read('request')]) {
    expect(JSON.stringify(kept)).not.toMatch(token);
  }
});

test("by the provider's button, which then signs out", async ({ page, host }) => {
  const button = page.frameLocator(FRAMES).getByRole('button');
  await press(await openPopup(page, () => button.click()), 'Продолжить');
  await expect(getOutcome(page)).toHaveText(`Вы вошли как ${host.email}`);
  await expect(button).toHaveText('Выйти из Korvalo');
  await button.click();
  await expect(getOutcome(page)).toHaveText('Вход не выполнен');
  await expect(button).toHaveText('Войти через Korvalo');
});

for (const way of ['Поверх страницы', 'В одно касание']) {
  test(`in a frame ("${way}"): cancelled, then carried through`, async ({ page, host }) => {
    // A direct child of a div in the body is the frame laid over the page; the provider's button
    // uses a frame of the same title elsewhere.
    const frame = page.locator(`body > div > ${FRAMES}`);
    await press(page, way);
    await frame.contentFrame().getByRole('button', { name: 'Отмена' }).click();
    await expect(frame).toHaveCount(0);

    await press(page, way);
    await frame.contentFrame().getByRole('button', { name: 'Продолжить' }).click();
    await expect(getOutcome(page)).toHaveText(`Вы вошли как ${host.email}`);
    await expect(frame).toHaveCount(0);
  });
}

// The case 'nothing' is the control: it shows that the handmade answer is complete, so the other
// cases fail by their one fault.
for (const fault of ['nothing', 'origin', 'window', 'state', 'id']) {
  test(`an answer made by hand counts only if nothing is wrong with it: ${fault}`, async ({ page }) => {
    await expect(page.frameLocator(FRAMES).getByRole('button')).toBeEnabled();
    const popup = await openPopup(page);
    const state = new URL(popup.url()).searchParams.get('state') ?? '';
    // Asks from within the popup, where the relative address leads to the provider, and gets a
    // real token.
    const token = await popup.evaluate(
      async () => (await (await fetch('/session', { method: 'POST' })).json()).token,
    );
    const answer = JSON.stringify({
      cid: fault === 'id' ? 999 : JSON.parse(state).cid,
      type: 'auth',
      detail: { status: 'connected', access_token: token, state: fault === 'state' ? `${state} ` : state },
    });

    if (fault === 'origin') {
      // Moves the popup to the page's own origin: the window stays the expected one and just the
      // origin is wrong.
      const elsewhere = `${new URL(page.url()).origin}/host/help/calendar`;
      await popup.evaluate((url) => location.assign(url), elsewhere);
      await popup.waitForURL(elsewhere);
    }
    const sender: Page | Frame | undefined = fault === 'window' ? page.mainFrame().childFrames()[0] : popup;
    // Marks the arrival of the message, so that an answer without effect is not confused with one
    // that has not come yet.
    await page.evaluate(() =>
      addEventListener('message', () => document.body.setAttribute('data-heard', '')),
    );
    // A popup has an opener, while a frame has none and reaches the page through its parent.
    await sender?.evaluate((text) => (opener ?? parent).postMessage(text, '*'), answer);
    await expect(page.locator('body')).toHaveAttribute('data-heard');

    // The login ends with the window, and asks for the profile with whatever token it has.
    const profile = page.waitForRequest(/\/userinfo/);
    await popup.close();
    expect((await profile).url().includes(token)).toBe(fault === 'nothing');
    expect(await readLog(page)).not.toContain(token);
  });
}
