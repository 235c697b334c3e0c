import type { Message } from '@/foundation/messages';

export const messages = {
  title: { id: 'errorBoundary.title', defaultMessage: 'Уже чиним' },
  text: {
    id: 'errorBoundary.text',
    defaultMessage: 'Мы заметили проблему и решаем её.{lsep}Попробуйте открыть форму позже',
  },
  openCalendar: { id: 'errorBoundary.openCalendar', defaultMessage: 'Открыть календарь' },
  saveLogs: { id: 'errorBoundary.saveLogs', defaultMessage: 'Сохранить логи' },
} satisfies Record<string, Message>;
