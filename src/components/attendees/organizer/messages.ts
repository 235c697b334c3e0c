/**
 * Holds the texts of the organizer change, each a message with an id and a Russian default. An id
 * is the key with the prefix "organizer.", and as const keeps the ids as literal types.
 * Placeholders such as {name}, {nbsp} and {mdash} are filled by the caller, so a text that gains
 * one needs a caller that passes it. The refused texts do more than inform: tellRefusal compares
 * the formatted text to choose a handler. They must therefore differ from one another and stay
 * free of placeholders, which is why their dashes are written out.
 */
export const messages = {
  title: { id: 'organizer.title', defaultMessage: 'Новый организатор встречи' },
  description: {
    id: 'organizer.description',
    defaultMessage: 'После передачи прав только он сможет редактировать встречу',
  },
  handOver: { id: 'organizer.handOver', defaultMessage: 'Передать права' },
  label: { id: 'organizer.label', defaultMessage: 'Новый организатор' },
  placeholder: { id: 'organizer.placeholder', defaultMessage: 'Введите имя или почту' },
  noContacts: { id: 'organizer.noContacts', defaultMessage: 'Не найдено совпадений в Контактах' },
  contactsNotLoaded: {
    id: 'organizer.contactsNotLoaded',
    defaultMessage: 'Не удалось загрузить Контакты. Введите почту целиком',
  },
  noEmail: { id: 'organizer.noEmail', defaultMessage: 'Укажите почту' },
  badEmail: { id: 'organizer.badEmail', defaultMessage: 'Неверный формат почты' },
  changed: { id: 'organizer.changed', defaultMessage: '{name} {mdash} новый организатор' },

  confirmTitle: { id: 'organizer.confirmTitle', defaultMessage: 'Передать права организатора?' },
  confirmText: {
    id: 'organizer.confirmText',
    defaultMessage: '{name} станет организатором встречи и{nbsp}только он{nbsp}сможет её{nbsp}редактировать',
  },
  cancel: { id: 'organizer.cancel', defaultMessage: 'Отменить' },

  absentTitle: { id: 'organizer.absentTitle', defaultMessage: 'Участника нет во встрече' },
  absentText: {
    id: 'organizer.absentText',
    defaultMessage: 'У{nbsp}выбранного участника нет этой встречи в{nbsp}календаре{nbsp}{mdash} добавьте его',
  },
  add: { id: 'organizer.add', defaultMessage: 'Добавить во встречу' },
  added: { id: 'organizer.added', defaultMessage: 'Приглашение на{nbsp}встречу отправлено' },
  undecidedTitle: { id: 'organizer.undecidedTitle', defaultMessage: 'Участник не принял встречу' },
  undecidedText: {
    id: 'organizer.undecidedText',
    defaultMessage:
      'Выбранный участник ещё не{nbsp}подтвердил участие во{nbsp}встрече{nbsp}{mdash} напомните ему об{nbsp}этом',
  },
  remind: { id: 'organizer.remind', defaultMessage: 'Отправить напоминание' },
  reminded: { id: 'organizer.reminded', defaultMessage: 'Напоминание отправлено' },
  waitForAnswer: {
    id: 'organizer.waitForAnswer',
    defaultMessage: 'Как только {attendeeName} примет приглашение, сможете назначить его организатором',
  },
  backToEvent: { id: 'organizer.backToEvent', defaultMessage: 'Вернуться к событию' },

  refusedAbsent: {
    id: 'organizer.refusedAbsent',
    defaultMessage: 'Участника нет во встрече — добавьте, чтобы назначить организатором',
  },
  refusedUndecided: {
    id: 'organizer.refusedUndecided',
    defaultMessage: 'Участник должен принять встречу, чтобы вы могли передать права организатора',
  },
  refusedNoRight: {
    id: 'organizer.refusedNoRight',
    defaultMessage: 'Назначить нового организатора может только действующий',
  },
  refusedExternal: {
    id: 'organizer.refusedExternal',
    defaultMessage: 'Внешний участник не может быть организатором',
  },
  changeOffline: {
    id: 'organizer.changeOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы сменить организатора',
  },
  changeFailed: {
    id: 'organizer.changeFailed',
    defaultMessage: 'Не удалось сменить организатора — попробуйте чуть позже',
  },
  addOffline: {
    id: 'organizer.addOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы добавить участника к встрече',
  },
  addFailed: { id: 'organizer.addFailed', defaultMessage: 'Не удалось добавить участника к встрече' },
  remindOffline: {
    id: 'organizer.remindOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы пригласить участника',
  },
  remindFailed: { id: 'organizer.remindFailed', defaultMessage: 'Не удалось пригласить участника' },
} as const;
