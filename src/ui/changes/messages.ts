export const messages = {
  unsaved: { id: 'changes.unsaved', defaultMessage: 'Не сохранены изменения{titles}' },
};
