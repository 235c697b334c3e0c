/*
 * Holds the Russian texts of the vacation calculator; names in braces are filled in by whoever
 * formats the message. The three day forms serve Russian plurals: 1 день, 3 дня, 14 дней. `plan`
 * has no blank before `{text}`, so the inserted text must bring its own.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('vacation', {
    salary: 'Зарплата',
    currencySuffix: ' ₽/мес',
    currencyPlaceholder: '0 ₽/мес',
    yourVacation: 'Ваши отпускные',
    salaryFor: 'Зарплата за {for}',
    profit: 'Ваша выгода',
    loss: 'Потеря в доходе',
    plan: 'Запланировать отпуск{text}',
    check: 'Чек-лист отпуска',
    for: 'на {daysCount} {dayText}',
    dayOne: 'день',
    dayFew: 'дня',
    dayMany: 'дней',
    dayOff: 'выходной',
    holiday: 'праздник',
    shortDay: 'сокращённый день',
    calculationTitle: '🏝 Отпуск {dates}',
    selectDateTitle: 'Укажите дату отпуска',
    setSalary: 'Укажите зарплату',
  }),
  eventTitle: { id: 'DsQjVg==', defaultMessage: '🏝️ Отпуск' },
};
