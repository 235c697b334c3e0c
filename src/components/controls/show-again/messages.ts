export const messages = {
  title: { id: 'showAgain.title', defaultMessage: 'Рекомендации' },
  confirm: { id: 'showAgain.confirm', defaultMessage: 'Продолжить' },
  cancel: { id: 'showAgain.cancel', defaultMessage: 'Отменить' },
  doNotShow: { id: 'showAgain.doNotShow', defaultMessage: 'Больше не показывать' },
} as const;
