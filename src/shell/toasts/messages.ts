/*
 * Labels for the toast buttons, ready for formatMessage.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('toast', {
    close: 'Закрыть',
  }),
  retry: { id: 'ZCn1Cg==', defaultMessage: 'Повторить' },
};
