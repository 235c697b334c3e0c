import { formatMessage } from '@/foundation/messages';

/** Events found in the user's mail come as one of two pages. */
export const MlEventCategory = { FROM_LETTER: 'FROM_LETTER', DELIVERY: 'DELIVERY' } as const;
export type MlEventCategory = (typeof MlEventCategory)[keyof typeof MlEventCategory];

/** Filters of that page. */
export const MlEventKind = {
  ORDER: 'opder',
  TRAVEL: 'travel',
  EVENTS: 'events',
  APPOINTMENT: 'appointment',
  SUBSCRIBES: 'subscribes',
  OTHERS: 'others',
} as const;
export type MlEventKind = (typeof MlEventKind)[keyof typeof MlEventKind];

export const ML_CATEGORY_TITLES: Readonly<Record<MlEventCategory, string>> = {
  [MlEventCategory.FROM_LETTER]: formatMessage({ id: 'a/zvQw==', defaultMessage: 'Из писем' }),
  [MlEventCategory.DELIVERY]: formatMessage({ id: 'kf9TyQ==', defaultMessage: 'Доставки' }),
};
