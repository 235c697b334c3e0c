export const messages = {
  deleteEventHeader: { id: 'eventForm.deleteEventHeader', defaultMessage: 'Удаление события' },
  deleteEventText: {
    id: 'eventForm.deleteEventText',
    defaultMessage: 'Вы уверены что хотите удалить это событие?',
  },
  deleteTaskHeader: { id: 'eventForm.deleteTaskHeader', defaultMessage: 'Удаление задачи' },
  deleteTaskText: {
    id: 'eventForm.deleteTaskText',
    defaultMessage: 'Вы уверены что хотите удалить эту задачу?',
  },
  delete: { id: 'eventForm.confirmDelete', defaultMessage: 'Удалить' },
  cancel: { id: 'eventForm.cancelDelete', defaultMessage: 'Отменить' },
} as const;
