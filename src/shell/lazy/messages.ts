/*
 * Defines the text shown when lazily loaded code can't be fetched.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('lazy', {
  notLoaded: 'Не удалось загрузить часть страницы',
});
