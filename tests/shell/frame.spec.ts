/*
 * Checks what surrounds the pages: the background, the toasts, the card that offers a time zone,
 * the bar of a lost network and the height of the app. Flags and theme are given to the host
 * before the page opens; what changes later comes as a message from the host, a fault, or a stored
 * value followed by a reload. Effects are read from the page's styles, texts and boxes and from
 * the host's own records.
 */
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';

const lunch = 'Обед с Олегом';
/**
 * Written as getComputedStyle gives them, because they are compared as text.
 */
const [white, dark] = ['rgb(255, 255, 255)', 'rgb(25, 25, 26)'];

test('a dark page is of one colour from its first paint, and turns light without a reload', async ({
  page,
  host,
}) => {
  await host.change({ theme: 'dark' });
  // Runs in each new document before the app's own scripts, so the first paint is sampled too. A
  // Set keeps each colour once and in the order in which it was first seen.
  await page.addInitScript(() => {
    const colours = new Set<string>();
    Object.assign(window, { colours });
    const sample = () => {
      for (const element of document.querySelectorAll('body, #MAIN_TOUCH_CONTAINER_ID')) {
        colours.add(getComputedStyle(element).backgroundColor);
      }
      requestAnimationFrame(sample);
    };
    sample();
  });
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
  const getColours = () => page.evaluate(() => [...Reflect.get(window, 'colours')]);
  expect(await getColours()).toEqual([dark]);

  await host.deliver('SetTheme', 'light');
  // A reload would start a new Set and leave only white; a colour in between would be a third
  // entry.
  await expect.poll(getColours).toEqual([dark, white]);
  await expect(page.locator('body')).toHaveCSS('background-color', white);
  await host.deliver('SetBgColor', '#010203');
  await expect(page.locator('#MAIN_TOUCH_CONTAINER_ID')).toHaveCSS('background-color', 'rgb(1, 2, 3)');
});

test('tells of a shared calendar and of a new sign-in, each once', async ({ page, host }) => {
  // With so long a delay a toast goes only when it is closed, so the counts below hold still.
  await host.change({
    features: { 'last-session-notify-enabled': true, 'notify-stack-auto-hide-delay': 60_000 },
  });
  await page.goto('/?shared-status=already#/');
  const toasts = page.locator('#notify-stack-container [data-test-id="message-text"]');
  await expect(toasts).toHaveText([
    'Этот календарь у вас уже есть',
    /^Успешный вход для .+Предыдущий вход: 16 мар/,
  ]);
  // Two at a time: the third comes only when one has gone.
  await page.keyboard.press('Control+Alt+KeyL');
  await expect(toasts).toHaveCount(2);
  await page.getByRole('alert').getByRole('button').click();
  await expect(toasts).toHaveText([/^Успешный вход/, 'Логи сохранены']);
  expect(page.url()).not.toContain('shared-status');

  await host.store({ [`last-session-time_${host.email}`]: '9999999999' });
  const asked = page.waitForResponse(/protocols\/previous/);
  await page.reload();
  await asked;
  // The toast about the logs is asked for once the answer is in; alone in the list, it shows that
  // nothing was told again.
  await page.keyboard.press('Control+Alt+KeyL');
  await expect(toasts).toHaveText(['Логи сохранены']);
});

test.describe('on a device in another zone', () => {
  test.use({ timezoneId: 'Asia/Yekaterinburg' });

  test('a dark card offers its zone; "back" declines for good, and agreeing moves the calendar', async ({
    page,
    host,
  }) => {
    await host.change({
      theme: 'dark',
      features: { 'use-user-timezone-modal-sugest': true },
    });
    await page.goto('/');
    const card = page.getByRole('dialog', { name: 'Обновить часовой пояс?' });
    await expect(card).toContainText('(UTC+05:00) Екатеринбург');
    await expect(card).toHaveCSS('color-scheme', 'dark');
    await expectAccessible(page);

    await host.deliver('BackPressed');
    await expect(card).toBeHidden();
    const answers = (await host.getMessages('out')).filter(({ name }) => name === 'onBackPressed');
    expect(answers.map(({ args }) => args)).toEqual([[false]]);
    const key = `${host.email}:timezone-model-offset-in-min`;
    // Minutes from UTC: five hours give 300. The 240 stored below stands for four hours, which
    // does not fit the device, so the card comes back.
    await expect.poll(async () => (await host.getStore())[key]).toBe('300');

    await host.store({ [key]: '240' });
    await page.reload();
    await card.getByRole('button', { name: 'Обновить' }).click();
    await expect(page.getByText('Часовой пояс установлен')).toBeVisible();
    await expect(card).toBeHidden();
    const { user } = await host.runElsewhere<{ user: { timezone: { name: string } } }>(
      '{ user { timezone { name } } }',
    );
    expect(user.timezone.name).toBe('Asia/Yekaterinburg');
  });
});

test('the bar of a lost network takes its room from the page, and gives it back', async ({ page, host }) => {
  await host.change({
    features: {
      'offline-idtor': true,
      'xhr-network-status-check-interval': 500,
      'xhr-network-status-debounce-delay': 100,
    },
  });
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
  // Waits until the content of the bar's root is in place, before the network is broken.
  await page.locator('#offline-identifier-root > *').waitFor({ state: 'attached' });
  const getPlace = async () => {
    const box = await page.getByRole('main').boundingBox();
    return box && [box.y, box.y + box.height];
  };
  const bottom = page.viewportSize()?.height;
  await expect.poll(getPlace).toEqual([0, bottom]);

  await host.fail({ request: 'services', kind: 'drop' });
  await expect(page.getByText('Офлайн режим')).toBeInViewport();
  // The top of main moves down by 32 pixels and its bottom stays, so the page shrinks and is not
  // pushed out of the window.
  await expect.poll(getPlace).toEqual([32, bottom]);
  await host.repair();
  await expect(page.getByText('Интернет-соединение восстановлено')).toBeInViewport();
  await expect.poll(getPlace).toEqual([0, bottom]);
});

test('the app follows the visible height, as it must when the keyboard comes up', async ({ page }) => {
  await page.goto('/');
  await expect(page.getByText(lunch)).toBeVisible();
  await page.evaluate(() => {
    // The height is read-only, so an own property is laid over it. This fires no event, hence the
    // resize that follows.
    Object.defineProperty(visualViewport, 'height', { value: 400 });
    visualViewport?.dispatchEvent(new Event('resize'));
  });
  await expect(page.getByRole('main')).toHaveCSS('height', '400px');
});
