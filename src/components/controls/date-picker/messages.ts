export const messages = {
  today: { id: 'datePicker.today', defaultMessage: 'Сегодня' },
  ready: { id: 'datePicker.ready', defaultMessage: 'Готово' },
  date: { id: 'datePicker.date', defaultMessage: 'Дата' },
  chooseDate: { id: 'datePicker.chooseDate', defaultMessage: 'Выбрать дату' },
  previousDay: { id: 'datePicker.previousDay', defaultMessage: 'Предыдущий день' },
  nextDay: { id: 'datePicker.nextDay', defaultMessage: 'Следующий день' },
};
