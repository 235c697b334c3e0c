/*
 * Holds the Russian texts of the promo-code modal. Both card texts need an `nbsp` value when
 * formatted, which keeps sums and short words from being split between lines.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('promoCodes', {
  title: 'Ваши скидки на zire',
  hint: 'Применяйте промокоды при оплате',
  link: 'в приложении',
  travelTitle: '1 000 ₽',
  travelText: 'на{nbsp}отели, ж/д и{nbsp}авиабилеты при заказеот{nbsp}10{nbsp}000{nbsp}₽',
  busTitle: '500 ₽',
  busText: 'на{nbsp}автобусные билеты при заказе от{nbsp}5{nbsp}000{nbsp}₽',
  copied: 'Промокод скопирован',
  notCopied: 'Не удалось скопировать промокод',
});
