import type { Page } from '@playwright/test';
import { renderLetterPage } from '../../host/mail-views/letters/letter-page';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { getCalls } from './native-calls';

test.use({ viewport: { width: 360, height: 640 } });

async function openLetter(page: Page, id: string): Promise<void> {
  await page.goto(`/host/mail/letters/${id}`);
  await expect.poll(() => getCalls(page, 'contentLoaded')).toHaveLength(1);
}

/** A letter of the test's own, in the page of a sample. */
async function openMarkup(page: Page, letter: string): Promise<void> {
  const sample = await (await page.request.get('/host/mail/letters/table')).text();
  const scripts = sample.slice(sample.indexOf('<script'), sample.indexOf('<body'));
  await page.route('**/letters/own', (route) =>
    route.fulfill({ contentType: 'text/html', body: renderLetterPage(letter, scripts) }),
  );
  await openLetter(page, 'own');
}

async function expectFitted(page: Page): Promise<void> {
  const measure = () => {
    const all = [...Document.prototype.querySelectorAll.call(document, '#mail-scale-wrapper *')];
    const height = window.nativeCalls.filter(({ name }) => name === 'messageHeightComputed').pop()?.args[0];
    return {
      cutOff: all.filter((element) => Element.prototype.getBoundingClientRect.call(element).right > 344.5)
        .length,
      isHeightTold: height === document.documentElement.offsetHeight * devicePixelRatio,
    };
  };
  await expect.poll(() => page.evaluate(measure)).toEqual({ cutOff: 0, isHeightTold: true });
}

for (const id of ['table', 'newsletter', 'form']) {
  test(`the letter "${id}" fits the screen and tells its height`, async ({ page }) => {
    await openLetter(page, id);
    await expectFitted(page);
    await expect(page.locator('#mail-padding-wrapper')).toHaveCSS('width', '328px');
  });
}

test('quotes open by a tap near their button, fit, and close again', async ({ page }) => {
  await openLetter(page, 'thread');
  await expect(page.getByRole('table')).toBeHidden();
  const { x, y } = (await page.locator('#mail-quote-collapse-button').boundingBox())!;
  await page.mouse.click(x + 30, y - 25);
  expect(await getCalls(page, 'onQuotesStateChanged')).toEqual([]);
  await page.mouse.click(x + 30, y - 15);
  await expect(page.getByRole('table')).toBeVisible();
  await expectFitted(page);
  await page.evaluate('configureQuoteCollapsing(); switchQuoteCollapsing()');
  await expect(page.getByRole('table')).toBeHidden();
  await expect(page.locator('#mail-quote-collapse-button')).toHaveCount(1);
  expect(await getCalls(page, 'onQuotesStateChanged')).toEqual([true, false]);
});

test('a zoomed letter is zoomed further for wider quotes', async ({ page }) => {
  const wide = (width: number) => `<p style="width: ${width}px">Текст</p>`;
  await openMarkup(page, `${wide(656)}<div class="mail-quote-collapse">${wide(1312)}</div>`);
  await expect(page.locator('#mail-scale-wrapper')).toHaveCSS('zoom', '0.5');
  await page.evaluate('switchQuoteCollapsing()');
  await expect(page.locator('#mail-scale-wrapper')).toHaveCSS('zoom', '0.25');
  await expectFitted(page);
});

test('a table is scaled as a whole, and set free when it fits again', async ({ page }) => {
  const inner = '<table id="inner" style="width: 600px"><tr><td>Текст</td></tr></table>';
  await openMarkup(
    page,
    `<table id="outer" style="width: 656px; height: 101px"><tr><td>${inner}</td></tr></table>`,
  );
  const wrapper = page.locator('.korvalo-span-scaling-wrapper');
  expect(await wrapper.boundingBox()).toMatchObject({ width: 328, height: 50 });
  await expect(page.locator('.zoom-out')).toHaveId('outer');
  await page.evaluate('outer.style.width = inner.style.width = "100px"; layout()');
  await expect(page.locator('.zoom-out')).toHaveCount(0);
  await expect(wrapper).toHaveCSS('display', 'inline');
});

test('pictures load one by one, also past one that fails', async ({ page, host }) => {
  await host.fail({ request: '/cgi-bin/letterpart', kind: 'status', value: 404, after: 1, times: 1 });
  await openLetter(page, 'newsletter');
  const widths = await page.evaluate(() => [...document.images].map(({ naturalWidth }) => naturalWidth));
  expect(widths).toEqual([600, 0, 600]);
});

test('names in a letter do not break the page', async ({ page }) => {
  const pictures = ['body', 'querySelectorAll', 'createElement', 'layout'].map(
    (name) => `<img name="${name}">`,
  );
  const form = '<form><input name="getBoundingClientRect"></form>';
  await openMarkup(page, `${pictures.join('')}${form}<table width="900"><tr><td>Текст</td></tr></table>`);
  await expectFitted(page);
});

test('a form is sent only when the app allows it', async ({ page, host }) => {
  await host.fail({ kind: 'forms-refused', times: 1 });
  await openLetter(page, 'form');
  await page.getByRole('button', { name: 'Отправить' }).click();
  expect(await getCalls(page, 'onFormSubmitPrevented')).toHaveLength(1);
  await openLetter(page, 'form');
  await page.getByRole('button', { name: 'Отправить' }).click();
  await expect(page.getByRole('heading', { name: 'Спасибо за ответ' })).toBeVisible();
});

test('an AMP letter is shown and leads to its links, but to no script', async ({ page, host }) => {
  await host.change({ theme: 'dark' });
  await page.goto('/host/mail/amp');
  await expect.poll(() => getCalls(page, 'onContentLoaded')).toHaveLength(1);
  const getLog = () => page.evaluate(() => window.nativeCalls.flatMap(({ args }) => args[1] ?? []));
  expect(await getLog()).toContain('Setting theme OK! Is theme dark: true. Loading letter....');

  const link = page.frameLocator('iframe').getByRole('link');
  await link.evaluate((element) => element.setAttribute('href', 'javascript:void(document.title = "run")'));
  await link.click();
  expect((await getLog()).pop()).toContain('Refused to open');
  expect(await page.title()).toBe('');
  await link.evaluate((element) => element.setAttribute('href', '/host/help/order'));
  await link.click();
  await expect(page).toHaveURL(/help\/order/);

  await host.fail({ kind: 'amp-error' });
  await page.goto('/host/mail/amp');
  expect(await getLog()).toContain('Error! {"code":"INVALID_AMP"}');
  expect(await getCalls(page, 'onContentLoaded')).toEqual([]);
});

for (const [button, outcome] of [
  ['Подтвердить', ['onWendrelSuccess']],
  ['Отменить', ['onWendrelCanceled']],
  ['Закрыть', ['onWendrelClosed']],
  ['Сбой сервиса', ['onWendrelError', '{"code":503}']],
] as const) {
  test(`the widget's "${button}" reaches the native side as ${outcome[0]} alone`, async ({ page }) => {
    await page.goto('/host/mail/confirmation');
    await expect(page.locator('#container')).toHaveCSS('width', '288px');
    await page.getByRole('button', { name: button }).click();
    const getAll = () => page.evaluate(() => window.nativeCalls.map(({ name, args }) => [name, ...args]));
    await expect.poll(getAll).toEqual([['onResize'], outcome]);
  });
}

test.describe('in the phone', () => {
  test.use(desk);

  test('the mail tab opens a letter in a frame of its height, and Back closes it', async ({ page }) => {
    const phone = new Phone(page);
    await phone.open();
    await page.getByRole('button', { name: 'Почта' }).click();
    await page.getByRole('button', { name: /Бюджет/ }).click();
    const frame = page.locator('iframe[name="mail"]');
    await expect(frame.contentFrame().getByRole('table')).toBeVisible();
    await expect.poll(async () => (await frame.boundingBox())?.height).toBeLessThan(400);
    await phone.pressBack();
    await expect(frame).toHaveCount(0);
  });
});
