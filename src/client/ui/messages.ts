export const messages = {
  pictureAlt: { id: 'JZzhUw==', defaultMessage: 'Календарь' },
} as const;
