/*
 * Texts for editing and deleting a calendar; deleteWarning is for the owner, whose deletion
 * removes the events for everybody, and leaveWarning for anybody else.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('editCalendar', {
  deleteOffline: 'Подключитесь к интернету, чтобы удалить календарь',
  deleteFailed: 'Не смогли удалить календарь',
  deleteQuestion: 'Удалить календарь?',
  deleteWarning: 'Календарь и все события будут удалены. Их не получится восстановить.',
  leaveWarning: 'Календарь пропадёт только у вас. У владельца он останется вместе с событиями.',
  delete: 'Удалить',
  cancel: 'Отменить',
  notLoaded: 'Не удалось открыть календарь',
  back: 'Вернуться к календарям',
});
