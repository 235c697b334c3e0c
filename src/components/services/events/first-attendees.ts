import { ATTENDEES_PAGINATION } from '@/config/constants';

/** How many attendees come with an event. */
export const FIRST_ATTENDEES_DEFAULT = ATTENDEES_PAGINATION ? 3 : 100;
