/*
 * Starts the mail helper flags over the RPC client of the mail API and reports the outcome as a
 * single promise.
 */
import { MailApiService } from '@/client/rest';
import { getCurrentUserEmail } from '@/client/user';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { SPEC_PROJECT } from '@/config/constants';
import { initMailFlags, SPEC_PROJECT_TITLES } from '@/config/helper-flags';

/** Fetches the user's helper flags, and fails when they cannot be had. */
export function initFlagsOverRpc(): Promise<void> {
  const hasSpecialProject = SPEC_PROJECT && isBundleOrSuperapp(getAppSource());
  return new Promise((resolve, reject) => {
    // A failure can come through onError or as a rejection. Whichever settles the promise first
    // decides, and later calls change nothing.
    initMailFlags(
      { RPC: MailApiService.get().RPC },
      {
        flagsMap: hasSpecialProject ? SPEC_PROJECT_TITLES : {},
        api_v1_helpers: {},
        activeEmail: getCurrentUserEmail(),
      },
      { onError: reject },
    ).then(resolve, reject);
  });
}
