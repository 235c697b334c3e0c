/*
 * Holds the texts of the calendar import; placeholders such as `{weight}` and `{count}` must match
 * the names given to `formatMessage`. `imported` carries its own id, so it stands outside
 * `defineMessages`.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('importCalendar', {
    offline: 'Подключитесь к интернету, чтобы добавить календарь',
    notFound: 'По этой ссылке календарь не находится',
    brokenLink: 'Ссылка не работает — наверное, в ней ошибка',
    tooBig: 'Календарь слишком тяжелый: он весит больше {weight} МБ',
    alreadyExists: 'Такой календарь вы уже добавляли',
    tooManyEvents: 'Календарь слишком крупный: в нём более {count} событий',
    partly: 'Часть событий не импортирована: их не удалось прочитать',
  }),
  imported: { id: 'ZcpySA==', defaultMessage: 'Календарь импортирован {mdash}{lsep}вот-вот загрузится' },
};
