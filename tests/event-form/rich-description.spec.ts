/*
 * Playwright tests type, paste, save and reopen formatted event descriptions, and check the exact
 * HTML in the editor and on the host. They begin either with the blank create form or with an
 * event that is put on the host behind the page's back and then opened; the toolbar test uses the
 * gallery instead. Comparing whole markup rather than text makes a change in the editor's spelling
 * of a tag show up here. Saves finish in the background, so the host is polled until it holds the
 * expected result.
 */
import type { Locator, Page } from '@playwright/test';
import { countRequests, createElsewhere, findEvent, openEvent } from '../event-pages/server-events';
import { openGallery } from '../kit/gallery';
import { EventPageScreen } from '../screens/event-page-screen';
import { expect, test } from '../support/calendar-test';
import type { TestHost } from '../support/native-host';
import { openNewEvent } from './open-new-event';

/**
 * Leaves a property on the window if it ever runs; the injection tests look for that property at
 * the end.
 */
const RUN = 'window.wasAttacked=true';
/**
 * Would stretch an element over the whole viewport and catch the clicks meant for the form.
 */
const COVER = 'position:fixed;inset:0;z-index:99999';
/**
 * The entries try script elements, event handlers, script addresses, covering styles and a
 * redirect. Words such as "один" must survive as text even where the link around them does not,
 * because the test clicks them.
 */
const INJECTIONS = [
  `<script>${RUN}</script>`,
  `<img src=x onerror="${RUN}">`,
  `<svg onload="${RUN}"><animate onbegin="${RUN}" attributeName=x dur=1s></svg>`,
  `<iframe srcdoc="<script>parent.wasAttacked=true</script>"></iframe>`,
  `<details open ontoggle="${RUN}">раскрыть</details>`,
  `<input autofocus onfocus="${RUN}">`,
  `<p><a href="javascript:${RUN}">один</a> <a href=" jAva&#x09;script:${RUN}">два</a> <a href="data:text/html,x">три</a></p>`,
  `<div style="${COVER}">поверх</div><style>body{display:none}</style>`,
  `<p><span style="color:red;${COVER}">цвет</span> <mark data-color="red;${COVER}" style="${COVER}">фон</mark></p>`,
  '<meta http-equiv="refresh" content="0;url=https://evil.example"><base href="https://evil.example">',
  // Last: they are left open, and swallow whatever follows.
  `<noscript><p title="</noscript><img src=x onerror=${RUN}>">`,
  `<form><math><mtext></form><form><mglyph><style></math><img src onerror="${RUN}">`,
].join('');

// The limit of 5000 matters to the test that stores 5100 letters; changing one means changing the
// other.
test.beforeEach(({ host }) =>
  host.change({
    features: { 'formatted-event-description-enabled': true, 'formatted-event-description-max-length': 5000 },
  }),
);

/**
 * Borrows the calendar and the times of an event that is known to exist, and stores the
 * description exactly as given. The page has no part in writing it, so the editor meets markup
 * that it did not produce. Callers find the event again by the title "С описанием".
 */
async function openDescribed(page: Page, host: TestHost, description: string): Promise<EventPageScreen> {
  const { calendar, from, to } = await findEvent(host, 'Разбор договора');
  const fields = { calendar: calendar.uid, description, descType: 'HTML' };
  await createElsewhere(host, 'С описанием', from, to, fields);
  await openEvent(page, host, 'С описанием');
  return new EventPageScreen(page);
}

function paste(editor: Locator, html: string): Promise<void> {
  // The function runs inside the page, so the HTML goes in as an argument and not through a
  // closure. A scripted paste event inserts nothing by itself: it has to bubble to the editor's
  // handler, which does the inserting.
  return editor.evaluate((element, text) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/html', text);
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  }, html);
}

test('formatted text is saved and read back', async ({ page, host }) => {
  const form = await openNewEvent(page, 'title=Повестка');
  await form.description.click();
  await page.keyboard.press('Control+b');
  await page.keyboard.type('Важно');
  await page.keyboard.press('Control+b');
  await page.keyboard.type(' www.korvalo.ru, там всё\n- сроки\nштрафы');
  await form.save.click();

  const link =
    '<a href="https://www.korvalo.ru" target="_blank" rel="noopener noreferrer">www.korvalo.ru</a>';
  const html = `<p><strong>Важно</strong> ${link}, там всё</p><ul><li><p>сроки</p></li><li><p>штрафы</p></li></ul>`;
  // `findEvent` can reject while the event is not there yet; null lets the poll go round again
  // instead of ending it.
  await expect.poll(() => findEvent(host, 'Повестка').catch(() => null)).toMatchObject({ description: html });
  // The app's addresses differ after the hash, and a change of hash alone keeps the page alive.
  // Going elsewhere first makes the text come back from the host and not from memory.
  await page.goto('about:blank');
  await openEvent(page, host, 'Повестка');
  await expect(form.description).toHaveJSProperty('innerHTML', html);
});

test('a list whose every marker is typed stays one list, with its points under their steps', async ({
  page,
}) => {
  const form = await openNewEvent(page, 'title=Дорога');
  const steps =
    '<ol><li><p>Метро</p><ul><li><p>линия 2</p></li><li><p>выход 5</p></li></ul></li><li><p>Автобус</p><ul><li><p>остановка 3</p></li></ul></li><li><p>Пешком</p></li></ol>';
  await form.description.click();
  // "- " below a step opens points under it. "2. " comes after an empty line and "3. " right after
  // a point, and both must return to the outer list as its next step.
  await page.keyboard.type('1. Метро\n- линия 2\n- выход 5\n\n2. Автобус\n- остановка 3\n3. Пешком');
  await expect(form.description).toHaveJSProperty('innerHTML', steps);

  await form.description.getByText('Автобус').click();
  await page.keyboard.press('Home');
  // Backspace at the start of the step lifts it out and leaves a list on either side, hence the
  // count of 2. Typing its number again must join all three parts.
  await page.keyboard.press('Backspace');
  await expect(form.description.locator('ol')).toHaveCount(2);
  await page.keyboard.type('2. ');
  await expect(form.description).toHaveJSProperty('innerHTML', steps);
});

test('steps go on counting below a line between them, and take a number that is typed', async ({ page }) => {
  const form = await openNewEvent(page, 'title=Дорога');
  const expectText = (html: string) => expect(form.description).toHaveJSProperty('innerHTML', html);
  const above = '<ol><li><p>Метро</p></li><li><p>Автобус</p></li></ol><p>или такси</p>';
  await form.description.click();
  await page.keyboard.type('1. Метро\n2. Автобус\n3. Пешком');
  await form.description.getByText('Автобус').click();
  await page.keyboard.press('End');
  // The first Enter adds an empty step and the second turns it into a paragraph, which splits the
  // list. Two steps stand above, so the rest starts at 3.
  await page.keyboard.type('\n\nили такси');
  await expectText(`${above}<ol start="3"><li><p>Пешком</p></li></ol>`);

  await form.description.getByText('Пешком').click();
  await page.keyboard.press('Home');
  // A number typed at the start of a step that begins its list sets where the list counts from,
  // and the typed characters disappear.
  await page.keyboard.type('5. ');
  await expectText(`${above}<ol start="5"><li><p>Пешком</p></li></ol>`);
  await page.keyboard.type('Лифт\n');
  // The caret stands before "Пешком", so Backspace takes that step out of the list. "6. " then
  // follows on from 5 and puts it back without a new list.
  await page.keyboard.press('Backspace');
  await expectText(`${above}<ol start="5"><li><p>Лифт</p></li></ol><p>Пешком</p>`);
  await page.keyboard.type('6. ');
  await expectText(`${above}<ol start="5"><li><p>Лифт</p></li><li><p>Пешком</p></li></ol>`);
});

test('the plain text of a link is no markup', async ({ page, host }) => {
  const description = 'Ведёт Иван <ivan@example.ru>\nв зале';
  // The parameters are encoded here because the text has angle brackets and a line break, which
  // must reach the form intact.
  const form = await openNewEvent(page, String(new URLSearchParams({ title: 'Повестка', description })));
  await expect(form.description).toContainText('<ivan@example.ru>');
  await form.save.click();
  // The brackets must be saved as entities and the line break as a break element. The pattern
  // stops at "<br" so that any way of closing that tag will do.
  await expect
    .poll(() => findEvent(host, 'Повестка').catch(() => null))
    .toMatchObject({ description: expect.stringMatching(/&lt;ivan@example.ru&gt;<br/) });
});

test('markup that the editor spells otherwise is no change, and is not sent with one', async ({
  page,
  host,
}) => {
  // The editor shows `b` as `strong`, so its own HTML differs from this even when nobody has
  // typed. Only the title is edited, and the host must keep the stored spelling; a click into the
  // description does not count as an edit.
  const stored = '<h1>План</h1><table><tr><td><b>раз</b></td></tr></table>';
  const form = await openDescribed(page, host, stored);
  await expect(form.description.locator('strong')).toHaveText('раз');
  await form.description.click();
  await form.title.fill('Новое название');
  await form.save.click();
  await expect
    .poll(() => findEvent(host, 'Новое название').catch(() => null))
    .toMatchObject({ description: stored });
});

test('who edits a text from another program keeps its headings, tables and sizes', async ({ page, host }) => {
  const table =
    '<table><tr><th><p>Кто</p></th><th><p>Что</p></th></tr><tr><td colspan="2"><p>все</p></td></tr></table>';
  const rest = `<h2>План</h2><ul><li><h3>пункт</h3></li></ul><blockquote><p>цитата</p></blockquote><pre>a  b<br>  c</pre><hr><p>H<sub>2</sub>O <s><code>x</code></s></p><p style="text-align: center;"><span style="color: red;"><span style="font-size: 20px;">крупно</span></span></p>`;
  // Merges the two nested spans into one with both styles: `color: red; font-size: 20px;`. The
  // closing tag left over is ignored by the HTML parser. After an edit the editor writes one span
  // per style, so the expected text is `rest` and not `oneSpan`.
  const oneSpan = rest.replace('red;"><span style="', 'red; ');
  const form = await openDescribed(page, host, table + oneSpan + table);
  await form.description.getByText('План').click();
  // The text ends with a table, so what is typed there must land in a new paragraph below it and
  // not in the last cell.
  await page.keyboard.press('Control+End');
  await page.keyboard.type('ниже');
  await form.save.click();
  await expect
    .poll(() => findEvent(host, 'С описанием'))
    .toMatchObject({ description: `${table}${rest}${table}<p>ниже</p>` });
});

/** As Android's keyboard does: the key has no name, and the editing comes with it. */
async function pressSoftKey(page: Page, command: 'deleteBackward' | 'insertNewline'): Promise<void> {
  // `page.keyboard` sends keys under their names, so the raw protocol is needed. Handlers that
  // look for Enter or Backspace find no match, and `commands` has the browser do the editing
  // itself.
  const client = await page.context().newCDPSession(page);
  const key = { key: 'Unidentified', windowsVirtualKeyCode: 229 };
  await client.send('Input.dispatchKeyEvent', { type: 'rawKeyDown', commands: [command], ...key });
  await client.send('Input.dispatchKeyEvent', { type: 'keyUp', ...key });
}

for (const [keyboard, enter, backspace] of [
  ['a', (page: Page) => page.keyboard.press('Enter'), (page: Page) => page.keyboard.press('Backspace')],
  [
    "Android's",
    (page: Page) => pressSoftKey(page, 'insertNewline'),
    (page: Page) => pressSoftKey(page, 'deleteBackward'),
  ],
] as const) {
  test(`${keyboard} keyboard leaves a list step by step, and joins its lines again`, async ({
    page,
    host,
  }) => {
    const form = await openDescribed(page, host, '<ol><li>раз<ul><li>под</li></ul></li><li>два</li></ol>');
    const under = '<ul><li><p>под</p></li></ul>';
    // Break elements are stripped because the editor may put one into an empty paragraph; an empty
    // step then reads as `<p></p>` here.
    const expectText = (html: string) =>
      expect
        .poll(() => form.description.evaluate((editor) => editor.innerHTML.replace(/<br[^>]*>/g, '')))
        .toBe(html);
    await form.description.getByText('под').click();
    await page.keyboard.press('End');
    // The first Enter opens an empty point below "под", and the second moves it out to become an
    // empty step of the outer list.
    await enter(page);
    await enter(page);
    await expectText(`<ol><li><p>раз</p>${under}</li><li><p></p></li><li><p>два</p></li></ol>`);
    // On an empty outer step Enter leaves the list. The list splits there, and "два" keeps its
    // number through `start="2"`.
    await enter(page);
    await expectText(`<ol><li><p>раз</p>${under}</li></ol><p></p><ol start="2"><li><p>два</p></li></ol>`);
    // Removes the empty paragraph, joins the two lists and leaves the caret at the end of "под".
    // That is why the next Backspace deletes a letter and gives "по".
    await backspace(page);
    await expectText(`<ol><li><p>раз</p>${under}</li><li><p>два</p></li></ol>`);
    await backspace(page);
    await expectText(`<ol><li><p>раз</p>${under.replace('под', 'по')}</li><li><p>два</p></li></ol>`);
  });
}

test('what somebody else writes meanwhile is joined with what is typed here', async ({ page, host }) => {
  const form = await openDescribed(page, host, '<p>сроки</p><p>деньги</p>');
  await form.description.getByText('сроки').click();
  await page.keyboard.press('End');
  await page.keyboard.type(' и люди');
  const { uid, calendar } = await findEvent(host, 'С описанием');
  // This has to happen after the page has loaded the event and before it saves, so that both sides
  // start from the same two paragraphs. One side extends the first, the other adds a third, and
  // the save must keep both changes.
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    {
      uri: { uid, calendar: calendar.uid },
      event: { description: '<p>сроки</p><p>деньги</p><p>риски</p>', descType: 'HTML' },
    },
  );
  await form.save.click();
  await expect
    .poll(async () => (await findEvent(host, 'С описанием')).description)
    .toBe('<p>сроки и люди</p><p>деньги</p><p>риски</p>');
});

test('a description that came too long is in the way only once it is edited', async ({ page, host }) => {
  // 5100 letters exceed the limit of 5000 whether or not the tags are counted. A new title alone
  // must still be savable; a single character typed into the description blocks the save.
  const form = await openDescribed(page, host, `<b>${'я'.repeat(5100)}</b>`);
  await form.description.waitFor();
  await form.title.fill('С длинным описанием');
  await expect(form.save).toBeEnabled();
  await form.description.pressSequentially('!');
  await expect(form.save).toBeDisabled();
});

test('dark colours are readable in the dark theme, and are saved as their author chose them', async ({
  page,
  host,
}) => {
  await host.change({ theme: 'dark' });
  const black = (text: string) => `<span style="color: black;">${text}</span>`;
  const stored = `<p><mark>${black('жёлтый')}</mark> <mark style="background-color: navy;">синий</mark> ${black('чёрный')}</p>`;
  const form = await openDescribed(page, host, stored);
  // Black on the plain dark ground is painted white, black on the default yellow highlight stays
  // black, and text without a colour of its own on navy becomes white.
  for (const [text, paint] of [
    ['чёрный', 'rgb(255, 255, 255)'],
    ['жёлтый', 'rgb(0, 0, 0)'],
    ['синий', 'rgb(255, 255, 255)'],
  ] as const) {
    // The fill colour overrides `color` when text is painted, so the display can change while the
    // author's `color` stays in the markup that is saved.
    await expect(form.description.getByText(text)).toHaveCSS('-webkit-text-fill-color', paint);
  }
  await form.description.getByText('чёрный').click();
  await page.keyboard.press('End');
  // An edit is needed for the editor's own HTML to be sent; an untouched description would keep
  // its stored form and prove nothing about colours.
  await page.keyboard.type('!');
  await form.save.click();
  await expect
    .poll(() => findEvent(host, 'С описанием'))
    .toMatchObject({ description: stored.replace('чёрный', 'чёрный!') });
});

test('pale colours are readable in the light theme, and stay as they are on a highlight', async ({
  page,
  host,
}) => {
  const paint = (color: string, text: string) => `<span style="color: ${color};">${text}</span>`;
  const marked = `<mark style="background-color: navy;">${paint('white', 'выделенный')}</mark>`;
  const stored = `<p>${paint('white', 'белый')} ${paint('yellow', 'жёлтый')} ${paint('red', 'красный')} ${marked}</p>`;
  const form = await openDescribed(page, host, stored);
  // White turns black and yellow is darkened from 255, 255, 0 to 128, 128, 0, which keeps its hue.
  // Red is left alone, and so is white on navy, because the highlight is its ground and not the
  // page.
  for (const [text, shown] of [
    ['белый', 'rgb(0, 0, 0)'],
    ['жёлтый', 'rgb(128, 128, 0)'],
    ['красный', 'rgb(255, 0, 0)'],
    ['выделенный', 'rgb(255, 255, 255)'],
  ] as const) {
    await expect(form.description.getByText(text)).toHaveCSS('-webkit-text-fill-color', shown);
  }
});

for (const theme of ['light', 'dark'] as const) {
  test(`in the ${theme} theme a span that colours nothing reads like the text around it`, async ({
    page,
    host,
  }) => {
    await host.change({ theme });
    // None of these amounts to a highlight: two paint nothing and the last is only 4% opaque. Each
    // value is also the text of its span, which is how `readPaint` finds it.
    const grounds = ['transparent', 'initial', 'rgba(29, 28, 29, 0.04)'];
    const spans = grounds.map(
      (ground) =>
        `<span style="background-color: ${ground}; color: inherit; font-size: 20px">${ground}</span>`,
    );
    const form = await openDescribed(page, host, `<p>обычный</p><p>${spans.join(' ')}</p>`);
    const readPaint = (text: string) =>
      form.description
        .getByText(text)
        .evaluate((element) => getComputedStyle(element).getPropertyValue('-webkit-text-fill-color'));
    // Taken from the ordinary paragraph and not written as a fixed colour, so the same check holds
    // in both themes.
    const paint = await readPaint('обычный');
    for (const ground of grounds) expect(await readPaint(ground), ground).toBe(paint);
  });
}

test('the form works before the editor has come', async ({ page, host }) => {
  // A handler that neither continues nor aborts leaves the request pending, so the editor does not
  // arrive and does not fail either. The route must be set before the page opens.
  await page.route(/lettrix/i, () => undefined);
  const form = await openNewEvent(page, 'title=Без редактора');
  await expect(form.description).toBeHidden();
  await form.save.click();
  await expect.poll(() => countRequests(host, 'CreateEvent')).toBe(1);
});

test('nothing can be typed into a text that is being saved', async ({ page, host }) => {
  const form = await openNewEvent(page, 'title=Повестка');
  await host.hold('CreateEvent');
  // Shows that the editor was open to typing first; otherwise the "false" below could come from an
  // editor that is still loading.
  await expect(form.description).toBeEditable();
  await form.save.click();
  await expect(form.description).toHaveAttribute('contenteditable', 'false');
});

test('a tapped link opens its own address, not one that begins like it', async ({ page, host }) => {
  const site = 'https://trusted.korvalo.example';
  await page.context().route(`${site}/**`, (route) => route.fulfill({ body: '' }));
  const form = await openDescribed(
    page,
    host,
    `<p><a href="${site}/page">страница</a> и <a href="${site}">сайт</a></p>`,
  );
  await page.evaluate(() => {
    // Records the address in the title, where the test can read it, and opens no window.
    window.open = (url) => {
      document.title = String(url);
      return null;
    };
  });
  await form.description.getByText('сайт').tap();
  await expect(page).toHaveTitle(`${site}/`);
});

test('a tapped mail address goes to the mail app, and not to the link service', async ({ page, host }) => {
  const form = await openDescribed(page, host, '<p><a href="mailto:anna@korvalo.example">Анне</a></p>');
  await page.evaluate(() => {
    // The cast reaches the browser's Navigation API without relying on its types. Cancelling the
    // event keeps the page in place once the address has been noted.
    const { navigation } = window as unknown as { navigation: EventTarget };
    navigation.addEventListener('navigate', (event) => {
      document.title = (event as Event & { destination: { url: string } }).destination.url;
      event.preventDefault();
    });
  });
  await form.description.getByText('Анне').tap();
  await expect(page).toHaveTitle('mailto:anna@korvalo.example');
  expect(await countRequests(host, 'clickerLinksMobile')).toBe(0);
});

test('a text that is too long for the editor is corrected without its format, and then fits', async ({
  page,
  host,
}) => {
  // The full stop closes the number, so "Строка 3." finds one line and not also 30 or 300.
  const lines = Array.from({ length: 500 }, (_, line) => `<div><b>Строка</b> <i>${line}</i>.</div>`).join('');
  const form = await openDescribed(page, host, `${lines}<a href="https://a.example">a</a>`);
  const long = page.getByRole('group', { name: 'Описание' });
  await expect(long.locator('b').first()).toHaveText('Строка');
  await long.getByText('Строка 3.').tap();
  // Tapping swaps the formatted view for a plain text field, in which a link is written as its
  // text followed by its address. The `s` flag lets the dot run across the lines between.
  await expect(form.description).toHaveValue(/^Строка 0\.\n.+\na https:\/\/a\.example\/?$/s);
  await form.description.fill('Коротко\nи ');
  // Leaving the field and coming back lets the shortened text return to the editor, where Ctrl+B
  // works again. Its line break is then saved as `<br>`.
  await form.title.tap();
  await form.description.tap();
  await page.keyboard.press('Control+End');
  await page.keyboard.press('Control+b');
  await page.keyboard.type('ясно');
  await form.save.click();
  await expect
    .poll(() => findEvent(host, 'С описанием'))
    .toMatchObject({ description: '<p>Коротко<br>и <strong>ясно</strong></p>' });
});

for (const road of ['stored', 'pasted'] as const) {
  test(`of ${road} injections none runs, and none covers the page`, async ({ page, host }) => {
    const form = await openDescribed(page, host, road === 'stored' ? INJECTIONS : '');
    await form.description.click();
    // `data-pm-slice` is the attribute ProseMirror puts on what it copies, so this paste claims to
    // come from the editor itself and must be filtered all the same.
    if (road === 'pasted') await paste(form.description, `<p data-pm-slice="0 0 []">своё</p>${INJECTIONS}`);
    for (const text of ['один', 'два', 'три']) await form.description.getByText(text).click();

    const markup = await form.description.evaluate((editor) =>
      Array.from(
        editor.querySelectorAll(':not(p, br)'),
        (element) => (element.cloneNode() as Element).outerHTML,
      ),
    );
    // Just the plain colour and an unstyled highlight may remain: no links, no handlers and
    // nothing of the covering style.
    expect(markup).toEqual(['<span style="color: red;"></span>', '<mark></mark>']);
    expect(await page.evaluate(() => 'wasAttacked' in window)).toBe(false);
    // The click succeeds only if nothing lies over the title.
    await form.title.click();
  });
}

test('the toolbar formats the selection by touch', async ({ page }) => {
  await openGallery(page, 'editor');
  const editor = page.getByRole('textbox', { name: 'Описание' });
  const toolbar = page.getByRole('toolbar');
  const tap = (name: string) => toolbar.getByRole('button', { name, exact: true }).tap();
  // A tap merely places the caret; the toolbar waits for a selection.
  await editor.getByText('Повестка').tap();
  await expect(toolbar).toBeHidden();
  await editor.getByText('Повестка').selectText();

  await tap('Жирный');
  await expect(toolbar.getByRole('button', { name: 'Жирный' })).toHaveAttribute('aria-pressed', 'true');
  await tap('Цвет текста');
  await tap('rgb(255, 0, 0)');
  await expect(editor.getByText('Повестка')).toHaveCSS('color', 'rgb(255, 0, 0)');
  await tap('Список');
  await tap('Нумерованный');
  await expect(editor.locator('ol strong')).toHaveText('Повестка встречи');

  await tap('Другие действия');
  await tap('Вставить ссылку');
  const address = toolbar.getByRole('textbox');
  await address.fill('слово');
  await tap('Сохранить');
  await expect(address).toHaveAttribute('aria-invalid', 'true');
  await address.fill('www.ab.ru');
  await address.press('Enter');
  await expect(editor.getByRole('link')).toHaveAttribute('href', 'https://www.ab.ru');

  await tap('Другие действия');
  await tap('Очистить форматирование');
  await expect(editor.locator('a, strong, span')).toHaveCount(0);
  await page.getByRole('heading', { name: 'Контролы' }).tap();
  await expect(toolbar).toBeHidden();
});
