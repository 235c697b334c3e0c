/**
 * Holds the default title of a vacation event, emoji included.
 */
export const messages = {
  eventTitle: { id: 'DsQjVg==', defaultMessage: '🏝️ Отпуск' },
};
