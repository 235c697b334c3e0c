export const messages = {
  loading: { id: 'pageSkeleton.loading', defaultMessage: 'Загружается...' },
  pictureAlt: { id: 'JZzhUw==', defaultMessage: 'Календарь' },
} as const;
