/*
 * Texts for the answer buttons, their group, the popup titles and the notice about a missing
 * network. Only the group's label goes through defineMessages; the others spell out their ids.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('reactions', {
    group: 'Ответ на приглашение',
  }),
  going: { id: 'VRCQBA==', defaultMessage: 'Иду' },
  notGoing: { id: 'TbkpDw==', defaultMessage: 'Не иду' },
  maybe: { id: 'hb/spQ==', defaultMessage: 'Может быть' },
  networkAwaited: { id: 'reactions.networkAwaited', defaultMessage: 'Ждём сеть, чтобы отправить ответ' },
  acceptTitle: { id: 'cWJ4NA==', defaultMessage: 'Принятие события' },
  declineTitle: { id: 'NJxZ4g==', defaultMessage: 'Отклонение события' },
  maybeTitle: { id: 'b3+dSw==', defaultMessage: 'Изменение решения по событию' },
};
