/*
 * Tells two kinds of call link apart, one by a pattern for the whole address and the other by its
 * parsed host.
 */
import { TRUECONF_HOSTS } from '@/config/constants';
import { coreLoggerDispatchSelfError } from '@/foundation/page';

const FORMER_SERVICE_ROOM = /^https:\/\/videocalls\.korvalo\.example\/room\/[a-z0-9-]+$/;

export function isFormerServiceLink(link: string): boolean {
  return FORMER_SERVICE_ROOM.test(link);
}

export function isTrueconfLink(link: string): boolean {
  try {
    // The host keeps a port that is not the scheme's default, so such a port takes part in the
    // comparison.
    return TRUECONF_HOSTS.includes(new URL(link).host);
  } catch (error) {
    coreLoggerDispatchSelfError('evt-call-not-url', error, { call: link });
    return false;
  }
}
