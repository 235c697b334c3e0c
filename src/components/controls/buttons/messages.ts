export const messages = {
  addEvent: { id: 'buttons.addEvent', defaultMessage: 'Создать событие' },
};
