/*
 * Lets a simulated person hide, make, delete or leave calendars and choose a view through the
 * phone's own screens. Each act also updates the person's record of it (`hidden`, `calendars`,
 * `told` or `view`), and the judge later compares `calendars` with what the server has. None of
 * these deeds can be drawn while a form is open or there is trouble. Making, deleting and leaving
 * end by closing whatever still lies over the agenda.
 */
import { colleagues } from '../../../host/calendar/seed/people';
import { CalendarFormScreen } from '../../screens/calendar-form-screen';
import { Sidebar } from '../../screens/sidebar';
import type { Deeds } from './deed';
import { awaitView } from './judge';
import type { Person } from './person';

/**
 * These two are in every draw, so there is something to pick even when no calendar has been made.
 */
const hideable = ['Работа', 'Мой календарь'];

/** Those of the calendars that come and go. */
const findThere = ({ calendars }: Person, isOwn: boolean) =>
  [...calendars]
    .filter(([, calendar]) => calendar.isThere === true && calendar.isOwn === isOwn)
    .map(([title]) => title);

/** Its events go with it. Whoever else has a calendar that is left goes on having it. */
const remove = (isOwn: boolean, weight: number): Deeds[string] => ({
  // Two calendars of one's own at weight 4 give 8, and none gives 0, so `act` has at least one
  // title to pick from.
  weigh: (person) => (person.form || person.trouble ? 0 : weight * findThere(person, isOwn).length),
  async act(person) {
    const { phone, lots, calendars, told } = person;
    const title = lots.pick(findThere(person, isOwn));
    person.note(`${isOwn ? 'deletes' : 'leaves'} the calendar "${title}"`);
    const sidebar = new Sidebar(phone);
    await sidebar.open();
    await sidebar.button(`Настроить календарь «${title}»`).click();
    await new CalendarFormScreen(phone.calendar).delete();
    await sidebar.calendar(title).waitFor({ state: 'detached' });
    const others = isOwn ? [] : (calendars.get(title)?.others ?? []);
    // The entry stays, with `isThere` false, because the judge goes through `calendars` and can
    // only notice a deleted one that came back if its title is still listed.
    calendars.set(title, { others, isThere: false, isOwn });
    told.forgetCalendar(title);
    await goToAgenda(person);
  },
});

/** From whatever lies over the agenda. */
async function goToAgenda({ phone, screen }: Person): Promise<void> {
  const cover = phone.calendar.getByRole('dialog').or(new CalendarFormScreen(phone.calendar).title);
  const leave = screen.getButton('Уйти');
  // Gives up quietly after 8 rounds, even if something still covers the agenda.
  for (let times = 0; (await cover.count()) > 0 && times < 8; times++) {
    if (await leave.isVisible()) await leave.click();
    else await phone.pressBack();
    // What was just left needs a moment to go. Counted too early, it would bring on one more step
    // back.
    await phone.page.waitForTimeout(700);
  }
}

export const calendarDeeds: Deeds = {
  'hides or shows a calendar': {
    weigh: ({ form, trouble }) => (form || trouble ? 0 : 4),
    async act(person) {
      const { phone, lots, hidden } = person;
      const title = lots.pick([...hideable, ...findThere(person, true), ...findThere(person, false)]);
      // `delete` gives true only for a title that was hidden, so `isShown` tells how it was before
      // the tap. For "Работа" not yet hidden, it is true: the title joins `hidden` and its box is
      // unchecked.
      const isShown = !hidden.delete(title);
      if (isShown) hidden.add(title);
      person.note(`${isShown ? 'hides' : 'shows'} the calendar "${title}"`);
      const sidebar = new Sidebar(phone);
      await sidebar.open();
      await sidebar.calendar(title).setChecked(!isShown);
      await phone.pressBack();
      await sidebar.panel.waitFor({ state: 'hidden' });
    },
  },

  'makes a calendar': {
    weigh: ({ form, trouble }) => (form || trouble ? 0 : 4),
    async act(person) {
      const { phone, lots, calendars, page } = person;
      const title = person.word('Календарь');
      const others = lots.percent(50) ? [colleagues.olga.email] : [];
      const [sidebar, form] = [new Sidebar(phone), new CalendarFormScreen(phone.calendar)];
      person.note(`makes the calendar "${title}"${others.map((email) => ` and shares it with ${email}`)}`);
      await sidebar.open();
      await sidebar.button('Добавить календарь: Личные').click();
      await form.title.fill(title);
      for (const email of others) await form.invite('Только просмотр', email);
      await form.submit('Добавить');
      // The map holds this same object, so setting `made.isThere` below changes the entry too.
      const made = { others, isThere: false as boolean | 'unsure', isOwn: true };
      calendars.set(title, made);
      const isMade = () => sidebar.calendar(title).isVisible();
      while (!(await isMade()) && !(await person.hear())) await page.waitForTimeout(100);
      // Looks once more, as the calendar may have appeared while the person was listening. With
      // 'unsure' the judge accepts none or one of it, and `findThere` passes it over.
      made.isThere = (await isMade()) || 'unsure';
      person.note(made.isThere === true ? 'sees it made' : 'gives it up');
      await goToAgenda(person);
    },
  },

  'deletes a calendar': remove(true, 4),
  'leaves the calendar of a colleague': remove(false, 1),

  'chooses a view': {
    weigh: ({ form, trouble }) => (form || trouble ? 0 : 4),
    async act(person) {
      person.view = person.view === 'День' ? 'Расписание' : 'День';
      person.note(`chooses the view "${person.view}"`);
      await person.phone.chooseInMenu(person.view);
      // Nobody restarts the phone before they have seen it.
      await awaitView(person);
    },
  },
};
