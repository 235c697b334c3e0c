import type { Message } from '@/foundation/messages';

export const messages = {
  salary: { id: 'vacation.salary', defaultMessage: 'Зарплата' },
  currencySuffix: { id: 'vacation.currencySuffix', defaultMessage: ' ₽/мес' },
  currencyPlaceholder: { id: 'vacation.currencyPlaceholder', defaultMessage: '0 ₽/мес' },
  yourVacation: { id: 'vacation.yourVacation', defaultMessage: 'Ваши отпускные' },
  salaryFor: { id: 'vacation.salaryFor', defaultMessage: 'Зарплата за {for}' },
  profit: { id: 'vacation.profit', defaultMessage: 'Ваша выгода' },
  loss: { id: 'vacation.loss', defaultMessage: 'Потеря в доходе' },
  plan: { id: 'vacation.plan', defaultMessage: 'Запланировать отпуск{text}' },
  check: { id: 'vacation.check', defaultMessage: 'Чек-лист отпуска' },
  for: { id: 'vacation.for', defaultMessage: 'на {daysCount} {dayText}' },
  dayOne: { id: 'vacation.dayOne', defaultMessage: 'день' },
  dayFew: { id: 'vacation.dayFew', defaultMessage: 'дня' },
  dayMany: { id: 'vacation.dayMany', defaultMessage: 'дней' },
  dayOff: { id: 'vacation.dayOff', defaultMessage: 'выходной' },
  holiday: { id: 'vacation.holiday', defaultMessage: 'праздник' },
  shortDay: { id: 'vacation.shortDay', defaultMessage: 'сокращённый день' },
  calculationTitle: { id: 'vacation.calculationTitle', defaultMessage: '🏝 Отпуск {dates}' },
  selectDateTitle: { id: 'vacation.selectDateTitle', defaultMessage: 'Укажите дату отпуска' },
  eventTitle: { id: 'DsQjVg==', defaultMessage: '🏝️ Отпуск' },
  setSalary: { id: 'vacation.setSalary', defaultMessage: 'Укажите зарплату' },
} satisfies Record<string, Message>;
