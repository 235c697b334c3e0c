/**
 * Texts for the public day's heading and for its refused-link screen.
 */
export const messages = {
  day: { id: 'PxFCdA==', defaultMessage: 'День' },
  invalidLink: { id: 'vHNnug==', defaultMessage: 'Ссылка недействительна' },
  askOwner: { id: '72bAQw==', defaultMessage: 'Обратитесь к владельцу календаря за новой' },
} as const;
