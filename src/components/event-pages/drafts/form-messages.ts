import { defineMessages } from '@/foundation/messages';

/** What the form of a new event says itself. It loads nothing for the list of drafts. */
export const messages = defineMessages('drafts', {
  save: 'Сохранить',
  drop: 'Не сохранять',
  saveNewQuestion: 'Сохранить черновик события?',
  saveChangesQuestion: 'Сохранить изменения в черновике?',
  stillSaving: 'Событие уже отправлено и может появиться в календаре',
  noNetworkTitle: 'Похоже, пропал интернет',
  noNetworkText: 'Сохраните черновик события',
  saveDraft: 'Сохранить черновик',
  delete: 'Удалить',
});
