export const messages = {
  link: { id: 'call.link', defaultMessage: 'Ссылка на звонок' },
  create: { id: 'call.create', defaultMessage: 'Создать' },
  chooseProvider: { id: 'call.chooseProvider', defaultMessage: 'Выбрать сервис звонков' },
  creating: { id: 'call.creating', defaultMessage: 'Создаем ссылку...' },
  failed: { id: 'call.failed', defaultMessage: 'Что-то пошло не так\u00a0' },
  repeat: { id: 'call.repeat', defaultMessage: 'Повторить' },
  invalid: { id: 'call.invalid', defaultMessage: 'Пожалуйста, укажите корректную ссылку.\nНапример: {link}' },
  shutdownTitle: {
    id: 'call.shutdownTitle',
    defaultMessage: 'Создайте новую ссылку в\u00a0Tesmar\u00a0Звонках',
  },
  shutdownText: {
    id: 'call.shutdownText',
    defaultMessage:
      'Видеозвонки Korvalo не\u00a0работают с\u00a01\u00a0октября 2024. Удалите ссылку и\u00a0создайте новую',
  },
};
