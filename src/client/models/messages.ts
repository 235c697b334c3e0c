/*
 * Holds the Russian texts for invitations, saving calendars, attendees and the time zone, each
 * under the key by which code picks it, as formatEventTimeRange does with `allDay`.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * The spread comes first, so a later entry with the same key would replace one from the group. In
 * `failedAttendees` both `{names}` and `{use}` must be filled in; `oneUses` and `severalUse` are
 * the singular and plural verbs that fit `{use}`.
 */
export const messages = {
  ...defineMessages('invitations', {
    answerInvitationOffline: 'Подключитесь к интернету, чтобы ответить на приглашение',
    answerInvitationFailed: 'Не смогли ответить на приглашение',
    calendarGone: 'Возможно, календарь удалили или закрыли к нему доступ',
    signedOut: 'Вы вышли из аккаунта. Войдите снова и повторите',
  }),
  allDay: { id: '/2pbDA==', defaultMessage: 'Весь день' },
  createCalendarOffline: {
    id: 'GcV0dQ==',
    defaultMessage: 'Подключитесь к интернету, чтобы создать календарь',
  },
  createCalendarFailed: { id: 'tEUphw==', defaultMessage: 'Не смогли сохранить календарь' },
  changeCalendarOffline: {
    id: '2JjeOQ==',
    defaultMessage: 'Подключитесь к интернету, чтобы сохранить календарь',
  },
  changeCalendarFailed: { id: 'CHJcjA==', defaultMessage: 'Не смогли сохранить календарь' },
  failedAttendees: { id: 'JOuLpQ==', defaultMessage: '{names} пока не {use} Календарем Korvalo' },
  oneUses: { id: '61GCpg==', defaultMessage: 'пользуется' },
  severalUse: { id: '9GokwA==', defaultMessage: 'пользуются' },
  timezoneChanged: { id: 'Z2BcxA==', defaultMessage: 'Часовой пояс установлен' },
  timezoneFailed: { id: '6F+iLw==', defaultMessage: 'Не удалось сменить часовой пояс. Попробуйте ещё раз' },
};
