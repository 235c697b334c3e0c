export const messages = {
  leaveQuestion: { id: 'steering.leaveQuestion', defaultMessage: 'Уйти без сохранения?' },
  leaveWarning: { id: 'steering.leaveWarning', defaultMessage: 'Изменения на этой странице пропадут' },
  leave: { id: 'steering.leave', defaultMessage: 'Уйти' },
  stay: { id: 'steering.stay', defaultMessage: 'Остаться' },
};
