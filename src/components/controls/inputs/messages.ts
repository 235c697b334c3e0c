/*
 * Texts of the inputs; `validateLength` supplies the numbers in `symbolsLeft`.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('inputs', {
  tooLong: 'Превышено количество символов',
  symbolsLeft: 'осталось {leftSymbols}/{maxSymbols} символов',
  editText: 'Изменить текст',
});
