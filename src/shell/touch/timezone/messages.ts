/*
 * Holds the texts of the timezone question and of the notice about the calendar's zone; whoever
 * formats one must fill its placeholders in braces, {nbsp} included.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('timezoneSuggest', {
  title: 'Обновить часовой пояс?',
  description:
    'Вы в часовом поясе (UTC{timezone}){nbsp}{regionName}. Если не{nbsp}обновить сейчас, это можно будет сделать позже в{nbsp}настройках',
  confirm: 'Обновить',
  cancel: 'Отмена',
  shownZone: 'Календарь показывает время в поясе {zone}',
  shownOffline:
    'Календарь показывает время в поясе {zone}. Подключитесь к интернету, чтобы обновить часовой пояс',
});
