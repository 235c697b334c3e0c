import { getPageGlobal } from './page-global';

/** Whether the native app talks over `CalendarJsBridge`; asked at each call, because start-up may remove it. */
export function isLegacy(): boolean {
  return Boolean(getPageGlobal('CalendarJsBridge'));
}
