import type { Message } from '@/foundation/messages';

export const messages = {
  createFullDay: {
    id: 'week.createFullDay',
    defaultMessage: '{date}, {weekday}: создать событие на весь день',
  },
} satisfies Record<string, Message>;
