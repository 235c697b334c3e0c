/** What the form of a new event says itself. It loads nothing for the list of drafts. */
export const messages = {
  save: { id: 'drafts.save', defaultMessage: 'Сохранить' },
  drop: { id: 'drafts.drop', defaultMessage: 'Не сохранять' },
  saveNewQuestion: { id: 'drafts.saveNewQuestion', defaultMessage: 'Сохранить черновик события?' },
  saveChangesQuestion: {
    id: 'drafts.saveChangesQuestion',
    defaultMessage: 'Сохранить изменения в черновике?',
  },
  stillSaving: {
    id: 'drafts.stillSaving',
    defaultMessage: 'Событие уже отправлено и может появиться в календаре',
  },
  noNetworkTitle: { id: 'drafts.noNetworkTitle', defaultMessage: 'Похоже, пропал интернет' },
  noNetworkText: { id: 'drafts.noNetworkText', defaultMessage: 'Сохраните черновик события' },
  saveDraft: { id: 'drafts.saveDraft', defaultMessage: 'Сохранить черновик' },
  delete: { id: 'drafts.delete', defaultMessage: 'Удалить' },
} as const;
