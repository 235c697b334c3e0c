/*
 * Holds the Russian texts that ask whether to delete an event or a task, with the labels for both
 * answers.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('eventForm', {
  deleteEventHeader: 'Удаление события',
  deleteEventText: 'Вы уверены что хотите удалить это событие?',
  deleteTaskHeader: 'Удаление задачи',
  deleteTaskText: 'Вы уверены что хотите удалить эту задачу?',
  delete: 'Удалить',
  cancel: 'Отменить',
});
