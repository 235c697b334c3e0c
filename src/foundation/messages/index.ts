export { defineMessages } from './define-messages';
export type { Message } from './format-message';
export { formatMessage } from './format-message';
export { type PluralForms, pluralize } from './plural';
export { EM_DASH, LOCALE, MIDDLE_DOT, NBSP, NEWLINE } from './text-symbols';
