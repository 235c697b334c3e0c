import { type ApiConfig, createBookingRequests, createHttpClient } from '@/booking';
import { getOAuthApiService } from '@/client/auth';
import { getCurrentUserEmail } from '@/client/user';
import { CONFROOMS_SERVICE_API_AUTH_TYPE, CONFROOMS_SERVICE_API_BASE_URL } from '@/config/constants';

/**
 * Fetched if need be: without a token the service would say that there are no rooms. Renewed too: while a form is open,
 * maybe nobody else asks for anything, and it cannot be saved before its rooms are checked.
 */
async function getRoomsOAuthToken(refused?: string): Promise<string | null> {
  if (CONFROOMS_SERVICE_API_AUTH_TYPE !== 'oauth') return null;
  return refused ? getOAuthApiService().replaceToken(refused) : getOAuthApiService().fetchToken();
}

export const roomsApi = {
  apiPrefix: CONFROOMS_SERVICE_API_BASE_URL,
  getAccessToken: getRoomsOAuthToken,
} satisfies ApiConfig;

/** For who asks the room service without a planner. */
export const createRoomRequests = () =>
  createBookingRequests(createHttpClient(roomsApi, getCurrentUserEmail()));
