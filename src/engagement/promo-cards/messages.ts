export const messages = {
  widgetTitle: { id: 'promoCards.widgetTitle', defaultMessage: 'Виджет с планами на день' },
  widgetDescription: { id: 'promoCards.widgetDescription', defaultMessage: 'Добавьте на рабочий стол' },
  iosWidgetTitle: { id: 'promoCards.iosWidgetTitle', defaultMessage: 'Попробуйте виджет' },
  iosWidgetDescription: { id: 'promoCards.iosWidgetDescription', defaultMessage: 'Планы будут на виду' },
  addWidget: { id: 'promoCards.addWidget', defaultMessage: 'Добавить' },
  newYearTitle: { id: 'promoCards.newYearTitle', defaultMessage: 'Поздравьте близких' },
  newYearDescription: { id: 'promoCards.newYearDescription', defaultMessage: 'С Новым Годом' },
  congratulate: { id: 'promoCards.congratulate', defaultMessage: 'Поздравить' },
};
