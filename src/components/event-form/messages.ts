export const messages = {
  save: { id: 'form.save', defaultMessage: 'Сохранить' },
  networkAwaited: { id: 'form.networkAwaited', defaultMessage: 'Ждём сеть' },
  dataAwaited: { id: 'form.dataAwaited', defaultMessage: 'Загружаем данные' },
  cancel: { id: 'form.cancel', defaultMessage: 'Отменить' },
  reminderTab: { id: 'form.reminderTab', defaultMessage: 'Напоминание' },
  eventTab: { id: 'form.eventTab', defaultMessage: 'Событие' },
  addTravelCheckList: { id: 'form.addTravelCheckList', defaultMessage: 'Добавить чек-лист в поездку' },

  title: { id: 'form.title', defaultMessage: 'Название' },
  titleRequired: { id: 'form.titleRequired', defaultMessage: 'Название обязательно' },
  fromIntranet: { id: 'form.fromIntranet', defaultMessage: 'событие из Интранета' },
  emoji: { id: 'form.emoji', defaultMessage: 'Эмодзи' },
  noEmoji: { id: 'form.noEmoji', defaultMessage: 'Без эмодзи' },

  start: { id: 'form.start', defaultMessage: 'Начало' },
  end: { id: 'form.end', defaultMessage: 'Конец' },
  startDate: { id: 'form.startDate', defaultMessage: 'Дата начала' },
  startTime: { id: 'form.startTime', defaultMessage: 'Время начала' },
  endDate: { id: 'form.endDate', defaultMessage: 'Дата окончания' },
  endTime: { id: 'form.endTime', defaultMessage: 'Время окончания' },
  fullDay: { id: 'form.fullDay', defaultMessage: 'Весь день' },
  fullDayEvent: { id: 'form.fullDayEvent', defaultMessage: 'Событие на весь день' },
  fullDayTask: { id: 'form.fullDayTask', defaultMessage: 'Задача на весь день' },

  recurrence: { id: 'form.recurrence', defaultMessage: 'Повтор' },
  customRecurrence: { id: 'form.customRecurrence', defaultMessage: 'Другие настройки...' },
  description: { id: 'form.description', defaultMessage: 'Описание' },
  calendar: { id: 'form.calendar', defaultMessage: 'Календарь' },
  eventColor: { id: 'form.eventColor', defaultMessage: 'Цвет события' },

  taskPlaceholder: { id: 'form.taskPlaceholder', defaultMessage: 'Добавьте название задачи' },
  deleteTask: { id: 'form.deleteTask', defaultMessage: 'Удалить задачу' },

  warningsTitle: {
    id: 'form.warningsTitle',
    defaultMessage: 'Встреча не соответствует культуре Бизнес Юнита Korvalo',
  },
  startsToday: { id: 'form.startsToday', defaultMessage: 'Начало уже сегодня' },
  noTitle: { id: 'form.noTitle', defaultMessage: 'Нет названия' },
  noTitleAndDescription: { id: 'form.noTitleAndDescription', defaultMessage: 'Нет названия и описания' },
  noDescription: { id: 'form.noDescription', defaultMessage: 'Нет описания' },
  tooManyAttendees: { id: 'form.tooManyAttendees', defaultMessage: 'Больше {attendeesMaxCount} участников' },
};
