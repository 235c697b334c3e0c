/*
 * Loads mail letters into the page made for them and checks that they fit the screen, tell their
 * height and report to the native side. Samples are opened by id; markup of a test's own is served
 * with a sample's scripts under an address of the same kind. What the page reports is gathered in
 * window.nativeCalls, which the helpers and tests read back. The last tests turn to AMP letters,
 * the confirmation widget and the mail tab in the phone.
 */
import type { Page } from '@playwright/test';
import { renderLetterPage } from '../../host/mail-views/letters/letter-page';
import { desk, Phone } from '../screens/phone';
import { expect, test } from '../support/calendar-test';
import { findUnreadable } from './letters/find-unreadable';
import { newsletters } from './letters/newsletters';
import { papers } from './letters/papers';
import { threads } from './letters/threads';
import { getCalls } from './native-calls';

// The widths expected below follow from this one: of 360 pixels a letter gets 328, with 32 left
// for its sides.
test.use({ viewport: { width: 360, height: 640 } });

async function openLetter(page: Page, id: string): Promise<void> {
  await page.goto(`/host/mail/letters/${id}`);
  // The page reports this call itself, so callers go on only when the letter is loaded.
  await expect.poll(() => getCalls(page, 'contentLoaded')).toHaveLength(1);
}

/** A letter of the test's own, in the page of a sample. */
async function openMarkup(page: Page, letter: string): Promise<void> {
  // Cuts the sample from its first script up to its body, so the test's letter runs with the same
  // scripts as a real one. The scripts must therefore stand before the body.
  const sample = await (await page.request.get('/host/mail/letters/table')).text();
  const scripts = sample.slice(sample.indexOf('<script'), sample.indexOf('<body'));
  await page.route('**/letters/own', (route) =>
    route.fulfill({ contentType: 'text/html', body: renderLetterPage(letter, scripts) }),
  );
  await openLetter(page, 'own');
}

async function expectFitted(page: Page): Promise<void> {
  // The function is sent to the page as text and run there, so it can use nothing from outside its
  // own body.
  await expect.poll(() => page.evaluate(findUnreadable)).toEqual([]);
  const isHeightTold = () => {
    // Only the last height counts, as the page may report earlier ones before the letter has
    // settled. With no report yet this is undefined, and the poll goes on.
    const height = window.nativeCalls.filter(({ name }) => name === 'messageHeightComputed').pop()?.args[0];
    // Heights are told in device pixels: 500 CSS pixels at a ratio of 2 must be told as 1000.
    return height === document.documentElement.offsetHeight * devicePixelRatio;
  };
  await expect.poll(() => page.evaluate(isHeightTold)).toBe(true);
}

for (const width of [320, 360, 430]) {
  test(`the usual kinds of letters can be read with ease on ${width} pixels`, async ({ page }) => {
    // Whatever lies below the screen could not be told from what is covered.
    await page.setViewportSize({ width, height: 4000 });
    await openLetter(page, 'table');
    // With a test listening, what the page writes there takes longer than all the rest.
    await page.evaluate('console.log = () => {}');
    // Gathers the failures of all letters, so that one run names each that cannot be read, with
    // its words.
    const unreadable: Record<string, string[]> = {};
    for (const [name, letter] of Object.entries({ ...newsletters, ...papers, ...threads })) {
      await page.evaluate(async (markup) => {
        const wrapper = document.querySelector('#mail-scale-wrapper')!;
        // A letter that was zoomed once stays so.
        wrapper.removeAttribute('style');
        wrapper.innerHTML = markup;
        // The size of a picture is known once it is decoded, so layout() has to come after. A
        // picture that cannot be decoded rejects and ends the test.
        await Promise.all([...document.images].map((image) => image.decode()));
        layout();
      }, letter);
      const words = await page.evaluate(findUnreadable);
      if (words.length > 0) unreadable[name] = words;
    }
    expect(unreadable).toEqual({});
  });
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
  // The corner is the button's upper left one. A tap 25 pixels above it does nothing, one 15 above
  // opens the quotes, so the edge of the reach lies in between.
  const { x, y } = (await page.locator('#mail-quote-collapse-button').boundingBox())!;
  await page.mouse.click(x + 30, y - 25);
  expect(await getCalls(page, 'onQuotesStateChanged')).toEqual([]);
  await page.mouse.click(x + 30, y - 15);
  await expect(page.getByRole('table')).toBeVisible();
  await expectFitted(page);
  // Configuring a second time must neither add another button nor make the switch report twice.
  await page.evaluate('configureQuoteCollapsing(); switchQuoteCollapsing()');
  await expect(page.getByRole('table')).toBeHidden();
  await expect(page.locator('#mail-quote-collapse-button')).toHaveCount(1);
  // One report for opening and one for closing; the tap that missed has added none.
  expect(await getCalls(page, 'onQuotesStateChanged')).toEqual([true, false]);
});

test('a quoted letter opens as it was written, also with a button of its own', async ({ page }) => {
  // The quote brings an element with the id that the page uses for its own button. The tap
  // therefore goes by role, and the text must still open.
  const quoted = '<div id="mail-quote-collapse-button"></div>Цитата';
  await openMarkup(page, `<div style="display: flex"><div class="mail-quote-collapse">${quoted}</div></div>`);
  await page.getByRole('presentation').first().click();
  await expect(page.getByText('Цитата')).toHaveCSS('display', 'block');
});

test('a letter is zoomed out for a formula, and further for a wider one in its quotes', async ({ page }) => {
  // The padding sets the least width of a formula, and thereby the zoom: 328 / 500 is 0.656, less
  // a little for the word, and 328 / 1000 is 0.328.
  const draw = (width: number) => `<math><mtext style="padding-left: ${width}px">Объём</mtext></math>`;
  await openMarkup(page, `Текст ${draw(500)}<div class="mail-quote-collapse">${draw(1000)}</div>`);
  const readZoom = () => page.locator('#mail-scale-wrapper').evaluate(({ style }) => Number(style.zoom));
  // An unset zoom reads as 0, so the poll also waits for the first fitting.
  await expect.poll(readZoom).toBeGreaterThan(0.5);
  await page.evaluate('switchQuoteCollapsing()');
  // Read without a poll: the switch must have fitted the letter by the time it returns.
  expect(await readZoom()).toBeLessThan(0.35);
  await expectFitted(page);
});

test('the links on a picture shrink with it', async ({ page }) => {
  // Two links side by side, from 0 to 300 and from 300 to 600 on a picture 600 wide.
  const area = (left: number) => `<area coords="${left},0,${left + 300},280" href="#${left}" alt="${left}">`;
  await openMarkup(
    page,
    `<img src="/cgi-bin/letterpart?name=hills" width="600" usemap="#parts"><map name="parts">${area(0)}${area(300)}</map>`,
  );
  await page.evaluate('layout()');
  const { x, y, width } = (await page.getByRole('img').boundingBox())!;
  // On a picture shrunk to 328 this is x = 246. The border between the links must have moved from
  // 300 to 164 for the tap to hit the second; with the old coordinates it would hit the first.
  await page.mouse.click(x + width * 0.75, y + 20);
  await expect(page).toHaveURL(/#300$/);
});

test('a bar of a chart keeps its share of a width that gives way', async ({ page }) => {
  await openMarkup(page, '<div style="width: 900px"><div id="bar" style="width: 50%">Половина</div></div>');
  // Half of the 328 pixels that the outer block is cut down to, not half of the 900 it asked for.
  await expect(page.locator('#bar')).toHaveCSS('width', '164px');
});

test('a list in a centred letter keeps its marks beside the text', async ({ page }) => {
  await openMarkup(page, '<div style="width: 600px; margin: 0 auto"><ul><li>Пункт</li></ul></div>');
  await expectFitted(page);
  await expect(page.getByRole('listitem')).toHaveCSS('list-style-position', 'outside');
});

test('a letter of endless length is fitted where it begins, and left as it came further on', async ({
  page,
}) => {
  const written = 'width: 700px; padding: 9px;';
  await openMarkup(page, `<div style="${written}">Текст</div>`.repeat(6000));
  await expect(page.getByText('Текст').first()).toHaveCSS('width', '328px');
  // The untouched attribute shows that the fitting stops somewhere before the last of the 6000
  // blocks.
  await expect(page.getByText('Текст').last()).toHaveAttribute('style', written);
});

// Letters whose size could depend on the view they are in. A block of 50vh, for one, is 320 pixels
// high in a view of 640 and would grow with a view made higher to hold it.
for (const [aim, letter] of Object.entries({
  'lays out the whole page': `<style>html, body { width: 100% !important; height: 100% !important }
    body { visibility: hidden; writing-mode: vertical-rl }</style>
    <p>${'Текст письма. '.repeat(200)}</p>`,
  'styles every block': `<style>div { width: 600px; padding: 20px; border: 1px solid }</style>
    <div>${'Текст письма. '.repeat(20)}</div>`,
  'asks for the height of the view': `<style>@media screen { .whole { min-height: 100vh; padding: 10px } }</style>
    <div class="whole">Текст</div><div style="height: 50vh">Ещё</div>`,
  'places its text by coordinates': `Текст<div style="position: absolute; top: 90px; width: 600px">
    ${'Текст письма. '.repeat(20)}</div>`,
})) {
  test(`a letter that ${aim} is no larger than the view that has got its height`, async ({ page }) => {
    await openMarkup(page, letter);
    await expect(page.getByText('Текст').last()).toBeVisible();
    await expectFitted(page);
    const height = await page.evaluate(() => document.documentElement.offsetHeight);
    // Does what an app would do with the told height. If the letter grew in answer, it would no
    // longer fit the view.
    await page.setViewportSize({ width: 360, height });
    await expect.poll(() => page.evaluate(() => innerHeight)).toBe(height);
    const getSize = () => {
      const { scrollWidth, scrollHeight } = document.documentElement;
      return [scrollWidth, scrollHeight];
    };
    // Equal to the view in both directions, so there is nothing left to scroll.
    expect(await page.evaluate(getSize)).toEqual([360, height]);
  });
}

test('a letter fits again when the screen is turned', async ({ page }) => {
  await page.setViewportSize({ width: 740, height: 360 });
  await openLetter(page, 'thread');
  // Nothing is loaded again, so the page itself has to notice the new width and undo what it did
  // for the old one.
  await page.setViewportSize({ width: 360, height: 740 });
  await expect(page.locator('#mail-padding-wrapper')).toHaveCSS('width', '328px');
  await expectFitted(page);
});

test('a table is scaled as a whole, and set free when it fits again', async ({ page }) => {
  const inner = '<table id="inner" style="width: 600px"><tr><td>Текст</td></tr></table>';
  await openMarkup(
    page,
    `<table id="outer" style="width: 656px; height: 101px"><tr><td>${inner}</td></tr></table>`,
  );
  const wrapper = page.locator('.korvalo-span-scaling-wrapper');
  // 656 pixels on 328 is a scale of one half, and the height of 101 becomes 50 with the fraction
  // dropped.
  expect(await wrapper.boundingBox()).toMatchObject({ width: 328, height: 50 });
  // The inner table is too wide as well, but is scaled along with the outer one; scaling it too
  // would shrink it twice.
  await expect(page.locator('.zoom-out')).toHaveId('outer');
  // Elements with an id can be reached as globals of the page. Both tables have to shrink, as the
  // inner one would otherwise keep the outer one wide.
  await page.evaluate('outer.style.width = inner.style.width = "100px"; layout()');
  await expect(page.locator('.zoom-out')).toHaveCount(0);
  await expect(wrapper).toHaveCSS('display', 'inline');
});

test('a table that fits beside a scaled one stays as it is', async ({ page }) => {
  // The parent is as wide as its widest table, so the second, at 100%, is too wide only as long as
  // the first is. Scaling the first must be enough for all three.
  const tables = ['width="900"', 'width="100%"', 'width="200" align="center"'].map(
    (attributes) => `<table ${attributes}><tr><td>Текст</td></tr></table>`,
  );
  await openMarkup(page, `<div style="display: inline-block">${tables.join('')}</div>`);
  await expect(page.locator('.zoom-out')).toHaveCount(1);
  await expectFitted(page);
});

test('a scaled table that grows later is not cut off', async ({ page }) => {
  await openMarkup(page, '<table width="656"><tr><td>Текст</td></tr></table>');
  // layout() is not called here: the page has to notice by itself that the scaled table now needs
  // more height.
  await page.getByRole('cell').evaluate((cell) => cell.append(document.createElement('hr'), 'Ещё'));
  await expectFitted(page);
});

test('pictures load one by one, also past one that fails', async ({ page, host }) => {
  // Lets the first request pass and fails the next one, which is the second picture because they
  // load in turn.
  await host.fail({ request: '/cgi-bin/letterpart', kind: 'status', value: 404, after: 1, times: 1 });
  await openLetter(page, 'newsletter');
  const widths = await page.evaluate(() => [...document.images].map(({ naturalWidth }) => naturalWidth));
  // A failed picture has a natural width of 0. There is no poll, so the third must be there by the
  // time the content is reported as loaded.
  expect(widths).toEqual([600, 0, 600]);
});

test('a lazy picture in hidden quotes does not hold up the others', async ({ page }) => {
  // A lazy picture that is hidden does not start to load, so a queue that waited for its end would
  // never reach the next one.
  const draw = (name: string) => `<img loading="lazy" data-src="/cgi-bin/letterpart?name=${name}">`;
  await openMarkup(page, `<div class="mail-quote-collapse">${draw('lake')}</div>${draw('hills')}`);
  await expect(page.locator('img').last()).toHaveJSProperty('naturalWidth', 600);
});

test('a formula in a letter does not break the page', async ({ page }) => {
  // As in web views before Chromium 109.
  await page.addInitScript(() => Reflect.deleteProperty(MathMLElement.prototype, 'style'));
  // Without that property, `style` of a formula is undefined, and a script that counts on it would
  // throw before the rest is fitted.
  await openMarkup(page, '<math><textarea style="width: 900px">x</textarea></math><div>Текст</div>');
  await expectFitted(page);
});

test('names in a letter do not break the page', async ({ page }) => {
  const draw = (tag: string, names: readonly string[]) =>
    names.map((name) => `<${tag} name="${name}">`).join('');
  // The name of a picture becomes a property of `document` and goes before the built-in one:
  // document.body would give this image.
  const pictures = draw('img', ['body', 'querySelectorAll', 'createElement', 'layout']);
  // A form does the same with the names of its fields, so form.closest would be an input and not a
  // function. The wide table beside it gives the page something to fit.
  const fields = draw('input', ['closest', 'matches', 'computedStyleMap', 'getBoundingClientRect']);
  await openMarkup(
    page,
    `${pictures}<form>Город: ${fields}</form><table width="900"><tr><td>Текст</td></tr></table>`,
  );
  await expectFitted(page);
});

test('a form is sent only when the app allows it', async ({ page, host }) => {
  // Refuses once, so the same letter is stopped at the first try and sent at the second.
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
  // Takes the second argument of each call, where the log's text stands; calls without one add
  // nothing.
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
  // The new load starts with an empty list, so the report of the letter above is not counted here.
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
    // Puts each call into the shape of the outcomes above, its name followed by its arguments.
    const getAll = () => page.evaluate(() => window.nativeCalls.map(({ name, args }) => [name, ...args]));
    // Compares the whole list, so a second outcome, or a resize told twice, would fail as well.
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
    // The height arrives after the letter is shown, hence the poll; a frame that kept the full
    // height of the screen would stay above this limit.
    await expect.poll(async () => (await frame.boundingBox())?.height).toBeLessThan(500);
    await phone.pressBack();
    await expect(frame).toHaveCount(0);
  });
});
