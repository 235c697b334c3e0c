/*
 * Holds the label whose date and weekday the header's button fills in.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('week', {
  createFullDay: '{date}, {weekday}: создать событие на весь день',
});
