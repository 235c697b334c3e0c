export const messages = {
  title: { id: 'callPlugin.title', defaultMessage: 'Встреча в TrueConf' },
  close: { id: 'callPlugin.close', defaultMessage: 'Закрыть' },
};
