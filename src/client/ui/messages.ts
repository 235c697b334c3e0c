/**
 * Texts as plain id and default pairs; `as const` keeps them literal types.
 */
export const messages = {
  loading: { id: 'page.loading', defaultMessage: 'Загружается...' },
  pictureAlt: { id: 'JZzhUw==', defaultMessage: 'Календарь' },
} as const;
