export const messages = {
  title: { id: 'promoCodes.title', defaultMessage: 'Ваши скидки на zire' },
  hint: { id: 'promoCodes.hint', defaultMessage: 'Применяйте промокоды при оплате' },
  link: { id: 'promoCodes.link', defaultMessage: 'в приложении' },
  travelTitle: { id: 'promoCodes.travelTitle', defaultMessage: '1 000 ₽' },
  travelText: {
    id: 'promoCodes.travelText',
    defaultMessage: 'на{nbsp}отели, ж/д и{nbsp}авиабилеты при заказеот{nbsp}10{nbsp}000{nbsp}₽',
  },
  busTitle: { id: 'promoCodes.busTitle', defaultMessage: '500 ₽' },
  busText: {
    id: 'promoCodes.busText',
    defaultMessage: 'на{nbsp}автобусные билеты при заказе от{nbsp}5{nbsp}000{nbsp}₽',
  },
  copied: { id: 'promoCodes.copied', defaultMessage: 'Промокод скопирован' },
  notCopied: { id: 'promoCodes.notCopied', defaultMessage: 'Не удалось скопировать промокод' },
} as const;
