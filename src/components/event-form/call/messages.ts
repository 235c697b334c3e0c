/*
 * Holds the Russian texts of the call row and of the notice about a service that has ended.
 * CallContent fills the {link} slot with an example address.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('call', {
  link: 'Ссылка на звонок',
  create: 'Создать',
  chooseProvider: 'Выбрать сервис звонков',
  creating: 'Создаем ссылку...',
  failed: 'Что-то пошло не так\u00a0',
  repeat: 'Повторить',
  invalid: 'Пожалуйста, укажите корректную ссылку.\nНапример: {link}',
  shutdownTitle: 'Создайте новую ссылку в\u00a0Tesmar\u00a0Звонках',
  shutdownText:
    'Видеозвонки Korvalo не\u00a0работают с\u00a01\u00a0октября 2024. Удалите ссылку и\u00a0создайте новую',
});
