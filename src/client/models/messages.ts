export const messages = {
  allDay: { id: '/2pbDA==', defaultMessage: 'Весь день' },
  tasksCalendar: { id: 'calendars.tasks', defaultMessage: 'Задачи' },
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
  answerInvitationOffline: {
    id: 'invitations.offline',
    defaultMessage: 'Подключитесь к интернету, чтобы ответить на приглашение',
  },
  answerInvitationFailed: { id: 'invitations.failed', defaultMessage: 'Не смогли ответить на приглашение' },
  signedOut: { id: 'auth.signedOut', defaultMessage: 'Вы вышли из аккаунта. Войдите снова и повторите' },
  failedAttendees: { id: 'JOuLpQ==', defaultMessage: '{names} пока не {use} Календарем Korvalo' },
  oneUses: { id: '61GCpg==', defaultMessage: 'пользуется' },
  severalUse: { id: '9GokwA==', defaultMessage: 'пользуются' },
  timezoneChanged: { id: 'Z2BcxA==', defaultMessage: 'Часовой пояс установлен' },
  timezoneFailed: { id: '6F+iLw==', defaultMessage: 'Не удалось сменить часовой пояс. Попробуйте ещё раз' },
};
