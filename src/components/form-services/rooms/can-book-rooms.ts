import {
  CONFROOMS_USING_CALENDAR_FORM,
  IS_CONF_ROOM_BOOKING_ENABLED,
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT,
} from '@/config/constants';

/** In any way: in the intranet, for a new or a saved event, or with the calendar's own planner. */
export const canBookRooms =
  IS_CONF_ROOM_BOOKING_ENABLED || IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT || CONFROOMS_USING_CALENDAR_FORM;
