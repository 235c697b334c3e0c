/*
 * Holds the Russian texts of the updates list; the first five keys are the kinds of change, so a
 * row's title is looked up by its kind.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('updates', {
  add: 'Новое событие',
  cancel: 'Отмена события',
  updateCall: 'Изменилась ссылка на звонок',
  updateTime: 'Изменилось время',
  updateLocation: 'Изменилось место',
  severalChanges: 'Изменилось событие',
  eventIsGone: 'Событие не существует',
  loadFailed: 'Не удалось загрузить обновления',
  empty: 'В{nbsp}событиях ничего не{nbsp}менялось,{lsep}пока всё по{nbsp}плану',
  goToCalendar: 'Перейти в календарь',
});
