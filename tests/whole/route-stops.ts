/*
 * Tells for each route how to get there and what proves that its screen is shown. A stop goes to
 * its route, does the few clicks that some views need, and returns a locator without checking it,
 * so the caller has to wait for it. Because the table is typed by the route names, a new route
 * does not compile until it has a stop. Most stops are a fixed path and a text; those about a
 * particular event first ask the host for it.
 */
import type { RouteName } from '../../src/navigation/templates';
import { findEvent, getEditRoute } from '../event-pages/server-events';
import { PlannerScreen } from '../screens/planner-screen';
import { TEST_NOW } from '../support/calendar-test';
import type { Stop } from './tour';

const LUNCH = 'Обед с Олегом';
const INVITATION = 'Показ новой версии';
/**
 * Encoded, the slashes of the link become %2F, so it stays a single segment of the import route.
 */
const TIMETABLE = encodeURIComponent('https://calendars.korvalo.example/timetable.ics');

function at(route: string, text: string | RegExp): Stop {
  // Nothing happens until the stop is called: at() only keeps the route and the text. The text may
  // be visible, a label or a placeholder, since some screens are best known by an empty field.
  return async ({ root, goTo }) => {
    await goTo(route);
    return root.getByText(text).or(root.getByLabel(text)).or(root.getByPlaceholder(text));
  };
}

/** No two neighbours show the same, so that a screen cannot pass for the next. */
export const routeStops: Record<RouteName, Stop> = {
  root: at('/', LUNCH),
  create: at('/create', 'Дата начала'),
  inbox: at('/inbox', INVITATION),
  notFound: at('/404', 'Тут нет события'),
  updates: at('/updates', INVITATION),
  async edit({ root, host, goTo }) {
    // The route is built from the event that the host holds at this moment, so the event must
    // exist before the stop is called.
    await goTo(getEditRoute(await findEvent(host, LUNCH)));
    // The search stays within the group of guests, so the same name elsewhere on the page does not
    // count.
    return root.getByRole('group', { name: 'Участники' }).getByText('Олег Белов');
  },
  agenda: at(`/agenda/${TEST_NOW}`, INVITATION),
  createCalendar: at('/calendar/create', 'Придумайте название'),
  dayEvents: at('/day/2027/3/17', LUNCH),
  tutorial: at('/tutorial', 'Выберите интересные события'),
  weekEvents: at('/week/2027/3/17', LUNCH),
  publicCalendars: at('/publicCalendars', 'Спорт'),
  editCalendar: at('/calendar/edit/WORK', 'Доступ к редактированию'),
  importCalendarLink: at('/calendar/importLink', 'Ссылка на календарь'),
  importCalendar: at(`/calendar/import/${TIMETABLE}`, 'Импортировать календарь'),
  draft: at('/draft', 'Здесь будут ваши черновики событий'),
  mlEvents: at(`/mlevents/${TEST_NOW}`, 'Доставка заказа'),
  settings: at('/settings?settings=open', 'Часовой пояс'),
  createEventSuggestions: at(`/templateEvents/${TEST_NOW}`, 'Не забыть позвонить'),
  congratulations: at('/congratulations?congratulationType=birthday', 'Сейчас как поздравим!'),
  year: at('/year/2027/3/17', 'Рассчитать отпускные'),
  calcVacation: at('/calcVacation', 'Ваши отпускные'),
  selectVacationDate: at('/selectVacationDate', 'Укажите зарплату'),
  async editEventOrganizer({ root, host, goTo }) {
    const { uid, calendar } = await findEvent(host, LUNCH);
    // URLSearchParams escapes what a uid may contain: an "@" is sent as %40.
    await goTo(`/editEventOrganizer?${new URLSearchParams({ uid, calendar: calendar.uid })}`);
    return root.getByRole('combobox', { name: 'Новый организатор' });
  },
  // The last: its panel stays open over whatever follows.
  calendars: at('/calendars', 'Настроить календарь «Работа»'),
};

/** Other faces of those routes. */
export const innerStops: Record<string, Stop> = {
  async invitation({ root, host, goTo }) {
    await goTo(getEditRoute(await findEvent(host, INVITATION)));
    return root.locator('#event-form').getByText('организатор');
  },
  async generalSettings({ root, goTo }) {
    await goTo('/settings?settings=open');
    // This view has no path here: it is reached by a click from the open settings.
    await root.getByRole('button', { name: 'Основные' }).click();
    return root.getByRole('textbox', { name: 'Будущие события' });
  },
  async roomPlanner({ root, goTo }) {
    const planner = new PlannerScreen(root);
    await goTo('/create');
    await planner.prompt.click();
    // Nobody else books it.
    await planner.getChip('Ладога').click();
    // The box must be there before the locator is handed over, as proof that the click on the room
    // has opened it.
    await planner.box.waitFor();
    return planner.done;
  },
  async timezoneSettings({ root, goTo }) {
    await goTo('/settings?settings=open');
    await root.getByRole('button', { name: 'Часовой пояс' }).click();
    // The button just clicked has the same name, so only the role tells the field from it.
    return root.getByRole('combobox', { name: 'Часовой пояс' });
  },
};

/** Without their flags these lead to the start. */
export const flaggedRoutes: readonly string[] = [
  'calcVacation',
  'congratulations',
  'draft',
  'editEventOrganizer',
  'mlEvents',
  'publicCalendars',
  'selectVacationDate',
  'settings',
  'updates',
  'weekEvents',
  'year',
] satisfies RouteName[];
