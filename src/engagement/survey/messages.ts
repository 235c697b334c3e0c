import type { Message } from '@/foundation/messages';

export const messages = {
  frameTitle: { id: 'survey.frameTitle', defaultMessage: 'Опрос' },
} satisfies Record<string, Message>;
