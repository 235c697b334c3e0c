/*
 * Holds the Russian texts of the event form under the `form` scope: field names, loading states,
 * recurrence, tasks and the warnings about a meeting. Some serve as accessible names too, as
 * `description` does for the rich text editor.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * `{attendeesMaxCount}` in `tooManyAttendees` is a placeholder, so its name must match the
 * parameter given by the caller; with 50 the text reads "Больше 50 участников". The other texts
 * take no parameters.
 */
export const messages = defineMessages('form', {
  save: 'Сохранить',
  networkAwaited: 'Ждём сеть',
  dataAwaited: 'Загружаем данные',
  dataMissing: 'Данные не загрузились. Повторить',
  cancel: 'Отменить',
  reminderTab: 'Напоминание',
  eventTab: 'Событие',
  addTravelCheckList: 'Добавить чек-лист в поездку',
  allDeliveries: 'Все доставки',

  title: 'Название',
  titleRequired: 'Название обязательно',
  fromIntranet: 'событие из Интранета',
  emoji: 'Эмодзи',
  noEmoji: 'Без эмодзи',

  start: 'Начало',
  end: 'Конец',
  startDate: 'Дата начала',
  startTime: 'Время начала',
  endDate: 'Дата окончания',
  endTime: 'Время окончания',
  fullDay: 'Весь день',
  fullDayEvent: 'Событие на весь день',
  fullDayTask: 'Задача на весь день',

  recurrence: 'Повтор',
  customRecurrence: 'Другие настройки...',
  description: 'Описание',
  calendar: 'Календарь',
  eventColor: 'Цвет события',

  taskPlaceholder: 'Добавьте название задачи',
  deleteTask: 'Удалить задачу',

  warningsTitle: 'Встреча не соответствует культуре Бизнес Юнита Korvalo',
  startsToday: 'Начало уже сегодня',
  noTitle: 'Нет названия',
  noTitleAndDescription: 'Нет названия и описания',
  noDescription: 'Нет описания',
  tooManyAttendees: 'Больше {attendeesMaxCount} участников',
});
