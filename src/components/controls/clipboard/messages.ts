/**
 * Texts for a link that was copied or could not be; 'as const' keeps the ids as literal types.
 */
export const messages = {
  copied: { id: 'clipboard.copied', defaultMessage: 'Ссылка скопирована' },
  notCopied: { id: 'clipboard.notCopied', defaultMessage: 'Не удалось скопировать ссылку' },
} as const;
