/*
 * Holds the palette's texts; a swatch's number is its position, counted from one.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('eventColors', {
  defaultColor: 'Цвет по умолчанию',
  swatch: 'Цвет {number}',
});
