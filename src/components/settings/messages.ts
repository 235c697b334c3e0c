export const messages = {
  title: { id: 'settings.title', defaultMessage: 'Настройки' },
  back: { id: 'settings.back', defaultMessage: 'Назад' },
} as const;
