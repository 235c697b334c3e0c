export const messages = {
  offline: {
    id: 'importCalendar.offline',
    defaultMessage: 'Подключитесь к интернету, чтобы добавить календарь',
  },
  notFound: { id: 'importCalendar.notFound', defaultMessage: 'По этой ссылке календарь не находится' },
  brokenLink: {
    id: 'importCalendar.brokenLink',
    defaultMessage: 'Ссылка не работает — наверное, в ней ошибка',
  },
  tooBig: {
    id: 'importCalendar.tooBig',
    defaultMessage: 'Календарь слишком тяжелый: он весит больше {weight} МБ',
  },
  alreadyExists: { id: 'importCalendar.alreadyExists', defaultMessage: 'Такой календарь вы уже добавляли' },
  tooManyEvents: {
    id: 'importCalendar.tooManyEvents',
    defaultMessage: 'Календарь слишком крупный: в нём более {count} событий',
  },
  partly: {
    id: 'importCalendar.partly',
    defaultMessage: 'Часть событий не импортирована: их не удалось прочитать',
  },
  imported: { id: 'ZcpySA==', defaultMessage: 'Календарь импортирован {mdash}{lsep}вот-вот загрузится' },
} as const;
