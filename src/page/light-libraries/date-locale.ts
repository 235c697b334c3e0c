/** In place of the English one, which the library brings along and we never ask for. */
export { ru as defaultLocale } from 'date-fns/locale/ru';
