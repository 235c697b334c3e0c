import type { Message } from '@/foundation/messages';

export const messages = {
  retry: { id: 'ZCn1Cg==', defaultMessage: 'Повторить' },
  close: { id: 'toast.close', defaultMessage: 'Закрыть' },
} satisfies Record<string, Message>;
