/*
 * Holds the Russian texts of the popups that decline, delete or change events, registered under
 * `rangeDialog`; the popups pass single entries to `formatMessage` while rendering, so the choice
 * of wording for one event, task or series stays with them.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('rangeDialog', {
  rangeOne: 'Только это событие',
  rangeFollowing: 'Это и последующие события',
  rangeAll: 'Все события',

  declineHeading: 'Отказ от события',
  declineReason: 'Причина отказа',
  decline: 'Отказаться',
  save: 'Сохранить',

  deleteEventHeading: 'Удаление события',
  deleteTaskHeading: 'Удаление задачи',
  deleteSeriesHeading: 'Удаление повторяющегося события',
  deleteReason: 'Причина удаления',
  delete: 'Удалить',

  editEventHeading: 'Изменение события',
  editTaskHeading: 'Изменение задачи',
  editSeriesHeading: 'Изменение повторяющегося события',
  editReason: 'Причина изменения события',
  edit: 'Изменить',
});
