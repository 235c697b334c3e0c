/*
 * Drives the attachments of an event in a browser against a test host with a cloud: upload,
 * download, removal, terms of use, offline copies and links to the mail app. A test sets features
 * and faults on the host, opens an event, acts through the attachments screen, and then looks at
 * the page, at the messages the host recorded or at what the cloud still holds. Where the order of
 * answers matters, a route keeps its continuation in a variable, and the test lets the request go
 * at the moment it has chosen.
 */
import { randomBytes } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { writeFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { unzipSync } from 'fflate';
import { createOpenPromise } from '@/foundation/async';
import { createElsewhere, deleteElsewhere, findEvent, openEvent } from '../event-pages/server-events';
import { loseNetwork, openSynced, switchOnOfflineMode } from '../offline/offline-mode';
import { AttachmentsScreen } from '../screens/attachments-screen';
import { expectAccessible } from '../support/accessibility';
import { expect, test } from '../support/calendar-test';
import { getSentNames, getStatisticNames } from '../support/journal';
import type { TestHost } from '../support/native-host';

/**
 * The host has this event from the start, with two files: the contract and the picture. Counts and
 * lists below reckon with both.
 */
const EVENT = 'Разбор договора';
const FROM_LETTER = 'Встреча с архитектором Мартой Вольф';
const CONTRACT = 'Договор.docx';
const PICTURE = 'Участок.png';
/** Of the contract. Whoever has it can open the file. */
const SHARE_ID = 'Ab12';
/**
 * Names no file, so a fault set on it meets whichever upload comes. With a file name added it
 * meets that one alone.
 */
const UPLOAD = '/host/cloud/api/v1/private/create/*';
const FEATURES = { attaches: true, enable_download_attach: true, 'download-all-attaches-enabled': true };

async function openFiles(page: Page, host: TestHost, features: object = {}): Promise<AttachmentsScreen> {
  // The caller's features come last, so a test can bring the terms of use back with
  // 'disable-cloud-la': false.
  await host.change({ features: { ...FEATURES, 'disable-cloud-la': true, ...features } });
  await openEvent(page, host, EVENT);
  const screen = new AttachmentsScreen(page);
  await screen.tile(CONTRACT).waitFor();
  return screen;
}

async function receive(page: Page, ask: () => Promise<void>) {
  // The wait begins before the click: a download that starts at once would otherwise be missed.
  const [download] = await Promise.all([page.waitForEvent('download'), ask()]);
  return { name: download.suggestedFilename(), bytes: readFileSync(await download.path()) };
}

async function save(screen: AttachmentsScreen, host: TestHost): Promise<void> {
  await screen.save.click();
  // The click returns before the server has answered. The statistic is sent for a successful edit,
  // so only after it may a test look at the results.
  await expect.poll(() => getStatisticNames(host)).toContain('edit_success');
}

async function hasFile(page: Page, name: string): Promise<boolean> {
  // Asks the cloud directly with a token of its own, so the answer does not depend on what the
  // page believes.
  const { token } = await (await page.request.post('/host/control/token')).json();
  const address = `/host/cloud/api/v1/private/stat/Календарь/${name}`;
  return (await page.request.get(address, { headers: { authorization: `Bearer ${token}` } })).ok();
}

/**
 * Asks as anybody with the link would, without a token.
 */
const isInCloud = async (page: Page, shareId: string) =>
  (await page.request.get(`/host/public/${shareId}`)).ok();

test('files of one name and of an awkward one are saved, and come back with the same bytes', async ({
  page,
  host,
}) => {
  // In an address a bare "#" would cut the name short and a bare "%" would begin an escape, so
  // this name arrives only if it is encoded.
  const awkward = 'Счёт #5 на 100% graphql.txt';
  // The keys are the names expected afterwards. The first two files are both sent as
  // "Договор.txt", and the number is added on the way. Different lengths and random bytes show at
  // once if one is taken for another.
  const contents = {
    'Договор (1).txt': randomBytes(300_000),
    'Договор (2).txt': randomBytes(70),
    [awkward]: randomBytes(900),
  };
  const screen = await openFiles(page, host);
  // A width of its own proves that the picture was loaded and decoded, not merely that there is an
  // img element.
  await expect(screen.tile(PICTURE).locator('img')).toHaveJSProperty('naturalWidth', 240);
  await screen.attach(
    ...Object.entries(contents).map(([name, bytes]): [string, Buffer] => [
      name.replace(/ \(\d\)/, ''),
      bytes,
    ]),
  );
  // Two files of the event and three new ones. The pattern asks for a dot, so the button "Скачать
  // всё" is not counted.
  await expect(screen.form.getByRole('button', { name: /^Скачать .+\./ })).toHaveCount(5);
  await expectAccessible(page, '#event-form');
  await save(screen, host);

  // Leaving the page drops what it holds in memory, so what comes next is read from the saved
  // event.
  await page.goto('about:blank');
  await openEvent(page, host, EVENT);
  for (const [name, bytes] of Object.entries(contents)) {
    expect(await receive(page, () => screen.download(name))).toEqual({ name, bytes });
  }
  const archive = await receive(page, () => screen.getButton('Скачать всё').click());
  const unpacked = unzipSync(archive.bytes);
  expect(archive.name).toBe(`${EVENT}.zip`);
  // The order counts as well: first the files that were there, then the new ones as they were
  // attached.
  expect(Object.keys(unpacked)).toEqual([CONTRACT, PICTURE, ...Object.keys(contents)]);
  expect(Buffer.from(unpacked[awkward] ?? [])).toEqual(contents[awkward]);
});

/** The cloud keeps "a.txt" as "b.txt", which is the name of the next one. */
async function attachRenamed(screen: AttachmentsScreen, host: TestHost): Promise<void> {
  await host.fail({ request: `${UPLOAD}/a.txt`, kind: 'other-name', value: 'b.txt' });
  // The second upload waits until the first one stands under its new name. Without that, either
  // could reach "b.txt" first, and the tests could not tell whose bytes belong to which name.
  const release = await host.holdRequests('**/private/create/*/b.txt');
  await screen.attach(['a.txt', 'first'], ['b.txt', 'second']);
  await expect(screen.getButton('Скачать b.txt')).toBeVisible();
  release();
}

test('two uploads that the cloud renames stay two files', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  await attachRenamed(screen, host);
  // The contents tell the files apart: "second" was chosen as "b.txt" and had to give way, while
  // "first" was chosen as "a.txt" and now holds that name.
  expect(String((await receive(page, () => screen.download('b (1).txt'))).bytes)).toBe('second');
  expect(String((await receive(page, () => screen.download('b.txt'))).bytes)).toBe('first');
});

test('a file that is taken out leaves another one alone whose upload began under its name', async ({
  page,
  host,
}) => {
  const screen = await openFiles(page, host);
  let publish: (() => Promise<void>) | undefined;
  // Holds the request for the public link of "b (1).txt" only, so that the second file is uploaded
  // but not yet finished when the first is taken out. The space is matched in its encoded form.
  await page.route(/private\/share\/.*b%20\(1\)/, (route) => {
    publish = () => route.fallback();
  });
  await attachRenamed(screen, host);
  await expect.poll(() => publish).toBeDefined();
  // Both files may be called "b.txt" on the screen at this point, so the first of them is meant:
  // the renamed one.
  await screen.getButton('Удалить b.txt').first().click();
  await publish?.();
  expect(String((await receive(page, () => screen.download('b (1).txt'))).bytes)).toBe('second');
});

test('the terms of use come first: declined they add nothing, accepted they upload', async ({
  page,
  host,
}) => {
  const screen = await openFiles(page, host, { 'disable-cloud-la': false });
  await screen.attach(['a.txt', 'a']);
  await screen.terms.getByRole('button', { name: 'Закрыть' }).first().click();
  await expect(screen.terms).toBeHidden();
  await expect(screen.tile('a.txt')).toBeHidden();

  // The acceptance itself fails at first. The dialog has to stay open, so that the same button can
  // be pressed again after the repair.
  await host.fail({
    request: '/host/cloud/api/v1/user/agree-la',
    kind: 'cloud-error',
    value: 'ANY',
  });
  await screen.attach(['a.txt', 'a']);
  await screen.getButton('Создать Облако').click();
  await expect(page.getByText('Не удалось прикрепить файл')).toBeVisible();
  await host.repair();
  await screen.getButton('Создать Облако').click();
  await expect(screen.terms).toBeHidden();
  await expect(screen.getButton('Скачать a.txt')).toBeVisible();
});

test('terms that come over another dialog leave what was typed there', async ({ page, host }) => {
  const screen = await openFiles(page, host, { 'disable-cloud-la': false });
  const { promise: released, resolve: release } = createOpenPromise();
  // Every request to the cloud waits, so the terms cannot appear until the reminder dialog is open
  // and has something typed in it.
  await page.route('**/host/cloud/**', async (route) => {
    await released;
    await route.fallback();
  });
  await screen.attach(['a.txt', 'a']);
  await screen.addReminder.click();
  await screen.choose(screen.reminderTimes.last(), 'другое...');
  const amount = page.getByRole('dialog').getByRole('textbox');
  await amount.fill('45');
  release();
  await expect(screen.terms).toBeVisible();
  await screen.terms.getByRole('button', { name: 'Закрыть' }).first().click();
  // The field must be the same one with its text, not a dialog that was closed and opened anew.
  await expect(amount).toHaveValue('45');
});

test('terms that were accepted and left close no other dialog', async ({ page, host }) => {
  const screen = await openFiles(page, host, { 'disable-cloud-la': false });
  const { promise: released, resolve: release } = createOpenPromise();
  // Holds the answer to the acceptance, so that the user can leave the terms and open another
  // dialog while it is under way.
  await page.route(/agree-la/, async (route) => {
    await released;
    await route.fallback();
  });
  await screen.attach(['a.txt', 'a']);
  // The wait is set up before the click and awaited after it: going back must happen when the
  // acceptance has been sent, not earlier.
  const asked = page.waitForRequest(/agree-la/);
  await screen.getButton('Создать Облако').click();
  await asked;
  await host.deliver('BackPressed');
  await expect(screen.terms).toBeHidden();
  await screen.addReminder.click();
  await screen.choose(screen.reminderTimes.last(), 'другое...');
  const amount = page.getByRole('dialog').getByRole('textbox');
  await amount.fill('45');
  // An upload that has been answered shows that the code after the acceptance has gone on.
  // Checking the field sooner could pass before anything had a chance to close its dialog.
  const uploaded = page.waitForResponse(/private\/create/);
  release();
  await uploaded;
  await expect(amount).toHaveValue('45');
});

for (const [title, fault, content, text] of [
  ['a full cloud', { kind: 'cloud-error', value: 'CONDITION/OVERQUOTA' }, 'a', /не хватает места для/],
  [
    'an upload that is cut off',
    { kind: 'cut-upload' },
    'a'.repeat(3_000_000),
    /Не получилось прикрепить файлы/,
  ],
  ['an empty file', { kind: 'slow-upload' }, '', /в которых есть информация/],
] as const) {
  test(`${title} is told, and nothing is saved until the file is taken away`, async ({ page, host }) => {
    const screen = await openFiles(page, host);
    await host.fail({ request: UPLOAD, ...fault });
    // With another title there is something to save, so a disabled button can be laid to the file,
    // and an enabled one shows that the file no longer holds it back.
    await screen.title.fill('Другое название');
    await screen.attach(['a.txt', content]);
    await expect(screen.form.getByRole('alert')).toHaveText(text);
    await expect(screen.save).toBeDisabled();
    await screen.remove('a.txt');
    await expect(screen.save).toBeEnabled();
  });
}

// Each row gives the number of PUT requests expected and the names that the cloud should hold in
// the end. With a lost answer the file has arrived although the page hears of an error: a second
// sending would leave another copy. A refused token is refused once, so the second sending
// succeeds.
for (const [cause, fault, sendings, copies] of [
  ['the cloud fails', { kind: 'status', value: 500 }, 1, []],
  ['the answer is lost', { kind: 'lost-answer' }, 1, ['план.txt']],
  ['the token is refused', { kind: 'status', value: 401, times: 1 }, 2, ['план.txt']],
] as const) {
  test(`a file is sent ${sendings === 1 ? 'once' : 'again'} when ${cause}`, async ({ page, host }) => {
    const screen = await openFiles(page, host);
    await host.fail({ request: UPLOAD, ...fault });
    let sent = 0;
    page.on('request', (request) => {
      if (request.method() === 'PUT') sent += 1;
    });
    await screen.attach(['план.txt', 'план']);
    await expect(screen.tile('план.txt')).not.toContainText('Загружается');
    // In these rows one sending means that the upload ended in an error, and two that the repeat
    // succeeded, so the alert follows from the count.
    await expect(screen.form.getByRole('alert')).toHaveCount(sendings === 1 ? 1 : 0);
    expect(sent).toBe(sendings);

    const stored: string[] = [];
    // The numbered name is looked for too, since that is where a needless second copy would land.
    for (const name of ['план.txt', 'план (1).txt']) if (await hasFile(page, name)) stored.push(name);
    expect(stored).toEqual(copies);
  });
}

test('an upload shows its progress, holds back the save and whoever leaves, and can be cancelled', async ({
  page,
  host,
}, testInfo) => {
  const film = testInfo.outputPath('film.mp4');
  // Written to disk and attached by its path. 20 × 1024² bytes is what the tile calls "20 МБ".
  await writeFile(film, Buffer.alloc(20 * 1024 ** 2));
  const screen = await openFiles(page, host);
  await host.fail({ request: UPLOAD, kind: 'slow-upload', value: 100 });
  await screen.attachFrom(film);
  await expect(screen.tile('film.mp4')).toContainText('из 20 МБ');
  // Going back during the upload brings up a question. Staying must leave both the form and the
  // upload as they were.
  await host.deliver('BackPressed');
  await screen.getButton('Остаться').click();
  await screen.title.fill('Другое название');
  await expect(screen.save).toBeDisabled();
  // Taking the file out is how an upload is cancelled: the save is free again and no error is
  // shown for it.
  await screen.remove('film.mp4');
  await expect(screen.save).toBeEnabled();
  await expect(screen.form.getByRole('alert')).toBeHidden();
});

test('the retry of a new event waits for the file that was added since', async ({ page, host }) => {
  await host.change({ features: { ...FEATURES, 'disable-cloud-la': true } });
  await page.goto('/#/create');
  const screen = new AttachmentsScreen(page);
  // Only the first creation is refused, so the form offers a retry and that one can succeed.
  await host.fail({ request: 'CreateEvent', kind: 'graphql-error', value: { message: 'refused' }, times: 1 });
  await screen.title.fill('Чай с соседями');
  await screen.save.click();
  await expect(screen.getButton('Повторить')).toBeVisible();
  await screen.attach(['План.txt', 'Чай']);
  // Pressed without waiting for the upload. The event found on the server must name the file all
  // the same, so the retry cannot simply send again what was refused.
  await screen.getButton('Повторить').click();
  await expect.poll(() => getStatisticNames(host)).toContain('create_success');
  expect((await findEvent(host, 'Чай с соседями')).attaches).toMatchObject([{ filename: 'План.txt' }]);
});

test('a file holds the save back from the moment it is chosen, and can be taken out before it is sent', async ({
  page,
  host,
}) => {
  const screen = await openFiles(page, host);
  let answer: (() => Promise<void>) | undefined;
  // Holds the look into the cloud's folder, which comes before the sending. Meanwhile both files
  // are chosen and neither is sent.
  await page.route('**/private/stat/*', (route) => {
    answer = () => route.fallback();
  });
  const sent: string[] = [];
  page.on('request', (request) => {
    // Keeps the last part of the path, decoded, so the list can be compared with file names.
    if (request.method() === 'PUT') sent.push(decodeURIComponent(request.url()).replace(/.*\//, ''));
  });
  await screen.title.fill('Другое название');
  await screen.attach(['a.txt', 'a'], ['b.txt', 'b']);
  await screen.remove('a.txt');
  await expect(screen.tile('b.txt')).toContainText('Загружается');
  await expect(screen.save).toBeDisabled();
  await expect.poll(() => answer).toBeDefined();
  await answer?.();
  await expect(screen.getButton('Скачать b.txt')).toBeVisible();
  await expect(screen.save).toBeEnabled();
  // The file that was taken out in time must not have been sent at all, not just deleted
  // afterwards.
  expect(sent).toEqual(['b.txt']);
});

test('a file taken out while its public link is made leaves the cloud', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  let publish: (() => Promise<void>) | undefined;
  // Stops between the two steps of an upload: the bytes are in the cloud, the public link is not
  // made yet.
  await page.route('**/private/share/**', (route) => {
    publish = () => route.fallback();
  });
  await screen.attach(['a.txt', 'a']);
  await expect.poll(() => publish).toBeDefined();
  // Requests made through page.request do not pass the page's routes, so this check is not held
  // up. It also proves that there is something to delete.
  expect(await hasFile(page, 'a.txt')).toBe(true);
  await screen.remove('a.txt');
  await publish?.();
  // Polled, because the deletion can only follow once the held request has gone through.
  await expect.poll(() => hasFile(page, 'a.txt')).toBe(false);
});

test('a folder that cannot be read leaves the saved files alone', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  // The folder cannot be looked into, so the new file fails before it has a tile: the two saved
  // ones remain, and the form has no alert that would hold back the save.
  await host.fail({ request: '/host/cloud/api/v1/private/stat/*', kind: 'cloud-error', value: 'ANY' });
  await screen.attach(['a.txt', 'a']);
  await expect(page.getByText('Не удалось прикрепить файл')).toBeVisible();
  await expect(screen.form.getByRole('button', { name: /^Скачать .+\./ })).toHaveCount(2);
  await expect(screen.form.getByRole('alert')).toBeHidden();
});

test('a removed file is deleted by the save, unless another event names it', async ({ page, host }) => {
  const { calendar, from, to } = await findEvent(host, EVENT);
  // The copy names the picture by the same share ID, and that alone must keep it in the cloud.
  // Nothing else names the contract.
  const attaches = [{ filename: PICTURE, size: 1, shareID: 'Cd34/участок' }];
  await createElsewhere(host, 'Копия', from, to, { calendar: calendar.uid, attaches });
  const screen = await openFiles(page, host);
  await screen.remove(CONTRACT);
  await screen.remove(PICTURE);
  await expect(screen.save).toBeEnabled();
  // Taking a file out of the form deletes nothing yet: the user may still leave without saving.
  expect(await isInCloud(page, 'Ab12/договор')).toBe(true);
  await save(screen, host);
  // The contract's going is awaited first, since without it the picture's presence could just mean
  // that no deletion had begun.
  await expect.poll(() => isInCloud(page, 'Ab12/договор')).toBe(false);
  expect(await isInCloud(page, 'Cd34/участок')).toBe(true);
});

// Both directions are tried, so a search for other users of the file that looks only backwards or
// only forwards in time fails one of them.
for (const [edited, other] of [
  ['Old', 'New'],
  ['New', 'Old'],
]) {
  test(`a file that is taken off "${edited}" stays for "${other}", which is years away`, async ({
    page,
    host,
  }) => {
    const event = await findEvent(host, EVENT);
    const { calendar } = event;
    const attaches = [{ filename: PICTURE, size: 1, shareID: 'Cd34/участок' }];
    for (const [title, year] of Object.entries({ Old: 2023, New: 2027 })) {
      const [from, to] = [`${year}-03-15T07:00:00Z`, `${year}-03-15T08:00:00Z`];
      await createElsewhere(host, title, from, to, { calendar: calendar.uid, attaches });
    }
    // The original event names the picture as well. With it gone, only the other of the two new
    // events can keep the file.
    await deleteElsewhere(host, event);
    await host.change({ features: { ...FEATURES, 'disable-cloud-la': true } });
    await page.goto(`/#/edit?uid=NEW-${edited}&calendar=${calendar.uid}`);
    const screen = new AttachmentsScreen(page);
    await screen.remove(PICTURE);
    await save(screen, host);
    expect(await isInCloud(page, 'Cd34/участок')).toBe(true);
  });
}

test('a removed file stays for a copy of its event that is still a draft', async ({ page, host }) => {
  const { from, to } = await findEvent(host, EVENT);
  const attaches = [{ filename: CONTRACT, size: 1, shareID: 'Ab12/договор' }];
  const draft = { title: 'Копия', from, to, calendar: {}, attendees: [], attaches };
  // The draft exists in the host's storage alone, as JSON under a key with the user's address, so
  // asking the server for events would not find it.
  await host.store({ [`${host.email}__draft`]: JSON.stringify({ copy: draft }) });
  const screen = await openFiles(page, host);
  await screen.remove(CONTRACT);
  await screen.remove(PICTURE);
  await save(screen, host);
  // No draft names the picture, so it goes. That shows that the deletion ran, and gives the
  // contract's staying a meaning.
  await expect.poll(() => isInCloud(page, 'Cd34/участок')).toBe(false);
  expect(await isInCloud(page, 'Ab12/договор')).toBe(true);
});

test('a removed file takes none along that was attached elsewhere meanwhile', async ({ page, host }) => {
  const { uid, calendar } = await findEvent(host, EVENT);
  const screen = await openFiles(page, host);
  await screen.remove(CONTRACT);
  // The list as another client saves it while this form is open: the two old files and a new one,
  // which the form has not seen.
  const attaches = [
    { filename: CONTRACT, size: 1, shareID: 'Ab12/договор' },
    { filename: PICTURE, size: 1, shareID: 'Cd34/участок' },
    { filename: 'Смета.txt', size: 1, shareID: 'Ef56/смета' },
  ];
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $event: UpdateEventInput!) { updateEvent(uri: $uri, event: $event) { uid } }',
    { uri: { uid, calendar: calendar.uid }, event: { attaches } },
  );
  await save(screen, host);
  // Sending the form's own list would drop the estimate. What is expected is the server's three
  // files less the contract, so two remain.
  await expect
    .poll(async () => (await findEvent(host, EVENT)).attaches.map(({ filename }) => filename))
    .toEqual([PICTURE, 'Смета.txt']);
});

test('three taps download one copy, and the file shows that it is coming', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  const asked: (() => Promise<void>)[] = [];
  // The handler only stores the continuation, so the downloads stay under way while the taps go
  // on.
  await page.route(/weblink\/(download|multiple)/, (route) => void asked.push(() => route.fallback()));
  for (const control of [`Скачать ${CONTRACT}`, 'Скачать всё']) {
    for (let tap = 0; tap < 3; tap += 1) await screen.getButton(control).click();
  }
  await expect(screen.tile(CONTRACT)).toContainText('Загружается');
  // Six taps, three on each of two controls, make two requests: one for each control.
  expect(asked).toHaveLength(2);
  await Promise.all([page.waitForEvent('download'), ...asked.map((answer) => answer())]);
  await expect(screen.tile(CONTRACT)).not.toContainText('Загружается');
  // Still two after the answers: the extra taps were dropped, not put off until the first download
  // was done.
  expect(asked).toHaveLength(2);
});

test('a second download leaves the first one alone that is yet to begin', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  const asked: (() => Promise<void>)[] = [];
  // Holds the requests for the files themselves, so both downloads have been asked for before
  // either begins.
  await page.route(/\?download$/, (route) => void asked.push(() => route.fallback()));
  const arrived = new Set<string>();
  page.on('download', (download) => arrived.add(download.suggestedFilename()));
  for (const name of [CONTRACT, PICTURE]) await screen.download(name);
  await expect.poll(() => asked).toHaveLength(2);
  for (const answer of asked) await answer();
  // Sorted, because either may arrive first.
  await expect.poll(() => [...arrived].sort()).toEqual([CONTRACT, PICTURE]);
});

/** The cloud keeps its downloads on another host. */
async function moveDownloads(page: Page, store: string, redirect: string): Promise<void> {
  // A download takes two steps here: the cloud answers with an address in the store, and the store
  // answers with JSON that says where the bytes are. The second answer comes from another origin,
  // so the page can read it only with the header that allows this.
  await page.route('**/weblink/download', (route) =>
    route.fulfill({ json: { url: `${store}/file`, ttl: 1 } }),
  );
  await page.route(`${store}/file*`, (route) =>
    route.fulfill({ headers: { 'access-control-allow-origin': '*' }, json: { redirect } }),
  );
}

test('a file arrives from another host of the cloud, which asks for the token', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  const store = 'https://store.example';
  await moveDownloads(page, store, `${store}/bytes`);
  // The header makes the browser save the answer as a file, which is what receive waits for.
  await page.route(`${store}/bytes`, (route) =>
    route.fulfill({ headers: { 'content-disposition': 'attachment; filename=a.txt' }, body: 'текст' }),
  );
  const asked = page.waitForRequest(`${store}/file*`);
  expect(String((await receive(page, () => screen.download(CONTRACT))).bytes)).toBe('текст');
  expect((await asked).headers().authorization).toMatch(/^Bearer ./);
});

test('a download address without encryption gets no token, and its answer is not run', async ({
  page,
  host,
}) => {
  const screen = await openFiles(page, host);
  // Over plain http a token could be read on the way, so none may be sent. The answer names a
  // script where an address is expected.
  await moveDownloads(page, 'http://store.example', 'javascript:top.wasRun=true');
  const asked = page.waitForRequest('http://store.example/file*');
  await screen.download(CONTRACT);
  expect((await asked).headers()).not.toHaveProperty('authorization');
  await expect(page.getByText('Не удалось скачать файл')).toBeVisible();
  // The script would set its mark on the top window, so it is seen here even if it ran inside a
  // frame.
  expect(await page.evaluate(() => 'wasRun' in window)).toBe(false);
});

test('the letter and its attachment open in the mail app', async ({ page, host }) => {
  await openEvent(page, host, FROM_LETTER);
  const screen = new AttachmentsScreen(page);
  await screen.form.getByRole('button', { name: /Планы дома и встреча/ }).click();
  await screen.open('Фасад.png');
  const opened = (await host.getMessages('out')).filter(({ name }) => name === 'OpenPopup');
  // The order is that of the clicks: the letter, then its attachment. IDs are encoded within the
  // address: %3A is a colon and %3B a semicolon, so the attachment "0;2" is written "0%3B2".
  expect(opened.map(({ args }) => args[0])).toEqual([
    'portal://MailApp/openMessage?messageID=17000000000000000001&threadID=0%3A17000000000000000001%3A0&folderID=0',
    'portal://MailApp/openAttach?folderID=0&messageID=17000000000000000001&attachID=0%3B2',
  ]);
});

test('without the mail app the letter and its attachment open on the web, and the file downloads', async ({
  page,
  host,
}) => {
  await host.change({
    features: {
      'invite-message-portal-deeplink-disabled': true,
      'invite-message-attaches-download-enabled': true,
    },
  });
  await openEvent(page, host, FROM_LETTER);
  const screen = new AttachmentsScreen(page);
  // Puts the address into the title instead of opening a window, so that it can be checked without
  // loading a page from the network.
  await page.evaluate(() => {
    window.open = (url) => {
      document.title = String(url);
      return null;
    };
  });
  await screen.form.getByRole('button', { name: /Планы дома и встреча/ }).click();
  await expect(page).toHaveTitle(/^https:.+\/0\/0:17000000000000000001:0\?folder_id=0$/);
  await screen.open('Фасад.png');
  await expect(page).toHaveTitle(/\/17000000000000000001%3B0%3B2\?folder-id=0&x-email=.+%40/);
  const { name, bytes } = await receive(page, () => screen.download('Фасад.png'));
  // A PNG file has these three letters as its second to fourth bytes, so this is the picture
  // itself and not a page with an error.
  expect([name, String(bytes).slice(1, 4)]).toEqual(['Фасад.png', 'PNG']);
});

test('a hidden link downloads without a frame', async ({ page, host }) => {
  const screen = await openFiles(page, host, { 'download-attaches-with-hidden-anchor-enabled': true });
  expect((await receive(page, () => screen.download(CONTRACT))).name).toBe(CONTRACT);
  // The frame is looked for after the download has come, when one would have been made.
  await expect(page.locator('#hidden_iframe_for_downloaded_attach')).toHaveCount(0);
});

test('the native app is given an address that it can download by itself', async ({ page, host }) => {
  const screen = await openFiles(page, host, { 'bridge-download-file-enabled': true });
  await screen.download(CONTRACT);
  await expect.poll(() => getSentNames(host)).toContain('DownloadFile');
  const sent = (await host.getMessages('out')).find(({ name }) => name === 'DownloadFile');
  // Picks the address out of the message as text, up to a quote or backslash, so it does not
  // matter how deep it lies in the arguments.
  const [url = ''] = /http[^"\\]+/.exec(JSON.stringify(sent?.args)) ?? [];
  // Fetched outside the page, as the native app would do it. A .docx is a zip archive, so finding
  // this entry proves the file whole. The path is given as an array because a dot in a plain
  // string would mean a nested property.
  expect(unzipSync(await (await page.request.get(url)).body())).toHaveProperty(['word/document.xml']);
  // The address contains the share ID, and a log is read by others than the owner of the file.
  expect((await host.getLog()).join()).not.toContain(SHARE_ID);
});

test('of a thousand files those near the screen are drawn', async ({ page, host }) => {
  const { calendar, from, to } = await findEvent(host, EVENT);
  const attaches = Array.from({ length: 1000 }, (_, file) => ({
    filename: `${file}.txt`,
    size: 1,
    shareID: `Zz/${file}`,
  }));
  await createElsewhere(host, 'Архив', from, to, { calendar: calendar.uid, attaches });
  await host.change({ features: FEATURES });
  await openEvent(page, host, 'Архив');
  const screen = new AttachmentsScreen(page);
  // Part of a name is enough to match, so this stands for all the tiles drawn at the time.
  const tiles = screen.tile('.txt');
  await expect(tiles.first()).toBeVisible();
  // The last button of this name lies below the list, so scrolling to it brings the end of the
  // list into view.
  await screen.getButton('Добавить').last().scrollIntoViewIfNeeded();
  await expect(screen.tile('999.txt')).toBeInViewport();
  // The count is taken at the end of the list: tiles that were passed on the way must not pile up
  // either.
  expect(await tiles.count()).toBeLessThan(200);
});

test('the warning about public links goes with the last file', async ({ page, host }) => {
  const screen = await openFiles(page, host);
  const warning = screen.form.getByText('будут доступны всем');
  await expect(warning).toBeVisible();
  await screen.remove(CONTRACT);
  await screen.remove(PICTURE);
  await expect(warning).toBeHidden();
});

test('an event with a guest from outside warns that the files may not reach them', async ({ page, host }) => {
  await host.change({
    features: { ...FEATURES, 'disable-cloud-la': true, 'external-attendees-warning-enabled': true },
  });
  const { uid, calendar } = await findEvent(host, EVENT);
  // The guest is added on the server before the event is opened, so the form has them from the
  // start.
  await host.runElsewhere(
    'mutation ($uri: EventURI!, $input: AppendAttendeeInput!) { appendAttendee(uri: $uri, input: $input) { email } }',
    {
      uri: { uid, calendar: calendar.uid },
      input: { attendee: { email: 'guest@outside.example', role: 'REQUIRED' } },
    },
  );
  await openEvent(page, host, EVENT);
  await expect(page.getByText('могут быть недоступны внешним участникам')).toBeVisible();
  // This warning takes the place of the usual one about public links: the two are not shown
  // together.
  await expect(page.getByText('будут доступны всем')).toBeHidden();
});

test('without a network a file opens from the device, and leaves it', async ({ page, host }) => {
  await switchOnOfflineMode(host, { ...FEATURES, 'offline-attaches': true });
  await openSynced(page);
  await page.getByRole('button', { name: EVENT }).click();
  const screen = new AttachmentsScreen(page);
  // The mark says that the copy is on the device. Cutting the network before it appears could
  // leave nothing to open.
  await expect(screen.tile(CONTRACT).getByRole('img', { name: 'Файл доступен без сети' })).toBeVisible();
  await loseNetwork(host, page);
  // The files singly come from the device, while the button for all of them is off without a
  // network.
  await expect(screen.getButton('Скачать всё')).toBeDisabled();
  await screen.open(CONTRACT);
  await expect.poll(() => getSentNames(host)).toContain('AttachmentsOpen');
  // From here on the question about a file's status gets no answer. The export must be sent even
  // so.
  await host.fail({ message: 'AttachmentsGetStatus', kind: 'hang' });
  await screen.download(CONTRACT);
  await expect.poll(() => getSentNames(host)).toContain('AttachmentsExport');
  expect((await host.getLog()).join()).not.toContain(SHARE_ID);
});
