/*
 * Holds the Russian texts of the empty inbox; the caller fills in `{nbsp}`.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('inbox', {
  empty: 'У{nbsp}вас пока нет новых приглашений',
  toCalendar: 'Перейти в календарь',
});
