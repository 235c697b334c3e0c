export const messages = {
  placeholder: { id: 'eventLocation.placeholder', defaultMessage: 'Укажите место' },
  showOnMap: { id: 'eventLocation.showOnMap', defaultMessage: 'Показать на карте' },
  label: { id: 'eventLocation.label', defaultMessage: 'Место' },
} as const;
