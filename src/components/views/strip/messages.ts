export const messages = {
  today: { id: 'strip.today', defaultMessage: 'Сегодня' },
  changeDay: { id: 'strip.changeDay', defaultMessage: 'Изменить день' },
  showMonth: { id: 'strip.showMonth', defaultMessage: 'Показать месяц' },
  showWeek: { id: 'strip.showWeek', defaultMessage: 'Показать неделю' },
  year: { id: 'strip.year', defaultMessage: 'Год' },
  closePromo: { id: 'strip.closePromo', defaultMessage: 'Закрыть' },
};
