export const messages = {
  addedOffline: {
    id: 'reactions.addedOffline',
    defaultMessage: '{added}. Вы сможете увидеть события из {from}, когда восстановится соединение',
  },
  addedOne: { id: 'reactions.addedOne', defaultMessage: 'Календарь добавлен' },
  addedSeveral: { id: 'reactions.addedSeveral', defaultMessage: 'Календари добавлены' },
  fromOne: { id: 'reactions.fromOne', defaultMessage: 'нового календаря' },
  fromSeveral: { id: 'reactions.fromSeveral', defaultMessage: 'новых календарей' },
};
