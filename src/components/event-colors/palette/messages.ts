import type { Message } from '@/foundation/messages';

export const messages = {
  defaultColor: { id: 'eventColors.defaultColor', defaultMessage: 'Цвет по умолчанию' },
  swatch: { id: 'eventColors.swatch', defaultMessage: 'Цвет {number}' },
} satisfies Record<string, Message>;
