export const messages = {
  rangeOne: { id: 'rangeDialog.one', defaultMessage: 'Только это событие' },
  rangeFollowing: { id: 'rangeDialog.following', defaultMessage: 'Это и последующие события' },
  rangeAll: { id: 'rangeDialog.all', defaultMessage: 'Все события' },

  declineHeading: { id: 'rangeDialog.declineHeading', defaultMessage: 'Отказ от события' },
  declineReason: { id: 'rangeDialog.declineReason', defaultMessage: 'Причина отказа' },
  decline: { id: 'rangeDialog.decline', defaultMessage: 'Отказаться' },
  save: { id: 'rangeDialog.save', defaultMessage: 'Сохранить' },

  deleteEventHeading: { id: 'rangeDialog.deleteEventHeading', defaultMessage: 'Удаление события' },
  deleteTaskHeading: { id: 'rangeDialog.deleteTaskHeading', defaultMessage: 'Удаление задачи' },
  deleteSeriesHeading: {
    id: 'rangeDialog.deleteSeriesHeading',
    defaultMessage: 'Удаление повторяющегося события',
  },
  deleteReason: { id: 'rangeDialog.deleteReason', defaultMessage: 'Причина удаления' },
  delete: { id: 'rangeDialog.delete', defaultMessage: 'Удалить' },

  editEventHeading: { id: 'rangeDialog.editEventHeading', defaultMessage: 'Изменение события' },
  editTaskHeading: { id: 'rangeDialog.editTaskHeading', defaultMessage: 'Изменение задачи' },
  editSeriesHeading: {
    id: 'rangeDialog.editSeriesHeading',
    defaultMessage: 'Изменение повторяющегося события',
  },
  editReason: { id: 'rangeDialog.editReason', defaultMessage: 'Причина изменения события' },
  edit: { id: 'rangeDialog.edit', defaultMessage: 'Изменить' },
} as const;
