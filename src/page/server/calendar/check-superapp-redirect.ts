/*
 * Decides between three outcomes for a visit: a blocking script, a destination, or neither. The
 * kit does the matching; the settings supply the switches and rules.
 */
import { ssrFeatureAccessor } from '@/config';
import {
  getBlockingScript,
  getSuperappRedirectUrl,
  type SuperappRedirectRules,
} from './superapp-redirect-kit';

const defaultRules: SuperappRedirectRules = {
  redirectMap: {},
  queryGuards: [],
  ignorePathSegments: [],
  ignoreQueries: [],
  blockRevision: 1,
};

/** Whether a visitor of the web calendar is led on to the super-app, or gets a script that keeps them here. */
export function checkSuperappRedirect(url: string, cookie = ''): { script?: string; destination?: string } {
  const settings = ssrFeatureAccessor();
  // The block is tried before SUPERAPP_REDIRECT_ALLOWED is looked at, so it works even while
  // redirects are switched off.
  const script =
    settings.SUPERAPP_REDIRECT_BLOCK &&
    getBlockingScript(url, cookie, settings.SUPERAPP_REDIRECT_BLOCK_EXPIRES);
  if (script) return { script };
  if (!settings.SUPERAPP_REDIRECT_ALLOWED) return {};
  const startTime = { name: 'redirect_st', value: String(Date.now()) };
  // Configured rules replace the defaults key by key. The visit's own values come last, so the
  // configuration cannot override them.
  return {
    destination: getSuperappRedirectUrl('calendar', {
      ...defaultRules,
      ...settings.SUPERAPP_REDIRECT_CONFIG,
      currentHref: url,
      cookie,
      disableLocationReplace: true,
      addQueries: settings.SUPERAPP_REDIRECT_SEND_START_TIME ? [startTime] : [],
    }),
  };
}
