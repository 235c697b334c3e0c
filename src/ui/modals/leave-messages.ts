/*
 * Texts of the alert shown before leaving, with a separate warning for unanswered saves.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('steering', {
  leaveQuestion: 'Уйти без сохранения?',
  leaveWarning: 'Изменения на этой странице пропадут',
  unansweredWarning: 'Изменения на этой странице пропадут, если сервер не успел их сохранить',
  leave: 'Уйти',
  stay: 'Остаться',
});
