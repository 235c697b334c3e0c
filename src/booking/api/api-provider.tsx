/*
 * Builds one booking API for the components below it and hands it to them through a React context.
 * The HTTP client is made first and the API's hooks are made around it, both memoized so that they
 * stay the same between renders.
 */
import { createContext, type ReactNode, useContext, useMemo } from 'react';
import { type BookingApi, createBookingApi } from './create-booking-api';
import { createHttpClient } from './create-http-client';
import type { ApiConfig } from './records';

const BookingApiContext = createContext<BookingApi | null>(null);

interface ApiProviderProps {
  apiConfig?: ApiConfig;
  currentUserEmail?: string;
  children: ReactNode;
}

export function ApiProvider({ apiConfig, currentUserEmail, children }: ApiProviderProps) {
  const { apiPrefix, getAccessToken } = apiConfig ?? {};
  // It depends on the two fields, not on the config object: a new object with the same values
  // keeps the client, and with it the refused token that the client remembers.
  const client = useMemo(
    () => createHttpClient({ apiPrefix, getAccessToken }, currentUserEmail),
    [apiPrefix, getAccessToken, currentUserEmail],
  );
  const api = useMemo(() => createBookingApi(client, apiConfig), [client, apiConfig]);
  return <BookingApiContext value={api}>{children}</BookingApiContext>;
}

export function useBookingApi(): BookingApi {
  const api = useContext(BookingApiContext);
  if (!api) throw new Error('ApiProvider should be mounted');
  return api;
}
