/*
 * Default toast texts, used where the caller's options give none.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('clipboard', {
  copied: 'Ссылка скопирована',
  notCopied: 'Не удалось скопировать ссылку',
});
