import { ROOT_URL } from '@/config/constants';

/** Where other calendar programs find the calendar. */
export function getCalDavPrincipalUrl(email: string, calendarUid: string): string {
  const [login, domain] = email.split('@');
  return encodeURI(`${ROOT_URL}principals/${domain}/${login}/calendars/${calendarUid}/`);
}
