import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('steering', {
  leaveQuestion: 'Уйти без сохранения?',
  leaveWarning: 'Изменения на этой странице пропадут',
  leave: 'Уйти',
  stay: 'Остаться',
});
