export const messages = {
  saved: { id: 'drafts.saved', defaultMessage: 'Черновик сохранен' },
  savedWithoutFiles: {
    id: 'drafts.savedWithoutFiles',
    defaultMessage: 'Черновик сохранен без файлов, которые не загрузились',
  },
  deleted: { id: 'drafts.deleted', defaultMessage: 'Черновик удален' },
  notSaved: { id: 'drafts.notSaved', defaultMessage: 'Не смогли сохранить черновик' },
  notDeleted: { id: 'drafts.notDeleted', defaultMessage: 'Не смогли удалить черновик' },

  pageTitle: { id: 'drafts.pageTitle', defaultMessage: 'Черновики' },
  empty: { id: 'drafts.empty', defaultMessage: 'Здесь будут ваши черновики событий' },
  goToCalendar: { id: 'drafts.goToCalendar', defaultMessage: 'Перейти в календарь' },
  until: { id: 'drafts.until', defaultMessage: 'до {to}' },
  inCall: { id: 'drafts.inCall', defaultMessage: 'в звонке' },
  fullDay: { id: 'drafts.fullDay', defaultMessage: 'Весь день' },
} as const;
