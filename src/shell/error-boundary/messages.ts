/*
 * Defines the heading, explanation and two button labels under the `errorBoundary` key.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('errorBoundary', {
  title: 'Уже чиним',
  text: 'Мы заметили проблему и решаем её.{lsep}Попробуйте открыть форму позже',
  openCalendar: 'Открыть календарь',
  saveLogs: 'Сохранить логи',
});
