export const messages = {
  defaultTitle: { id: 'note.defaultTitle', defaultMessage: 'Заметка ко встрече из Календаря' },
  open: { id: 'note.open', defaultMessage: 'Заметка ко встрече' },
  remove: { id: 'note.remove', defaultMessage: 'Открепить заметку' },
  create: { id: 'note.create', defaultMessage: 'Создать заметку' },
  created: { id: 'note.created', defaultMessage: 'Заметка создана' },
  notCreated: { id: 'note.notCreated', defaultMessage: 'При создании заметки произошла ошибка' },
  createBoard: { id: 'note.createBoard', defaultMessage: 'Создать доску' },
  promoTitle: { id: 'note.promoTitle', defaultMessage: 'Создавайте заметки' },
  promoText: { id: 'note.promoText', defaultMessage: 'Записывайте в них всё самое важное к\u00a0событию' },
  closePromo: { id: 'note.closePromo', defaultMessage: 'Закрыть подсказку' },
};
