/*
 * Builds the record of remote keys that the page receives. Addresses made from the request's
 * origin come first, the features of the full profile go over them, then the bridge switch, and
 * last what the session has set by itself. The layers are joined by object spread, so a later
 * layer replaces a key as a whole and nothing is merged inside a value. A new outer record is made
 * at each call, but the nested values of the full profile are shared by all calls and must not be
 * changed in place.
 */
import type { SessionSettings } from './host-context';

/**
 * Values are switches, texts, lists or nested records. `injected-scripts.ts` writes them out as
 * JSON, so a value has to survive that: a function or undefined would vanish on the way to the
 * page.
 */
type RemoteKeys = Record<string, unknown>;

/** Where each service is. One origin for everything, so that no request needs another origin's leave. */
function getAddresses(origin: string): RemoteKeys {
  return {
    'all-hosts': {
      'oauth-url': `${origin}/host/api`,
      'root-url': `${origin}/`,
      'base-static-url': `${origin}/host/static/`,
      'avatar-url': `${origin}/host/avatars/pic?email=`,
      'email-url': new URL(origin).host,
      'auth-url': `${origin}/cgi-bin/auth`,
      'cloud-license-url': `${origin}/host/cloud-terms/LA`,
      'account-url': `${origin}/host/account`,
    },
    'portal-url': `${origin}/host/portal`,
    'base-static-img-url': `${origin}/host/img/`,
    'base-static-imgs2-url': `${origin}/host/img/`,
    'radar-stat-update-url': `${origin}/host/radar-failed`,
    'calendar-help-url': `${origin}/host/help/calendar`,
    'import-calendar-help-url': `${origin}/host/calendars`,
    'calls-example-link-url': `${origin}/host/help/call`,
    'clicker-whitelist-hosts': ['trusted.korvalo.example'],
    // Each of these two stands in no other address: by it the page knows which requests carry their token
    // in the header.
    'cloud-url': `${origin}/host/cloud`,
    'notes-api-url': `${origin}/host/notes-api`,
    'cloud-thumb-url': `${origin}/host/thumbs`,
    'cloud-public-url': `${origin}/host/public`,
    'cloud-mail-attaches-url': `${origin}/host/help/letter-attachment`,
    'notes-url': `${origin}/host/notes`,
    'create-board-source': `${origin}/host/help/board`,
    'trueconf-plugin-url': `${origin}/host/call-plugin`,
    'trueconf-hosts': ['meet.korvalo.example'],
    'ml-event-travel-link': `${origin}/host/help/travel`,
    'corp-domain': origin,
    'share-clnd-url': `${origin}/host/share`,
    'sharing-calendar-with-no-auth-url': `${origin}/shared-calendar`,
    'promo-documents-url': `${origin}/host/promo`,
    'csat-api-base-url': `${origin}/host/survey`,
    csat_domain: origin,
  };
}

/** Every feature that can be tried on one machine at the same time. */
const everyFeature: RemoteKeys = {
  ...switchOn(
    'vacation-calc',
    'updates-page-enabled',
    'draft_event_enable',
    'native-settings-enabled',
    'settings-enabled',
    'settings-general-settings-foundation-precache-enabled',
    'settings-general-settings-timezone-enabled',
    'settings-general-settings-touch-enabled',
    'settings-public-calendars-enabled',
    'settings-send-logs-enabled',
    'show-app-version',
    'use-user-timezone-for-event-dates',
    'use-user-timezone-for-current-time',
    'use-user-timezone-modal-sugest',
    'birthday-entry-point',
    'new-year-entry-point',
    'congratulation_default_entry_point_enabled',
    'new-public-calendars-view-touch',
    'new-public-calendars-view-touch-in-tutorial',
    'public-calendars-empty-state-promo-enabled',
    'shared-clnd',
    'sharing-calendar-with-no-auth-enabled',
    'shared-reminders-enabled',
    'formatted-event-description-enabled',
    'emoji-dropdown',
    'event-colors-enabled',
    'nonaccepted-event-color-enabled',
    'calendar-tasks-enabled',
    'event-note-enabled',
    'save-event-note-on-create',
    'event-board-enabled',
    'create-tesmar-calls-link-via-intranet',
    'zuntal-calls-auto-update-description-enabled',
    'tesmar-calls-auto-update-description-enabled',
    'attaches',
    'enable_download_attach',
    'download-all-attaches-enabled',
    'external-attendees-warning-enabled',
    'invite-message-attaches-download-enabled',
    'bridge-download-file-enabled',
    'show-copy-button',
    'show-spam-button',
    'delete-event-confirm',
    'add-attendee-error-popup-enabled',
    'validate-form-title-by-empty',
    'validate-form-title-by-length',
    'superapp_submit_btn_slow_network',
    'sms-reminders',
    'zuntal-reminders',
    'web-push-reminders',
    'show-time-select',
    'optional-attendees',
    'attendees-pagination',
    'copy-all-attendees',
    'show-export-attendees-to-csv-button',
    'show-attendees-rights-settings',
    'change-event-owner-from-attendees-rights-menu-enabled',
    'confrooms-using-calendar-form',
    'is-conf-room-booking-enabled',
    'is-conf-room-booking-enabled-in-edit',
    'is-corp-user',
    'is-post-message-for-conf-room-booking-enabled',
    'foundation-enabled',
    'ww-enabled',
    'offline-first',
    'foundation-preload-ab',
    'offline-idtor',
    'offline-attaches',
    'persisted-logs',
    'error-boundary-send-log',
    'spec_project',
    'mascot-empty-state',
    'event-decline-notification-enabled',
    'allow-feature-dev-param',
    'expose-app-devtools',
  ),
  'enabled-touch-view-modes': 'week,mlEvents',
  'enabled-view-modes': 'agenda,week,month,year',
  'event-note-promo': { type: 'event-note', enable: true, show_max_count: 3, showTimeout: 600_000 },
  'calls-v3': 'zuntal,tesmar,trueconf',
  'foundation-exec': 'ww',
  'events-prefetching-config': { enabled: true, weeksBeforeCount: 1, weeksAfterCount: 2 },
  'calendars-prefetching-config': { enabled: true },
  'apollo-cache-events-persistence-config': { enabled: true, weeksBeforeCount: 1, weeksAfterCount: 2 },
  spec_project_info: {
    zire: { title: 'Билеты и жильё для поездки', linkZireCreateEvent: '/host/help/travel' },
  },
};

/**
 * Both profiles get the addresses, since the page needs them whatever features are on; "default"
 * adds nothing to them.
 */
export function getRemoteKeys(profile: 'default' | 'full', origin: string): RemoteKeys {
  return { ...getAddresses(origin), ...(profile === 'full' ? everyFeature : {}) };
}

/** The profile's keys, and what the panel or a test has set over them. */
export function getSessionKeys(settings: SessionSettings, origin: string): RemoteKeys {
  // The order decides who wins. With the profile "full", 'event-colors-enabled' is true, and a
  // session with `{ 'event-colors-enabled': false }` in its features gets false. The legacy bridge
  // leaves 'use-tesmar-bridge' out instead of setting it to false, and the features can still
  // override either choice.
  return {
    ...getRemoteKeys(settings.profile, origin),
    ...(settings.bridgePath === 'current' ? { 'use-tesmar-bridge': true } : {}),
    ...settings.features,
  };
}

/**
 * This has to stay a function declaration. `everyFeature` calls it further up while the module
 * loads, which works only because declarations are hoisted; a `const` arrow function in this place
 * would throw at import.
 */
function switchOn(...keys: string[]): RemoteKeys {
  // `switchOn('attaches', 'sms-reminders')` gives `{ attaches: true, 'sms-reminders': true }`. A
  // name listed twice ends up as one key, and no names give an empty record.
  return Object.fromEntries(keys.map((key) => [key, true]));
}
