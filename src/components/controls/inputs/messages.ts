export const messages = {
  tooLong: { id: 'inputs.tooLong', defaultMessage: 'Превышено количество символов' },
  symbolsLeft: { id: 'inputs.symbolsLeft', defaultMessage: 'осталось {leftSymbols}/{maxSymbols} символов' },
  editText: { id: 'inputs.editText', defaultMessage: 'Изменить текст' },
};
