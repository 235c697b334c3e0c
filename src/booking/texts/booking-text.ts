import { BOOKING_DICTIONARY, type BookingI18n } from '../dictionary';

/** A placeholder whose value is empty or 0 stays as it is. */
export const bookingText: BookingI18n = (key, values = {}) => {
  const text: string | undefined = BOOKING_DICTIONARY[key];
  if (text === undefined) return undefined;
  return Object.entries(values).reduce(
    (filled, [name, value]) => (value ? filled.replace(`{${name}}`, () => String(value)) : filled),
    text,
  );
};
