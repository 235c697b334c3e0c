export const messages = {
  sendToAll: { id: 'attendeesHeader.sendToAll', defaultMessage: 'Написать всем участникам' },
  copyList: { id: 'attendeesHeader.copyList', defaultMessage: 'Копировать список' },
  rights: { id: 'attendeesHeader.rights', defaultMessage: 'Права участников' },
  copyAll: { id: 'attendeesHeader.copyAll', defaultMessage: 'Копировать всех' },
  saveCsv: { id: 'attendeesHeader.saveCsv', defaultMessage: 'Сохранить в СSV' },
  changeOrganizer: { id: 'attendeesHeader.changeOrganizer', defaultMessage: 'Сменить организатора' },
  inviteOthers: { id: 'attendeesHeader.inviteOthers', defaultMessage: 'Приглашать других' },

  attendeesCopied: { id: 'attendeesExport.copied', defaultMessage: 'Участники скопированы' },
  performersCopied: { id: 'attendeesExport.performersCopied', defaultMessage: 'Исполнители скопированы' },
  attendeesNotCopied: {
    id: 'attendeesExport.notCopied',
    defaultMessage: 'Не удалось скопировать участников',
  },
  performersNotCopied: {
    id: 'attendeesExport.performersNotCopied',
    defaultMessage: 'Не удалось скопировать исполнителей',
  },
  fileName: { id: 'attendeesExport.fileName', defaultMessage: 'Список участников.csv' },
  nameColumn: { id: 'attendeesExport.nameColumn', defaultMessage: 'участник (ФИО)' },
  emailColumn: { id: 'attendeesExport.emailColumn', defaultMessage: 'email' },
  statusColumn: { id: 'attendeesExport.statusColumn', defaultMessage: 'статус участия во встрече' },
  fileMade: { id: 'attendeesExport.fileMade', defaultMessage: 'CSV файл с участниками создан' },
  fileNotMade: {
    id: 'attendeesExport.fileNotMade',
    defaultMessage: 'Не удалось создать CSV файла с участниками',
  },
} as const;
