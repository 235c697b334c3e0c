/*
 * Texts of the promo cards, which promo-config.ts formats into the widget's and the greeting's
 * titles, descriptions and buttons.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('promoCards', {
  widgetTitle: 'Виджет с планами на день',
  widgetDescription: 'Добавьте на рабочий стол',
  iosWidgetTitle: 'Попробуйте виджет',
  iosWidgetDescription: 'Планы будут на виду',
  addWidget: 'Добавить',
  newYearTitle: 'Поздравьте близких',
  newYearDescription: 'С Новым Годом',
  congratulate: 'Поздравить',
});
