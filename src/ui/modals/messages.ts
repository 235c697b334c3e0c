/*
 * Default texts of the confirmation question, formatted once, when the module loads.
 */
import { formatMessage } from '@/foundation/messages';

export const saveChangesConfirmTexts = {
  title: formatMessage({ id: 'confirm.saveChanges', defaultMessage: 'Сохранить изменения?' }),
  save: formatMessage({ id: 'confirm.save', defaultMessage: 'Сохранить' }),
  cancel: formatMessage({ id: 'confirm.dontSave', defaultMessage: 'Не сохранять' }),
} as const;
