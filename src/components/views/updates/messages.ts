import type { Message } from '@/foundation/messages';

export const messages = {
  add: { id: 'updates.add', defaultMessage: 'Новое событие' },
  cancel: { id: 'updates.cancel', defaultMessage: 'Отмена события' },
  updateCall: { id: 'updates.updateCall', defaultMessage: 'Изменилась ссылка на звонок' },
  updateTime: { id: 'updates.updateTime', defaultMessage: 'Изменилось время' },
  updateLocation: { id: 'updates.updateLocation', defaultMessage: 'Изменилось место' },
  severalChanges: { id: 'updates.severalChanges', defaultMessage: 'Изменилось событие' },
  eventIsGone: { id: 'updates.eventIsGone', defaultMessage: 'Событие не существует' },
  loadFailed: { id: 'updates.loadFailed', defaultMessage: 'Не удалось загрузить обновления' },
  empty: {
    id: 'updates.empty',
    defaultMessage: 'В{nbsp}событиях ничего не{nbsp}менялось,{lsep}пока всё по{nbsp}плану',
  },
  goToCalendar: { id: 'updates.goToCalendar', defaultMessage: 'Перейти в календарь' },
} satisfies Record<string, Message>;
