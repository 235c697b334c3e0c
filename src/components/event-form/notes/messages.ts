/*
 * Holds the Russian texts for notes, boards and the promo under the `note` scope; `defaultTitle`
 * is also written into new notes as their title.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('note', {
  defaultTitle: 'Заметка ко встрече из Календаря',
  open: 'Заметка ко встрече',
  remove: 'Открепить заметку',
  create: 'Создать заметку',
  created: 'Заметка создана',
  notCreated: 'При создании заметки произошла ошибка',
  createBoard: 'Создать доску',
  promoTitle: 'Создавайте заметки',
  promoText: 'Записывайте в них всё самое важное к\u00a0событию',
  closePromo: 'Закрыть подсказку',
});
