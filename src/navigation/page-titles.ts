import { formatMessage } from '@/foundation/messages';

// The app has no translations, so each title is worked out once.
export const CREATE_EVENT_TITLE = formatMessage({ id: 'rEplPw==', defaultMessage: 'Новое событие' });
export const TOUCH_EDIT_EVENT_TITLE = formatMessage({ id: '9s/cHA==', defaultMessage: 'Просмотр события' });
export const TOUCH_EDIT_TASK_TITLE = formatMessage({ id: 'wey7nQ==', defaultMessage: 'Просмотр задачи' });
export const CREATE_CALENDAR_TITLE = formatMessage({ id: '3x6AKg==', defaultMessage: 'Новый календарь' });
export const EDIT_CALENDAR_TITLE = formatMessage({ id: 'vwDIMQ==', defaultMessage: 'Настройки календаря' });
export const TUTORIAL_TITLE = formatMessage({ id: 'yelTpQ==', defaultMessage: 'Настройка календарей' });
export const TEMPLATES_TITLE = formatMessage({ id: 'G7G6Hg==', defaultMessage: 'Все шаблоны' });
export const UPDATES_TITLE = formatMessage({ id: 'UumVBQ==', defaultMessage: 'Обновления' });
export const IMPORT_CALENDAR = formatMessage({ id: '+xHs2g==', defaultMessage: 'Импорт календаря' });
export const ALL_TEMPLATES = formatMessage({ id: '/LKlug==', defaultMessage: 'Все шаблоны' });
export const PUBLIC_CALENDARS_TITLE = formatMessage({ id: 'DnjxjQ==', defaultMessage: 'Интересные события' });
export const EDIT_EVENT_ORGANIZER_TITLE = formatMessage({
  id: 'htfaPQ==',
  defaultMessage: 'Назначьте организатора',
});
export const INBOX_TITLE = formatMessage({ id: 'ecnXtA==', defaultMessage: 'Приглашения' });
/** The event page shows it until it knows what it has opened. */
export const EMPTY_PAGE_TITLE = '';

type Titles = Readonly<Record<string, string | undefined>>;

/** By the action of a calendar's address. */
export const CALENDAR_PAGE_TITLES: Titles = {
  create: CREATE_CALENDAR_TITLE,
  edit: EDIT_CALENDAR_TITLE,
  import: EDIT_CALENDAR_TITLE,
  importLink: IMPORT_CALENDAR,
};

/** By the action of an event's address. */
export const EVENT_PAGE_TITLES: Titles = {
  create: CREATE_EVENT_TITLE,
  edit: TOUCH_EDIT_EVENT_TITLE,
  inbox: INBOX_TITLE,
};
