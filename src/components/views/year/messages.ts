/*
 * Texts of the year page: a button and a label.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('year', {
  calculateVacation: 'Рассчитать отпускные',
  years: 'Годы',
});
