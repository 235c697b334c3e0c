import type { Message } from '@/foundation/messages';

export const messages = {
  title: { id: 'timezoneSuggest.title', defaultMessage: 'Обновить часовой пояс?' },
  description: {
    id: 'timezoneSuggest.description',
    defaultMessage:
      'Вы в часовом поясе (UTC{timezone}){nbsp}{regionName}. Если не{nbsp}обновить сейчас, это можно будет сделать позже в{nbsp}настройках',
  },
  confirm: { id: 'timezoneSuggest.confirm', defaultMessage: 'Обновить' },
  cancel: { id: 'timezoneSuggest.cancel', defaultMessage: 'Отмена' },
} satisfies Record<string, Message>;
