import type { FrameLocator, Locator, Page } from '@playwright/test';
import type { Dice } from '../../host/offline/random/dice';
import { AgendaScreen } from '../screens/agenda-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { EventPageScreen } from '../screens/event-page-screen';
import type { Phone } from '../screens/phone';
import type { TestHost } from '../support/native-host';
import { type Deed, type Look, type Range, readSights, type Told, type ToldEvents } from './told-events';

const DAY_MS = 86_400_000;
const FIRST_DAY = Date.parse('2027-03-18');
const LAST_DAY = Date.parse('2027-04-06');
/** Nobody waits for a spinner any longer. */
const PATIENCE_MS = 40_000;

const ranges: readonly Range[] = ['Только это событие', 'Это и последующие события', 'Все события'];
const toDate = (time: number) => new Date(time).toISOString().slice(0, 10);
const toHeading = (day: string) => `${Number(day.slice(8))} ${day.slice(5, 7) === '03' ? 'марта' : 'апреля'}`;

type End = 'done' | 'failed' | 'waits';

/** Somebody who uses the calendar at random, and writes down what it says. */
export class RandomPerson {
  /** For the report of a failure. */
  readonly story: string[] = [];
  /** The web view on top. */
  private readonly top: FrameLocator;
  private readonly agenda: AgendaScreen;
  private readonly form: EventPageScreen;
  private readonly people: AttendeesRow;
  private readonly alerts: Locator;
  private lastName = 100;
  /** Lets a request go on that is held up. */
  private release: (() => void) | undefined;
  /** What was on its way when its page was left: only a failure will be told. */
  private left: Deed | undefined;

  constructor(
    private readonly page: Page,
    private readonly phone: Phone,
    private readonly host: TestHost,
    private readonly dice: Dice,
    private readonly told: ToldEvents,
    private readonly hasPopups: boolean,
    private readonly isOffline: boolean,
  ) {
    this.top = page.locator('iframe[name="calendar"], iframe[name^="popup"]').last().contentFrame();
    this.agenda = new AgendaScreen(phone.calendar);
    this.form = new EventPageScreen(this.top);
    this.people = new AttendeesRow(this.top);
    this.alerts = this.top
      .locator('[aria-live=polite]')
      .getByRole('alert')
      .filter({ hasNotText: 'синхронизирова' });
  }

  async act(): Promise<void> {
    // Where the form had just closed by itself, "back" led out of the calendar.
    if (await this.page.locator('.screen.mail').isVisible())
      await this.phone.glass.getByRole('button', { name: 'Календарь', exact: true }).click();
    const share = this.dice.below(100);
    const isLeft = Boolean(this.left);
    if (share < 30) await this.make();
    else if (share < 80) await this.change();
    else if (share < 95) await this.remove();
    else await this.reload();
    // In offline mode people go on while the network is gone.
    if (!this.isOffline || this.dice.percent(40)) await this.host.repair();
    if (isLeft || this.hasPopups || this.dice.percent(50)) await this.hearOfLeft();
  }

  private async make(): Promise<void> {
    if (this.hasPopups) await this.phone.openPopup('/create');
    else await this.phone.goTo('/create');
    await this.form.addReminder.waitFor();
    const look = await this.fill();
    const rule = this.dice.pick(['', '', 'Каждый день', 'Каждую неделю']);
    const days = [look.when?.slice(0, 10) ?? ''];
    if (rule) {
      await this.form.recurrence.click();
      await this.top
        .getByRole('option')
        .nth(rule === 'Каждый день' ? 1 : 3)
        .click();
      const step = rule === 'Каждый день' ? DAY_MS : 7 * DAY_MS;
      for (let day = Date.parse(days[0] ?? '') + step; day <= LAST_DAY; day += step) days.push(toDate(day));
    }
    this.note(`makes ${describe(look)} ${rule}`);
    await this.save('make', this.told.add(days), look);
  }

  private async change(): Promise<void> {
    const told = await this.open();
    if (!told) return;
    const look = await this.fill(told);
    this.note(`changes ${describe(look)}`);
    if (this.dice.percent(25)) await this.letOtherDeviceChange(told);
    await this.save('change', told, look);
  }

  private async remove(): Promise<void> {
    const told = await this.open();
    if (!told) return;
    this.note('deletes it');
    await this.setTrouble('DeleteEvent');
    await this.form.chooseFromMenu('Удалить');
    const deed = this.told.begin('delete', told, 'Только это событие');
    const end = await this.awaitEnd(deed, 'Удалить');
    if (end === 'waits') return this.leaveEarly(deed);
    this.told.end(deed, end === 'done');
    if (end === 'failed') await this.leave(deed);
  }

  private async reload(): Promise<void> {
    this.note('starts the app anew');
    // What is on its way may end with the page.
    this.left = undefined;
    await this.phone.open();
  }

  /** Taps one of the events in the agenda of some day. */
  private async open(): Promise<Told | undefined> {
    const toRow = ({ fields }: Told) =>
      `${fields.get('title')?.values} ${fields.get('when')?.values[0]?.slice(0, 10)}`;
    const rows = this.told.list.filter(({ isThere }) => isThere).map(toRow);
    const known = this.told.list.filter(
      (told) =>
        told.isThere === true &&
        !told.isForeign &&
        told.fields.get('title')?.values.length === 1 &&
        told.fields.get('when')?.values.length === 1 &&
        Date.parse(told.fields.get('when')?.values[0]?.slice(0, 10) ?? '') >= FIRST_DAY &&
        rows.filter((row) => row === toRow(told)).length === 1,
    );
    if (known.length === 0) return undefined;
    const told = this.dice.pick(known);
    const [title = '', day = ''] = [
      told.fields.get('title')?.values[0],
      told.fields.get('when')?.values[0]?.slice(0, 10),
    ];
    this.note(`opens "${title}" of ${day}`);
    await this.phone.goTo(`/agenda/${Date.parse(`${day}T09:00+03:00`)}`);
    await this.agenda.open(title, toHeading(day));
    await this.form.title.waitFor();
    await this.form.addReminder.waitFor();
    return told;
  }

  /** Types into some of the fields, and gives what the form then shows in them. */
  private async fill(opened?: Told): Promise<Look> {
    const { dice, form } = this;
    const [isNew, isSeries] = [!opened, Boolean(opened?.series)];
    const look: Look = isNew ? { place: '', description: '' } : {};
    const isDayMoved = isNew || dice.percent(isSeries ? 15 : 30);
    if (isNew || dice.percent(50)) {
      look.title = `Дело ${++this.lastName}`;
      await form.title.fill(look.title);
    }
    if (dice.percent(30)) {
      look.place = `Дом ${++this.lastName}`;
      await form.place.fill(look.place);
    }
    if (dice.percent(30)) {
      look.description = `Слово ${++this.lastName}`;
      await form.description.fill(look.description);
    }
    if (isDayMoved) await form.startDate.fill(toDate(FIRST_DAY + dice.below(12) * DAY_MS));
    const isTimeChanged = isNew || dice.percent(30);
    if (isTimeChanged) await form.startTime.fill(`${9 + dice.below(10)}:30`.padStart(5, '0'));
    if (isDayMoved || isTimeChanged) look.when = await form.readRange();
    if (!isSeries && dice.percent(20)) {
      look.calendar = dice.pick(['Работа', 'Мой календарь']);
      await form.choose(form.calendar, look.calendar);
    }
    if (dice.percent(20)) {
      const email = `guest${++this.lastName}@far.example`;
      look[`guest ${email}`] = '1';
      // A list that is empty is open already.
      if (await this.people.add.isVisible()) await this.people.add.click();
      await this.people.type(email);
    }
    const reminder = 'reminder email 10080';
    if (!opened?.fields.has(reminder) && dice.percent(20)) {
      look[reminder] = '1';
      await form.addReminder.click();
      await form.choose(form.reminderChannels.last(), 'Почта');
      await form.choose(form.reminderTimes.last(), 'за 1 неделю');
    }
    if (Object.keys(look).length === 0) {
      look.title = `Дело ${++this.lastName}`;
      await form.title.fill(look.title);
    }
    return look;
  }

  private async save(kind: Deed['kind'], opened: Told, look: Look): Promise<void> {
    await this.setTrouble(kind === 'make' ? 'CreateEvent' : 'UpdateEvent');
    await this.form.save.click();
    let range: Range = kind === 'make' ? 'Все события' : 'Только это событие';
    for (let attempt = 1; ; attempt++) {
      const deed = this.told.begin(kind, opened, range, look);
      const end = await this.awaitEnd(deed, 'Изменить');
      if (end === 'waits') return this.leaveEarly(deed);
      this.told.end(deed, end === 'done');
      if (end === 'done') return;
      // "Повторить" asks no more.
      range = deed.range;
      if (this.dice.percent(attempt * 25)) return this.leave(deed);
      if (this.dice.percent(60)) await this.host.repair();
      if (this.dice.percent(30)) {
        look.title = `Дело ${++this.lastName}`;
        this.note(`types "${look.title}"`);
        await this.form.title.fill(look.title);
      }
      if (this.dice.percent(50) || !(await this.retry())) {
        this.note('saves again');
        await this.closeAlerts();
        await this.form.save.click();
      }
    }
  }

  /** Looks at the screen until it says how the deed ended, and answers what it asks. */
  private async awaitEnd(deed: Deed, button: string): Promise<End> {
    const { rangeDialog, form } = this.form;
    const before = Date.now();
    let isAnswered = false;
    while (Date.now() < before + PATIENCE_MS) {
      await this.page.waitForTimeout(100);
      if (!isAnswered && (await rangeDialog.isVisible())) {
        isAnswered = true;
        const offered = await rangeDialog.getByRole('radio').count();
        // Guests cannot join the following ones.
        const choices = offered === ranges.length ? ranges : ranges.filter((_range, index) => index !== 1);
        // The others would go along, each to a day of its own.
        const [day = ''] = deed.opened.fields.get('when')?.values[0]?.split(' ') ?? [];
        const isDayMoved = deed.look.when && !deed.look.when.startsWith(day);
        deed.range = isDayMoved ? 'Только это событие' : this.dice.pick(choices);
        this.note(`answers "${deed.range}"`);
        await this.form.chooseRange(deed.range, button);
      }
      if (await this.alerts.last().isVisible()) {
        this.note(`hears "${await this.alerts.last().innerText()}"`);
        return 'failed';
      }
      if ((await form.count()) === 0) {
        this.note('sees it done');
        return 'done';
      }
      if (this.release && Date.now() > before + 2500) {
        if (!this.left && this.dice.percent(60)) return 'waits';
        this.release();
        this.release = undefined;
      }
    }
    throw new Error('The calendar never says how it ended');
  }

  private async leaveEarly(deed: Deed): Promise<void> {
    // Until the end is known, both may be.
    this.told.end(deed, false);
    if (this.dice.percent(20)) return this.reload();
    await this.leave();
    // A request ends with its web view.
    if (!this.hasPopups) this.left = deed;
  }

  /** The person's own events of a day, as a calendar shows them that has just been opened. */
  async readDay(day: string): Promise<string[]> {
    await this.phone.goTo(`/agenda/${Date.parse(`${day}T09:00+03:00`)}`);
    const rows = await this.agenda.day(toHeading(day)).getByRole('listitem').allInnerTexts();
    return rows.flatMap((row) => row.match(/Дело \d+/) ?? []).sort();
  }

  /** What was left on its way has arrived, or a toast says that it has not. */
  async hearOfLeft(): Promise<void> {
    this.release?.();
    this.release = undefined;
    const deed = this.left;
    this.left = undefined;
    if (!deed) return;
    await this.waitForQuiet();
    if (await this.alerts.last().isVisible()) {
      this.note(`hears of what was left: "${await this.alerts.last().innerText()}"`);
      await this.retryFromElsewhere(deed);
    } else {
      this.note('hears nothing of what was left');
      this.told.end(deed, true);
    }
  }

  private async retry(): Promise<boolean> {
    const retry = this.alerts.getByRole('button', { name: 'Повторить' }).last();
    if (!(await retry.isVisible())) return false;
    const toast = await retry.elementHandle();
    const isTapped = await retry.click({ timeout: 5000 }).then(
      () => true,
      () => false,
    );
    // Its time was over.
    if (!isTapped) return false;
    this.note('taps "Повторить"');
    // It still stands there while it fades, or goes with its web view.
    await toast?.waitForElementState('hidden').catch(() => undefined);
    return true;
  }

  /** The toast of what has failed outlives its page. */
  private async retryFromElsewhere(deed: Deed): Promise<void> {
    await this.host.repair();
    if (!this.hasPopups && this.dice.percent(60) && (await this.retry())) {
      await this.waitForQuiet();
      if (!(await this.alerts.last().isVisible())) return this.told.end(deed, true);
      this.note(`hears "${await this.alerts.last().innerText()}"`);
    }
    await this.closeAlerts();
  }

  /** Nothing is on its way to the calendar's server for a while. Offline mode always asks whether there is a network. */
  private async waitForQuiet(): Promise<void> {
    let count = -1;
    for (let isQuiet = false; !isQuiet; ) {
      const requests = (await this.host.read('request')).filter(({ name }) => name !== '/host/api');
      isQuiet = requests.length === count;
      count = requests.length;
      await this.page.waitForTimeout(2000);
    }
  }

  private async leave(failed?: Deed): Promise<void> {
    this.note('goes back');
    const { rangeDialog } = this.form;
    if (failed) await rangeDialog.waitFor({ state: 'hidden' });
    else await this.closeAlerts();
    // The question of a deletion that is on its way takes the first press.
    if (await rangeDialog.isVisible()) {
      await this.phone.pressBack();
      await rangeDialog.waitFor({ state: 'hidden' });
    }
    await this.phone.pressBack();
    const answer = this.form.getButton('Уйти');
    // Behind a question it has no role.
    while (await this.form.form.count()) {
      if (await answer.isVisible()) await answer.click();
      await this.page.waitForTimeout(100);
    }
    if (failed) await this.retryFromElsewhere(failed);
  }

  private async closeAlerts(): Promise<void> {
    const cross = this.alerts.getByRole('button', { name: 'Закрыть' });
    while (await cross.count()) {
      await cross
        .last()
        .click({ timeout: 2000 })
        .catch(() => undefined);
      await this.page.waitForTimeout(100);
    }
  }

  /** The same person has another phone. */
  private async letOtherDeviceChange(told: Told): Promise<void> {
    const isSame = (look: Look) =>
      ['title', 'when'].every((field) => told.fields.get(field)?.values[0] === look[field]);
    const found = (await readSights(this.host)).find(({ look }) => isSame(look));
    if (!found) return;
    const { uid, calendar, recurrenceID } = found.event;
    const place = `Дом ${++this.lastName}`;
    this.note(`  (another phone writes "${place}")`);
    await this.host.runElsewhere(
      `mutation ($uri: EventURI!, $event: UpdateEventInput!) {
        updateEvent(uri: $uri, recurrenceRange: ONE, event: $event) { uid }
      }`,
      {
        uri: { uid, calendar: calendar.uid, recurrenceID },
        event: { location: { location: { description: place } } },
      },
    );
    // What waits on this phone comes later.
    this.told.end(this.told.begin('change', told, 'Только это событие', { place }), !this.isOffline);
  }

  private async setTrouble(request: string): Promise<void> {
    if (this.isOffline && this.dice.percent(40)) {
      this.note('  (the network is gone)');
      return this.host.fail({ request: 'services', kind: 'drop' });
    }
    if (this.dice.percent(30)) return;
    if (this.dice.percent(30)) {
      this.note('  (the answer takes its time)');
      // A save waits for what was done to the same event before.
      const releaseLeft = this.release;
      const release = await this.host.hold(request);
      this.release = () => {
        releaseLeft?.();
        release();
      };
      return;
    }
    // The page sends some failed requests again by itself.
    const once = { request, times: this.dice.pick([1, 9]) };
    const trouble = this.dice.pick([
      { ...once, kind: 'lost-answer' },
      { ...once, kind: 'drop' },
      { ...once, kind: 'status', value: 500 },
      { ...once, kind: 'status', value: 502 },
      { request: 'services', kind: 'drop' },
    ]);
    this.note(`  (${Object.values(trouble).join(' ')})`);
    await this.host.fail(trouble);
  }

  private note(what: string): void {
    this.story.push(what);
  }
}

const describe = (look: Look) =>
  Object.entries(look)
    .map((pair) => pair.join(' '))
    .join(', ');
