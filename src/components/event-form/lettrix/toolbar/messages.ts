/*
 * Holds the Russian texts of the formatting toolbar under the `editorToolbar` scope; components
 * hand an entry such as `messages.otherActions` to `formatMessage` when they render.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('editorToolbar', {
  toolbar: 'Форматирование',
  bold: 'Жирный',
  italic: 'Курсив',
  underline: 'Подчеркнутый',
  color: 'Цвет текста',
  resetColor: 'Цвет по умолчанию',
  highlight: 'Выделение текста',
  resetHighlight: 'Без выделения',
  list: 'Список',
  orderedList: 'Нумерованный',
  bulletList: 'Маркированный',
  otherActions: 'Другие действия',
  createLink: 'Вставить ссылку',
  clearFormatting: 'Очистить форматирование',
  linkPlaceholder: 'Вставьте ссылку',
  save: 'Сохранить',
});
