/*
 * Texts of link sharing: two failures, then the question asked before access is turned off, with
 * its warning and both answers.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('sharingLink', {
  noNetwork: 'Подключитесь к интернету, чтобы поделиться календарем',
  failed: 'Не смогли создать ссылку для совместного доступа',
  question: 'Вы действительно хотите отключить доступ по ссылке?',
  warning:
    'После отключения это расписание перестанет быть доступным для пользователей, у которых была ссылка',
  turnOff: 'Отключить',
  keep: 'Не отключать',
});
