/*
 * Holds the Russian texts of the header's buttons, menus, notifications and CSV file. The column
 * names and the file name end up in the exported file itself, and the CSV test spells out the
 * header row, so changing a column name means changing that test.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('attendeesExport', {
  sendToAll: 'Написать всем участникам',
  copyList: 'Копировать список',
  rights: 'Права участников',
  copyAll: 'Копировать всех',
  saveCsv: 'Сохранить в СSV',
  changeOrganizer: 'Сменить организатора',
  inviteOthers: 'Приглашать других',

  attendeesCopied: 'Участники скопированы',
  performersCopied: 'Исполнители скопированы',
  attendeesNotCopied: 'Не удалось скопировать участников',
  performersNotCopied: 'Не удалось скопировать исполнителей',
  fileName: 'Список участников.csv',
  nameColumn: 'участник (ФИО)',
  emailColumn: 'email',
  statusColumn: 'статус участия во встрече',
  fileMade: 'CSV файл с участниками создан',
  fileNotMade: 'Не удалось создать CSV файла с участниками',
});
