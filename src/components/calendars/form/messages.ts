/*
 * Keeps the texts of the calendar form under one namespace. Components pick an entry by its key
 * and turn it into text with formatMessage while rendering, and the import footer takes its button
 * texts from here too.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * Names in braces are filled in by formatMessage and must match what the caller passes.
 * ColorSelect gives colorNumber the index plus one, so the swatch at index 0 is read out as 'Цвет
 * 1'. Renaming a placeholder here without its caller would leave it unfilled.
 */
export const CALENDAR_FORM_MESSAGES = defineMessages('calendarForm', {
  titlePlaceholder: 'Придумайте название',
  busyLabel: 'Отображать занятость',
  busyDescription: 'Показывать мое занятое время в этом календаре другим пользователям',
  sharingLabel: 'Доступ по ссылке',
  sharingDescription: 'Участники смогут просматривать ваше расписание по ссылке',
  sharingWithNoAuthLabel: 'Доступ к занятости по ссылке',
  sharingWithNoAuthDescription:
    'Все, у кого есть ссылка, смогут увидеть ваш календарь. Информация по встречам будет скрыта',
  color: 'Цвет',
  colorNumber: 'Цвет {number}',
  attendeesWrite: 'Доступ к редактированию',
  accessWriteDescription: 'Участники из этой группы смогут вносить изменения в события в календаре',
  attendeesRead: 'Только просмотр',
  accessReadDescription:
    'Участники из этой группы не смогут вносить изменения в события, но смогут их видеть',
  description: 'Описание',
  descriptionPlaceholder: 'Дополнительно',
  addButtonText: 'Добавить',
  addButtonTextFull: 'Добавить календарь',
  saveButtonText: 'Сохранить',
  saveButtonTextFull: 'Сохранить настройки',
  importCalendarButtonText: 'Импортировать календарь',
  continueButtonText: 'Продолжить',
  declineButtonText: 'Отменить',
  linkImport: 'Импорт данных',
  importDescription: 'По этой ссылке импортируются ваши данные календаря из другого сервиса',
  importLinkExplanation:
    'Вставьте ссылку iCal, чтобы добавить события из{nbsp}стороннего календаря. Импортированные события можно просматривать, но нельзя редактировать.',
  calendarLink: 'Ссылка на календарь',
  helpImportLink: 'Где взять ссылку iCal?',
  calDavLink: 'Ссылка для CalDAV',
});
