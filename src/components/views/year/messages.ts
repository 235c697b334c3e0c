import type { Message } from '@/foundation/messages';

export const messages = {
  calculateVacation: { id: 'year.calculateVacation', defaultMessage: 'Рассчитать отпускные' },
  years: { id: 'year.years', defaultMessage: 'Годы' },
} satisfies Record<string, Message>;
