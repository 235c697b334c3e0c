/*
 * Hands components their text function through context, by a hook or as an i18n prop; outside a
 * provider they get the planner's own dictionary.
 */
import { type ComponentType, createContext, type ReactNode, useContext, useMemo } from 'react';
import type { BookingI18n } from '../dictionary';
import { bookingText } from './booking-text';

export interface WithI18n {
  i18n: BookingI18n;
}

const BookingI18nContext = createContext<WithI18n>({ i18n: bookingText });

/** What the host has no text for comes from the planner's own dictionary. */
export function BookingI18nProvider({ i18n, children }: Partial<WithI18n> & { children: ReactNode }) {
  // Kept until the host passes another function, since a new value redraws its readers. An empty
  // string from the host counts as a text.
  const value = useMemo<WithI18n>(
    () => ({ i18n: (key, values) => i18n?.(key, values) ?? bookingText(key, values) }),
    [i18n],
  );
  return <BookingI18nContext value={value}>{children}</BookingI18nContext>;
}

export function useBookingI18n(): WithI18n {
  return useContext(BookingI18nContext);
}

export function withBookingI18n<Props extends object>(Component: ComponentType<Props & WithI18n>) {
  return function WithBookingI18n(props: Props) {
    // The context's i18n comes last and wins over one passed in props.
    return <Component {...props} {...useBookingI18n()} />;
  };
}
