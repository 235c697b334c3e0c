export const messages = {
  loadFailed: { id: 'editEvent.loadFailed', defaultMessage: 'Не удалось загрузить событие' },
  loadFailedHint: {
    id: 'editEvent.loadFailedHint',
    defaultMessage: 'Проверьте подключение и попробуйте ещё раз',
  },
  retry: { id: 'editEvent.retry', defaultMessage: 'Повторить' },

  gone: {
    id: 'editEvent.gone',
    defaultMessage: 'Возможно, событие удалили или закрыли к нему доступ. Если текст нужен, скопируйте его',
  },
  changedSince: {
    id: 'editEvent.changedSince',
    defaultMessage: 'Сохранено не всё: событие с тех пор изменили',
  },
  deleteNoNetwork: {
    id: 'editEvent.deleteNoNetwork',
    defaultMessage: 'Подключитесь к интернету, чтобы удалить событие',
  },
  deleteFailed: { id: 'editEvent.deleteFailed', defaultMessage: 'Не смогли удалить событие' },

  edit: { id: 'editEvent.edit', defaultMessage: 'Редактировать' },
  editInIntranet: { id: 'editEvent.editInIntranet', defaultMessage: 'Редактировать в Интранете' },
  notInIntranet: { id: 'editEvent.notInIntranet', defaultMessage: 'Cобытие не найдено в Интранете' },
  intranetFailed: {
    id: 'editEvent.intranetFailed',
    defaultMessage: 'Не удалось загрузить информацию о событии',
  },
  intranetOnComputer: {
    id: 'editEvent.intranetOnComputer',
    defaultMessage: 'Изменять и удалять события из Интранета можно только на компьютере',
  },

  moreActions: { id: 'editEvent.moreActions', defaultMessage: 'Другие действия' },
  sendToAll: { id: 'editEvent.sendToAll', defaultMessage: 'Написать всем' },
  moreParams: { id: 'editEvent.moreParams', defaultMessage: 'Больше параметров' },
  copy: { id: 'editEvent.copy', defaultMessage: 'Копировать событие' },
  spam: { id: 'editEvent.spam', defaultMessage: 'Спам' },
  delete: { id: 'editEvent.delete', defaultMessage: 'Удалить' },

  atThisTime: { id: 'editEvent.atThisTime', defaultMessage: 'В{nbsp}это{nbsp}время' },
  calendar: { id: 'editEvent.calendar', defaultMessage: 'календарь' },
  andMore: { id: 'editEvent.andMore', defaultMessage: 'и ещё{nbsp}{length}' },
} as const;
