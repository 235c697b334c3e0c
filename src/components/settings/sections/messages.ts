/*
 * Defines the Russian texts used by the settings sections. Of the two period texts, periodEditable
 * asks the user to set the storage period, while periodFixed merely states it, for a configuration
 * where the fields are locked.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('settings', {
  timezone: 'Часовой пояс',
  cityPlaceholder: 'Введите название города',
  noCities: 'По вашему запросу ничего не найдено',
  citiesNotLoaded: 'Не удалось загрузить города. Попробуйте ещё раз',
  offline: 'Оффлайн-режим',
  offlineOn: 'Включен',
  offlineOff: 'Выключен',
  periodEditable:
    'Установите период хранения событий. Период отсчитывается от сегодняшней даты в вашем регионе',
  periodFixed: 'Период хранения, отсчитывается от сегодняшней даты в вашем регионе',
  pastEvents: 'Прошедшие события',
  futureEvents: 'Будущие события',
  months: 'мес',
  save: 'Сохранить',
  themes: 'Тема применяется к Почте и Календарю',
  levelUp: 'Назад',
});
