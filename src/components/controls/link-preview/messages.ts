export const messages = {
  copy: { id: 'linkPreview.copy', defaultMessage: 'Скопировать' },
  edit: { id: 'linkPreview.edit', defaultMessage: 'Изменить ссылку' },
  remove: { id: 'linkPreview.remove', defaultMessage: 'Удалить ссылку' },
};
