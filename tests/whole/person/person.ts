import type { CDPSession, FrameLocator, Locator, Page } from '@playwright/test';
import { colleagues } from '../../../host/calendar/seed/people';
import { AgendaScreen } from '../../screens/agenda-screen';
import { AttendeesRow } from '../../screens/attendees-row';
import { EventPageScreen } from '../../screens/event-page-screen';
import type { Phone } from '../../screens/phone';
import type { TestHost } from '../../support/native-host';
import type { Traffic } from '../../support/traffic';
import { Lots } from './lots';
import type { Look } from './server-sights';
import { readGuests } from './shown-guests';
import { movesDay, type Range, type Told, type ToldEvents, type Wish } from './told-events';

/** Nobody waits for a spinner any longer. */
const PATIENCE_MS = 40_000;

const ranges: readonly Range[] = ['Только это событие', 'Это и последующие события', 'Все события'];

export const hoursFromHome: Record<string, number> = {
  'Europe/Moscow': 0,
  'Europe/Kaliningrad': -1,
  'Asia/Vladivostok': 7,
};

const addHours = (when: string, hours: number) =>
  when.replace(/(\S+) (\d\d:\d\d)/g, (_all, day: string, time: string) =>
    new Date(Date.parse(`${day}T${time}Z`) + hours * 3_600_000).toISOString().slice(0, 16).replace('T', ' '),
  );

/** How a person lives, as they would tell it. */
export interface Life {
  /** Forms open in web views of their own. */
  hasPopups: boolean;
  /** Changes are kept on the phone while there is no network. */
  isOffline: boolean;
  /** The server has never heard of them. */
  isNewcomer: boolean;
  /** A new event that is left can be kept as a draft. */
  hasDrafts: boolean;
  /** There are meeting rooms to be booked. */
  hasRooms: boolean;
}

/** A form that the person has in front of them. */
export interface OpenForm {
  told: Told;
  kind: 'make' | 'change';
  /** What they have typed, as it should read once it is saved. */
  look: Look;
  /** The last "Save", while nothing is said of it yet. */
  onItsWay?: Wish;
  /** What the form says has failed. */
  failed: Wish[];
  /** It cannot be saved with its room. */
  isRoomTaken?: boolean;
  /** What others have changed there is said to have stayed. */
  hasGivenWay?: boolean;
  /** It is said to be a copy that lacks something. */
  isIncomplete?: boolean;
}

const findAlerts = (view: FrameLocator) =>
  view
    .locator('[aria-live=polite]')
    .getByRole('alert')
    .filter({ hasNotText: /синхронизирова|Событие удалили/ });

/** Somebody who uses the calendar through its screens, and remembers what it says. */
export class Person {
  /** For the report of a failure. */
  readonly story: string[] = [];
  /** The throws of this step. */
  lots = new Lots('');
  form: OpenForm | undefined;
  /** The toasts that offer to try something again. */
  offers = 0;
  /** The titles of calendars that the person does not want to see. */
  readonly hidden = new Set<string>();
  /** Those that the person makes or may leave, by their titles, and who else has them. */
  readonly calendars = new Map<string, { isThere: boolean | 'unsure'; others: string[]; isOwn: boolean }>([
    ['Команда', { isThere: true, others: [colleagues.oleg.email], isOwn: false }],
  ]);
  /** What was kept of events that are not saved yet. */
  drafts = new Map<Told, Look>();
  /** The view in which the calendar opens. */
  view: 'Расписание' | 'День' = 'Расписание';
  /** What is wrong with the network just now, or with the phone. */
  trouble: string | undefined;
  /** Let requests go on that are held up. */
  readonly held: (() => void)[] = [];
  /** Where the phone is. What the person remembers goes by the clock at home. */
  zone = 'Europe/Moscow';
  /** An event that is in the calendar was not to be found. */
  findsNothing = false;
  isNextDay = false;
  isReleased = false;
  /** How long the last start has taken: a busy machine needs more time for everything. */
  startMs = 0;
  /** The web view on top. */
  readonly top: FrameLocator;
  readonly agenda: AgendaScreen;
  readonly screen: EventPageScreen;
  readonly people: AttendeesRow;
  readonly alerts: Locator;
  /** Where a form had just closed by itself, "back" leads there. */
  readonly mail: Locator;
  private clock: CDPSession | undefined;
  private step = 0;
  private readonly born = Date.now();

  constructor(
    readonly page: Page,
    readonly phone: Phone,
    readonly host: TestHost,
    readonly told: ToldEvents,
    readonly life: Life,
    readonly traffic: Traffic,
  ) {
    this.top = page.locator('iframe[name="calendar"], iframe[name^="popup"]').last().contentFrame();
    this.agenda = new AgendaScreen(phone.calendar);
    this.screen = new EventPageScreen(this.top);
    this.people = new AttendeesRow(this.top);
    this.alerts = findAlerts(this.top);
    this.mail = page.locator('.screen.mail');
  }

  async switchPhoneOn(): Promise<void> {
    const before = Date.now();
    await this.phone.open();
    this.startMs = Date.now() - before;
  }

  /** The calendar opens again in the view in which it was left. */
  async openAgenda(day: string): Promise<void> {
    this.view = 'Расписание';
    await this.phone.goTo(`/agenda/${Date.parse(`${day}T09:00+03:00`)}`);
  }

  begin(seed: number, step: number): void {
    this.step = step;
    this.lots = new Lots(`${seed} ${step}`);
  }

  note(what: string): void {
    this.story.push(
      `${String(Math.round((Date.now() - this.born) / 1000)).padStart(4)}s ${String(this.step).padStart(3)} ${what}`,
    );
  }

  async setZone(zone: string): Promise<void> {
    this.zone = zone;
    // Another session could not change what this one has set.
    this.clock ??= await this.page.context().newCDPSession(this.page);
    await this.clock.send('Emulation.setTimezoneOverride', { timezoneId: zone });
  }

  /** An event's time by the phone's clock. */
  toPhoneTime(when: string): string {
    return addHours(when, hoursFromHome[this.zone] ?? 0);
  }

  /** The time in the open form, by the clock at home. */
  async readRange(): Promise<string> {
    return addHours(await this.screen.readRange(), -(hoursFromHome[this.zone] ?? 0));
  }

  /** Beside the rooms, the row of a place comes when it is asked for. */
  async typePlace(place: string): Promise<void> {
    const prompt = this.screen.getButton('Укажите место');
    // On a slow network it takes the place of the field only once the rooms are known.
    const fill = async () => {
      if (await prompt.isVisible()) await prompt.tap();
      await this.screen.place.fill(place, { timeout: 5000 });
    };
    await fill().catch(fill);
  }

  async readPlace(): Promise<string> {
    const { place } = this.screen;
    return (await place.isVisible()) ? place.inputValue() : '';
  }

  /** A text that nobody has written yet. */
  word(kind: string): string {
    return `${kind} ${100 + this.step}`;
  }

  returnToCalendar(): Promise<void> {
    return this.phone.glass.getByRole('button', { name: 'Календарь', exact: true }).click();
  }

  /** Sees what has changed on the screen since. */
  async lookAround(): Promise<void> {
    if (await this.mail.isVisible()) await this.returnToCalendar();
    const { form } = this;
    const isClosed = (await this.screen.form.count()) === 0;
    if (form && isClosed && (await this.top.getByRole('heading', { name: 'Тут нет события' }).isVisible())) {
      this.note('sees that it is gone, and goes back');
      this.form = undefined;
      await this.phone.pressBack();
    } else if (form?.onItsWay && (await this.phone.alert.isVisible()))
      await this.leaveToDrafts(form.onItsWay);
    else if (form && isClosed) {
      this.form = undefined;
      const failed = form.failed.at(-1);
      if (!form.onItsWay && !failed) throw new Error('The form has closed by itself');
      this.note('sees it saved');
      // Whoever tries again from the form saves all that stands there.
      this.confirm(
        form.onItsWay ?? this.told.begin(form.kind, form.told, failed?.range ?? 'Все события', form.look),
      );
      if (form.hasGivenWay) this.told.allowOthers();
    }
    await this.hear();
    const offers = await this.countOffers();
    // Whoever has read a toast, and lets it go, knows that nothing came of it.
    if (offers < this.offers) for (const wish of this.told.open) wish.isGivenUp = true;
    this.offers = offers;
  }

  countOffers(): Promise<number> {
    return this.alerts.getByRole('button', { name: 'Повторить' }).count();
  }

  /** Also beneath a form that has a web view of its own. */
  async hasOffers(): Promise<boolean> {
    const beneath = findAlerts(this.phone.calendar).getByRole('button', { name: 'Повторить' });
    return this.offers > 0 || (await beneath.count()) > 0;
  }

  /** Waits until a form has all that it will have: without a network that is less, or no form at all. */
  async awaitForm(): Promise<boolean> {
    const { title, addReminder } = this.screen;
    const failure = this.phone.glass.locator('.screen').last().getByRole('alert');
    // A web view of its own starts as slowly as the phone.
    await title
      .or(failure)
      .first()
      .waitFor({ timeout: PATIENCE_MS + this.startMs });
    if (await failure.isVisible()) {
      this.note(`sees "${(await failure.innerText()).replace(/\s+/g, ' ')}", and goes back`);
      if (!this.trouble) throw new Error('A form does not open, though nothing is in the way');
      await this.phone.pressBack();
      return false;
    }
    if (this.trouble) await addReminder.waitFor({ timeout: 3000 }).catch(() => undefined);
    else await addReminder.waitFor();
    return true;
  }

  /** Reads the toasts that have come since, and tells whether there were any. They may be about what is just being done. */
  async hear(doing?: Wish): Promise<boolean> {
    const news = await this.alerts.and(this.top.locator(':not([data-heard])')).all();
    for (const alert of news) {
      const text = await alert.innerText({ timeout: 5000 }).catch(() => '');
      this.note(`hears "${text.replace(/\s+/g, ' ')}"`);
      // A deletion, or what has not been sent, is not always offered again.
      const asked = this.form?.onItsWay;
      const isOver = asked?.kind === 'delete' || text.startsWith('Подключитесь');
      if (asked && isOver && !text.includes('Повторить')) asked.isGivenUp = true;
      // Also of an event whose form has been left meanwhile.
      if (/^(Не смогли|Подключитесь к интернету, чтобы) удалить событие/.test(text))
        for (const wish of this.told.open) if (wish.kind === 'delete') wish.isGivenUp = true;
      // It was to other hours.
      if (text.includes('Ответьте на приглашение ещё раз'))
        for (const wish of [...this.told.open, doing]) if (wish?.look.answer) wish.isGivenUp = true;
      if (/^Сохранено(,| не всё)/.test(text)) {
        this.told.allowOthers();
        // It may come before the form has closed.
        if (this.form) this.form.hasGivenWay = true;
      }
      if (this.form && text.startsWith('Событие скопировано не полностью')) this.form.isIncomplete = true;
      if (/^Не удалено/.test(text)) this.told.allowKept(text);
      await alert
        .evaluate((element) => element.setAttribute('data-heard', ''), null, { timeout: 5000 })
        .catch(() => undefined);
    }
    if (news.length > 0 && this.form?.onItsWay && !(await this.isStillSaving())) {
      this.form.failed.push(this.form.onItsWay);
      this.form.onItsWay = undefined;
    }
    return news.length > 0;
  }

  /** A toast may tell of another event. */
  private async isStillSaving(): Promise<boolean> {
    const title = await this.screen.title.elementHandle({ timeout: 1000 }).catch(() => null);
    const ended = title?.waitForElementState('enabled', { timeout: 1000 });
    return (
      (await ended?.then(
        () => false,
        () => title?.isDisabled().catch(() => false) ?? false,
      )) ?? false
    );
  }

  /** Taps "Save", or what stands for it, and looks until the screen says how it ended. */
  async submit(form: OpenForm, tap: () => Promise<void>): Promise<void> {
    if (form.look.when) form.look.when = await this.readRange();
    if (form.kind === 'make' && (await this.screen.calendar.isVisible()))
      form.look.calendar ??= await this.screen.readChoice(this.screen.calendar);
    await this.hear();
    // Whoever knows that some are missing invites those who stand there.
    if (form.isIncomplete) Object.assign(form.look, await readGuests(this.people, form.look));
    const range = form.failed.at(-1)?.range ?? (form.kind === 'make' ? 'Все события' : 'Только это событие');
    const wish = this.told.begin(form.kind, form.told, range, form.look);
    form.onItsWay = wish;
    // Nobody can save what the calendar does not know enough for, as after a start without a network.
    const isReady =
      (await this.screen.save.isEnabled()) && !(await this.screen.save.innerText()).includes('Повторить');
    if (this.trouble && !isReady) {
      form.onItsWay = undefined;
      return this.note('cannot save it');
    }
    if (await this.seesRoomTaken()) return;
    await tap();
    await this.awaitEnd(wish, 'Изменить');
  }

  private confirm(wish: Wish): void {
    this.told.confirm(wish);
    if (this.life.isOffline && this.trouble) this.told.unsent.push(wish);
    this.drafts.delete(wish.opened);
  }

  private async seesRoomTaken(): Promise<boolean> {
    const { form, life, screen } = this;
    const refusal = screen.form.getByText(/переговорная занята|Расписание переговорной не загрузилось/);
    if (!form || !life.hasRooms || !(await refusal.isVisible())) return false;
    this.note('sees that the room cannot be had');
    form.onItsWay = undefined;
    form.isRoomTaken = true;
    return true;
  }

  /** Answers what the calendar asks, until it says how the wish ended. With a held request that may be never. */
  async awaitEnd(
    wish: Wish,
    button: string,
    isDone = async () => (await this.screen.form.count()) === 0,
  ): Promise<void> {
    const { rangeDialog } = this.screen;
    const before = Date.now();
    let isAnswered = false;
    while (Date.now() < before + PATIENCE_MS) {
      await this.page.waitForTimeout(250);
      if (!isAnswered && (await rangeDialog.isVisible())) {
        isAnswered = true;
        wish.range = await this.chooseRange(wish, button);
      }
      if (await this.hear(wish)) return this.told.doubt(wish);
      if (wish.kind !== 'delete' && (await this.seesRoomTaken())) return;
      if (await this.phone.alert.isVisible()) return this.leaveToDrafts(wish);
      if (await isDone()) {
        this.note('sees it done');
        if ((await this.screen.form.count()) === 0) this.form = undefined;
        return this.confirm(wish);
      }
      // An answer that the phone itself can keep is over soon, whatever the toast says.
      const isToldToWait =
        (await this.screen.getButton('Ждём сеть').isVisible()) ||
        (!this.life.isOffline && (await this.top.getByText('Ждём сеть, чтобы отправить ответ').isVisible()));
      if (isToldToWait || (this.held.length > 0 && Date.now() > before + 2500)) {
        this.note(isToldToWait ? 'sees that it waits for the network' : 'still waits');
        return this.told.doubt(wish);
      }
    }
    throw new Error('The calendar never says how it ended');
  }

  /** The phone asks whether a new event is to be a draft. The form closes with the answer. */
  private async answerAboutDraft(): Promise<void> {
    const { alert } = this.phone;
    const isKept = this.lots.percent(60);
    this.note(
      `hears "${(await alert.innerText()).replace(/\s+/g, ' ')}", and ${isKept ? 'does so' : 'does not'}`,
    );
    await alert.getByRole('button', { name: isKept ? /^Сохранить/ : 'Не сохранять' }).click();
    await alert.waitFor({ state: 'hidden' });
    if (isKept && this.form) this.drafts.set(this.form.told, this.form.look);
  }

  private async leaveToDrafts(wish: Wish): Promise<void> {
    this.told.doubt(wish);
    wish.isGivenUp = true;
    wish.hasNoToast = true;
    await this.answerAboutDraft();
    await this.screen.form.waitFor({ state: 'detached' });
    this.form = undefined;
  }

  private async chooseRange(wish: Wish, button: string): Promise<Range> {
    const offered = await this.screen.rangeDialog.getByRole('radio').count();
    // Guests cannot join the following ones.
    const choices = offered === ranges.length ? ranges : ranges.filter((_range, index) => index !== 1);
    const range = movesDay(wish.opened, wish.look) ? 'Только это событие' : this.lots.pick(choices);
    this.note(`answers "${range}"`);
    await this.screen.chooseRange(range, button);
    return range;
  }

  /** Goes back from a form, whatever that asks. */
  async leave(): Promise<void> {
    const { form } = this;
    const { rangeDialog } = this.screen;
    // The question of a deletion that is on its way takes the first press.
    if (await rangeDialog.isVisible()) {
      await this.phone.pressBack();
      await rangeDialog.waitFor({ state: 'hidden' });
    }
    await this.phone.pressBack();
    const answer = this.screen.getButton('Уйти');
    let isAsked = false;
    let pressedAt = Date.now();
    const drafts = [...this.drafts];
    // Behind a question it has no role.
    while ((await this.screen.form.count()) || (await this.phone.alert.isVisible())) {
      // A phone that is too busy to keep a draft says so, and the form stays.
      if (Date.now() > pressedAt + PATIENCE_MS) {
        await this.phone.pressBack();
        pressedAt = Date.now();
      }
      if (await answer.isVisible()) {
        isAsked = true;
        await answer.click({ timeout: 5000 }).catch(() => undefined);
      }
      if (await this.phone.alert.isVisible()) {
        // What was answered before has come to nothing.
        this.drafts = new Map(drafts);
        await this.answerAboutDraft();
      }
      await this.page.waitForTimeout(100);
    }
    this.note(isAsked ? 'goes back, and leaves what was typed' : 'goes back');
    this.form = undefined;
    if (!form) return;
    // A failed save has the earlier ones of its event in it.
    const failed = form.failed.flatMap((wish) => [wish, ...wish.shown]);
    const mayEnd = [...failed, ...(form.onItsWay && this.life.hasPopups ? [form.onItsWay] : [])];
    for (const wish of mayEnd) wish.isGivenUp = true;
    // The phone may have kept it all the same.
    if (form.onItsWay && this.life.isOffline) this.told.unsent.push(form.onItsWay);
  }

  /** The app tells its web views that there is something new, and the browser that there is a network. */
  async push(): Promise<void> {
    for (const frame of this.page.frames().slice(1))
      await frame
        .evaluate(() => {
          window.dispatchEvent(new Event('online'));
          window.hostView?.deliver('Poll');
        })
        .catch(() => undefined);
  }

  /** Closes the toasts. What they offer is not wanted any more. */
  async closeOffers(): Promise<void> {
    const cross = this.alerts.getByRole('button', { name: 'Закрыть' });
    for (const wish of this.told.open) wish.isGivenUp = true;
    while (await cross.count()) {
      await cross
        .last()
        .click({ timeout: 2000 })
        .catch(() => undefined);
      await this.page.waitForTimeout(100);
    }
    this.offers = 0;
  }

  /** Nothing is on its way to the servers any more. */
  async waitForQuiet(): Promise<void> {
    for (const release of this.held.splice(0)) release();
    if (!this.trouble) this.findsNothing = false;
    // While any is held, the browser keeps no file, and each start costs twice as much.
    await this.page.unrouteAll({ behavior: 'wait' });
    await this.traffic.waitForQuiet();
    await this.lookAround();
  }
}
