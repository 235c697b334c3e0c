export const CALENDAR_FORM_MESSAGES = {
  titlePlaceholder: { id: 'calendarForm.titlePlaceholder', defaultMessage: 'Придумайте название' },
  busyLabel: { id: 'calendarForm.busyLabel', defaultMessage: 'Отображать занятость' },
  busyDescription: {
    id: 'calendarForm.busyDescription',
    defaultMessage: 'Показывать мое занятое время в этом календаре другим пользователям',
  },
  sharingLabel: { id: 'calendarForm.sharingLabel', defaultMessage: 'Доступ по ссылке' },
  sharingDescription: {
    id: 'calendarForm.sharingDescription',
    defaultMessage: 'Участники смогут просматривать ваше расписание по ссылке',
  },
  sharingWithNoAuthLabel: {
    id: 'calendarForm.sharingWithNoAuthLabel',
    defaultMessage: 'Доступ к занятости по ссылке',
  },
  sharingWithNoAuthDescription: {
    id: 'calendarForm.sharingWithNoAuthDescription',
    defaultMessage:
      'Все, у кого есть ссылка, смогут увидеть ваш календарь. Информация по встречам будет скрыта',
  },
  color: { id: 'calendarForm.color', defaultMessage: 'Цвет' },
  colorNumber: { id: 'calendarForm.colorNumber', defaultMessage: 'Цвет {number}' },
  attendeesWrite: { id: 'calendarForm.attendeesWrite', defaultMessage: 'Доступ к редактированию' },
  accessWriteDescription: {
    id: 'calendarForm.accessWriteDescription',
    defaultMessage: 'Участники из этой группы смогут вносить изменения в события в календаре',
  },
  attendeesRead: { id: 'calendarForm.attendeesRead', defaultMessage: 'Только просмотр' },
  accessReadDescription: {
    id: 'calendarForm.accessReadDescription',
    defaultMessage: 'Участники из этой группы не смогут вносить изменения в события, но смогут их видеть',
  },
  description: { id: 'calendarForm.description', defaultMessage: 'Описание' },
  descriptionPlaceholder: { id: 'calendarForm.descriptionPlaceholder', defaultMessage: 'Дополнительно' },
  addButtonText: { id: 'calendarForm.addButtonText', defaultMessage: 'Добавить' },
  addButtonTextFull: { id: 'calendarForm.addButtonTextFull', defaultMessage: 'Добавить календарь' },
  saveButtonText: { id: 'calendarForm.saveButtonText', defaultMessage: 'Сохранить' },
  saveButtonTextFull: { id: 'calendarForm.saveButtonTextFull', defaultMessage: 'Сохранить настройки' },
  importCalendarButtonText: {
    id: 'calendarForm.importCalendarButtonText',
    defaultMessage: 'Импортировать календарь',
  },
  continueButtonText: { id: 'calendarForm.continueButtonText', defaultMessage: 'Продолжить' },
  declineButtonText: { id: 'calendarForm.declineButtonText', defaultMessage: 'Отменить' },
  linkImport: { id: 'calendarForm.linkImport', defaultMessage: 'Импорт данных' },
  importDescription: {
    id: 'calendarForm.importDescription',
    defaultMessage: 'По этой ссылке импортируются ваши данные календаря из другого сервиса',
  },
  importLinkExplanation: {
    id: 'calendarForm.importLinkExplanation',
    defaultMessage:
      'Вставьте ссылку iCal, чтобы добавить события из{nbsp}стороннего календаря. Импортированные события можно просматривать, но нельзя редактировать.',
  },
  calendarLink: { id: 'calendarForm.calendarLink', defaultMessage: 'Ссылка на календарь' },
  helpImportLink: { id: 'calendarForm.helpImportLink', defaultMessage: 'Где взять ссылку iCal?' },
  calDavLink: { id: 'calendarForm.calDavLink', defaultMessage: 'Ссылка для CalDAV' },
} as const;
