export const messages = {
  timezone: { id: 'settings.timezone', defaultMessage: 'Часовой пояс' },
  cityPlaceholder: { id: 'settings.cityPlaceholder', defaultMessage: 'Введите название города' },
  noCities: { id: 'settings.noCities', defaultMessage: 'По вашему запросу ничего не найдено' },
  citiesNotLoaded: {
    id: 'settings.citiesNotLoaded',
    defaultMessage: 'Не удалось загрузить города. Попробуйте ещё раз',
  },
  offline: { id: 'settings.offline', defaultMessage: 'Оффлайн-режим' },
  offlineOn: { id: 'settings.offlineOn', defaultMessage: 'Включен' },
  offlineOff: { id: 'settings.offlineOff', defaultMessage: 'Выключен' },
  periodEditable: {
    id: 'settings.periodEditable',
    defaultMessage:
      'Установите период хранения событий. Период отсчитывается от сегодняшней даты в вашем регионе',
  },
  periodFixed: {
    id: 'settings.periodFixed',
    defaultMessage: 'Период хранения, отсчитывается от сегодняшней даты в вашем регионе',
  },
  pastEvents: { id: 'settings.pastEvents', defaultMessage: 'Прошедшие события' },
  futureEvents: { id: 'settings.futureEvents', defaultMessage: 'Будущие события' },
  months: { id: 'settings.months', defaultMessage: 'мес' },
  save: { id: 'settings.save', defaultMessage: 'Сохранить' },
  themes: { id: 'settings.themes', defaultMessage: 'Тема применяется к Почте и Календарю' },
  levelUp: { id: 'settings.levelUp', defaultMessage: 'Назад' },
} as const;
