import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('createEvent', {
  noNetwork: 'Подключитесь к интернету, чтобы сохранить событие',
  copyIncomplete: 'Событие скопировано не полностью',
  failed: 'Не смогли сохранить событие',
});
