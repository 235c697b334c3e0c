/*
 * Tells how to bring up each dialog of the calendar and by which text to know that it is there. A
 * stop takes the tour, performs the clicks that lead to its dialog and returns a locator, the
 * sign, for the caller to wait for. `screenDialogStops` reach their dialogs through the app's own
 * screens, mostly by way of `openForm`, while `galleryDialogStops` press a button in a section of
 * the gallery that the caller has opened beforehand. The two tables complement each other: what
 * the first leaves out, the type of the second demands.
 */
import { occasionalFeatures } from '../../host/server/occasional-features';
import type { CalendarModalId, ModalId } from '../../src/ui/modals/modal-ids';
import { findEvent, getEditRoute } from '../event-pages/server-events';
import { AttachmentsScreen } from '../screens/attachments-screen';
import { AttendeesRow } from '../screens/attendees-row';
import { PlannerScreen } from '../screens/planner-screen';
import type { Stop, Tour } from './tour';

/** What the dialogs need beyond the full profile. */
export const dialogFeatures = {
  ...occasionalFeatures.bookingForm.keys,
  ...occasionalFeatures.callPlugin.keys,
  'confrooms-using-calendar-form': false,
  'disable-cloud-la': false,
  'open-in-new-webview-enabled': false,
};

/**
 * Returns a locator without waiting, so the dialog may still be on its way. Text and placeholder
 * may both match, and a caller that needs one element has to narrow it down.
 */
const find = ({ root }: Tour, text: string) =>
  root.getByRole('dialog').getByText(text).or(root.getByRole('dialog').getByPlaceholder(text));

async function openForm({ root, host, goTo }: Tour, title?: string): Promise<AttachmentsScreen> {
  const form = new AttachmentsScreen(root);
  // The form before it has to go first, also with what was typed there.
  await goTo('/404');
  const leave = root.getByRole('button', { name: 'Уйти' });
  const elsewhere = root.getByText('Тут нет события');
  // Either the question about unsaved input or the empty page comes first. `isVisible` does not
  // wait, so it would miss a question still to come if this line did not wait for one of the two.
  await leave.or(elsewhere).waitFor();
  if (await leave.isVisible()) await leave.click();
  await elsewhere.waitFor();
  // Of a series the second occurrence: the first leaves less to choose.
  const event = title && (await findEvent(host, title, 1).catch(() => findEvent(host, title)));
  // Without a title there is no event, and an empty form opens. An event that has no second
  // occurrence makes the first search fail, and the plain search takes over; if that fails too, so
  // does the stop.
  await goTo(event ? getEditRoute(event) : '/create');
  return form;
}

/**
 * Builds a stop that opens a fresh form, lets `open` do the steps up to the dialog, and returns
 * the sign found by `text`. An undefined `title` stands for a new event.
 */
function fromForm(
  title: string | undefined,
  open: (form: AttachmentsScreen, tour: Tour) => Promise<void>,
  text: string,
): Stop {
  return async (tour) => {
    await open(await openForm(tour, title), tour);
    return find(tour, text);
  };
}

/**
 * The order counts, as a walk takes the stops from top to bottom: the first one goes nowhere and
 * relies on the page as it started. `satisfies` keeps the exact keys, which `GalleryDialogId`
 * subtracts; an annotation with `Partial<Record>` would make it subtract all of `ModalId`.
 */
export const screenDialogStops = {
  // It comes by itself at the start, on a device in another zone.
  UPDATE_TIMEZONE_SUGGEST: async (tour) => find(tour, 'Обновить часовой пояс?'),
  CLOUD_LICENSE: fromForm(undefined, (form) => form.attach(['a.txt', 'a']), 'Сохраняйте файлы в Облаке'),
  CONFROOM_BOOKING_FORM: fromForm(
    undefined,
    (_, { root }) => new PlannerScreen(root).prompt.click(),
    'Тема брони',
  ),
  TRUECONF_PLUGIN: async (tour) => {
    const form = await openForm(tour);
    await form.choose(form.form.getByRole('combobox', { name: 'Создать' }), 'TrueConf');
    // The content sits in an iframe, where `find` would not look, so the sign is taken from the
    // frame.
    return tour.root.frameLocator('iframe[title="Встреча в TrueConf"]').getByText('Создать конференцию');
  },
  custom_reminders_popup: fromForm(
    undefined,
    (form) => form.choose(form.reminderTimes.first(), 'другое...'),
    'Время напоминания',
  ),
  EVENT_ORGANIZER_CHANGE_FROM_ATTENDEES_RIGHTS_MENU: fromForm(
    'Обед с Олегом',
    (_, { root }) => new AttendeesRow(root).chooseFromMenu('Права участников', 'Сменить организатора'),
    'Передать права',
  ),
  delete_recurrence_popup: fromForm(
    'Английский',
    (form) => form.chooseFromMenu('Удалить'),
    'Удаление повторяющегося события',
  ),
  react_event_recurrence_popup: fromForm(
    'Встреча команды',
    (form) => form.getButton('Не иду').click(),
    'Только это событие',
  ),
  edit_recurrence_popup: fromForm(
    'Английский',
    async (form) => {
      // The question about the series comes on saving a change, so the title is altered first.
      await form.title.fill('Немецкий');
      await form.save.click();
    },
    'Изменение повторяющегося события',
  ),
  // The last: the panel beneath it stays open.
  async DROPDOWN_SHARE(tour) {
    await tour.goTo('/calendars');
    await tour.root.getByRole('button', { name: 'Поделиться календарём «Работа»' }).click();
    return find(tour, 'Совместный доступ');
  },
} satisfies Partial<Record<ModalId, Stop>>;

/**
 * Goes to no address: the right section of the gallery has to be open already. The exact name
 * keeps a button with a longer label from matching as well.
 */
function fromButton(name: string, text: string): Stop {
  return async (tour) => {
    await tour.root.getByRole('button', { name, exact: true }).click();
    return find(tour, text);
  };
}

const importByLink = fromButton('Импорт по ссылке', 'Продолжить');

/**
 * A new modal id without a stop in either table fails to compile here, since the record below
 * needs every id that is left.
 */
type GalleryDialogId = Exclude<ModalId | CalendarModalId, keyof typeof screenDialogStops>;

/** By the section of the gallery that has them. */
export const galleryDialogStops: Record<GalleryDialogId, [section: string, Stop]> = {
  create_alternative_time_suggest_popup: [
    'alternative-time',
    fromButton('Предложить другое время', 'Отправить'),
  ],
  custom_recurrence_popup: ['recurrence', fromButton('Настроить повторы', 'Настройки повторов')],
  decline_recurrence_popup: ['recurrence', fromButton('Отказаться с причиной', 'Причина отказа')],
  add_import_calendar_link_popup: ['calendar-dialogs', importByLink],
  add_import_calendar_popup: [
    'calendar-dialogs',
    async (tour) => {
      // The sign of the first dialog is its button for going on, so it can be clicked to reach the
      // second.
      const next = await importByLink(tour);
      await tour.root.getByRole('textbox').fill('https://calendars.korvalo.example/timetable.ics');
      await next.click();
      return find(tour, 'Импортировать календарь');
    },
  ],
  create_calendar_popup: ['calendar-dialogs', fromButton('Новый календарь', 'Только просмотр')],
  decline_comment_popup: ['calendar-dialogs', fromButton('Причина отказа', 'Отказ от события')],
  delete_comment_popup: ['calendar-dialogs', fromButton('Причина удаления', 'Удаление события')],
  edit_calendar_popup: ['calendar-dialogs', fromButton('Настройки календаря', 'Только просмотр')],
  edit_comment_popup: ['calendar-dialogs', fromButton('Причина изменения', 'Изменение события')],
  show_again_popup: ['calendar-dialogs', fromButton('Больше не показывать', 'Перед печатью')],
  SPEC_PROJECT_ZIRE: ['calendar-dialogs', fromButton('Промокоды', 'промокод')],
  subscribe_calendar_popup: ['calendar-dialogs', fromButton('Подписка', 'Праздники России')],
};
