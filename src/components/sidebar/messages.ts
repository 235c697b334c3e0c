/*
 * Holds the Russian texts of the sidebar under the 'sidebar' name, for the calendar groups, the
 * promo, the offers and sharing.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * Names in braces are filled in by the caller and must match the keys passed to formatMessage:
 * addCalendar with the group 'Личные' reads 'Добавить календарь: Личные'. The {nbsp} slots keep a
 * short word on the same line as the next one.
 */
export const messages = defineMessages('sidebar', {
  close: 'Закрыть',
  settings: 'Настройки',
  help: 'Помощь',
  loadFailed: 'Не удалось загрузить календари',
  retry: 'Повторить',

  personalGroup: 'Личные',
  sharedGroup: 'Общие',
  lockedGroup: 'Из других сервисов',
  holidaysGroup: 'События',
  addCalendar: 'Добавить календарь: {group}',
  editCalendar: 'Настроить календарь «{title}»',
  shareCalendar: 'Поделиться календарём «{title}»',

  promoTitle: 'Праздники, спорт, именины и{nbsp}другое',
  promoText: 'Интересные вам события появятся в{nbsp}Календаре',
  promoAdd: 'Подключить',

  offeredOne: 'Новый календарь',
  offeredMany: 'Новые календари',
  accept: 'Принять',
  decline: 'Отклонить',
  toAccept: 'принять',
  toDecline: 'отклонить',
  selectCalendar: 'Выберите календарь, чтобы {reaction}',
  offersWriting: 'Предлагает вам доступ к календарю:',
  offersReading: 'Предлагает вам доступ на просмотр событий в календаре:',

  shareTitle: 'Совместный доступ',
  shareByLink: 'Доступ по ссылке',
  shareHint: 'Участники смогут просматривать ваше расписание по ссылке',
  shareLink: 'Ссылка на календарь',
  copy: 'Скопировать',
});
