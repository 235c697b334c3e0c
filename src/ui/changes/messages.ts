/*
 * Texts for toasts about failed changes; the titles bring their own colon.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('changes', {
  unsaved: 'Не сохранены изменения{titles}',
  unanswered: 'Сервер не подтвердил изменения{titles}',
});
