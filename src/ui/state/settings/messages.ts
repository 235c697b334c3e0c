/*
 * Defines the Russian titles and descriptions of the settings rows under one namespace; the
 * settings tables format them when they are built.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('settings', {
  appearance: 'Внешний вид',
  appearanceDescription: 'Темы оформления',
  general: 'Основные',
  generalDescription: 'Занятость, часовой пояс, рабочие часы, события',
  publicCalendars: 'Интересные события',
  publicCalendarsDescription: 'Праздники, спорт, именины и другое',
  timezone: 'Часовой пояс',
  sendLogs: 'Сохранить логи',
  help: 'Помощь',
});
