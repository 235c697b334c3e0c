import { getSsrProps } from '@/config';
import { SHARING_CALENDAR_WITH_NO_AUTH_ENABLED } from '@/config/constants';

/** The page shows one calendar to somebody who has its link and need not be signed in. */
export const isSharedCalendarTokenMode =
  SHARING_CALENDAR_WITH_NO_AUTH_ENABLED && Boolean(getSsrProps()?.token);
