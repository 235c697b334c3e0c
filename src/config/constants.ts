/*
 * Every flag and setting that the app reads at run time: one row a constant, with its key, its kind and its
 * default. Rows are worked out once, when this module is first loaded. That must happen after the page has imported
 * all sources of flags: nothing that the entry chunk loads may import this module, nor anything that imports it.
 * Tests set their flags first, with `loadWithFlags`.
 *
 * A constant is its key in capitals, unless it says the opposite or combines several things.
 */

import { isValidTimezone } from '@/foundation/dates';
import { tryOr } from '@/foundation/functions';
import { isInIframe } from '@/foundation/page';
import { uniqueArray } from '@/foundation/plain-data';
import { AppSource } from './app-environment/app-source';
import { AppVariant, BUILD_VARIANT } from './app-environment/build-target';
import { isDpipMode } from './app-environment/dpip-mode';
import { getAppSource } from './app-environment/get-app-source';
import { isRegularWeb, isRozirTouch } from './app-environment/platform-checks';
import { isServiceWorkerSupported, isWebWorkerSupported } from './app-environment/runtime-env';
import { superappConfig } from './app-environment/superapp-config';
import { IS_BUNDLE, IS_MOBILE_BUNDLE, IS_ZUNTAL_DESKTOP_BUNDLE } from './build-constants';
import {
  chooseOfflineExecutor,
  completeAvailableThemes,
  getBuildVersion,
  getDefaultAttachesBridge,
  importExtraConfig,
  pickSearchParams,
} from './constant-rules';
import {
  defaultAddresses,
  edvanoAuthOrigins,
  embeddingOriginPattern,
  getMailAddresses,
  loggerPresetPrefix,
  statisticsOrigins,
  trustedLinkHosts,
} from './default-addresses';
import { features } from './features';
import { ssrFeatureAccessor } from './page-config/page-settings';
import { createHostReader } from './page-config/read-hosts';
import { getSsrProps } from './page-config/ssr-props';
import {
  isPresent,
  readAddress,
  readBoolean,
  readDelay,
  readDurationMs,
  readInteger,
  readIntegers,
  readJson,
  readList,
  readOneOf,
  readRegExp,
  readText,
} from './read-flags';
import { CallProvider } from './vocabulary/call-provider';
import { InAppPromoType } from './vocabulary/in-app-promo-type';
import { ML_CATEGORY_TITLES, MlEventCategory } from './vocabulary/mail-events';

// Before any key is read: the extra section overrides every earlier source.
importExtraConfig();

/**
 * May be empty, so readers go through optional chaining: without server properties the superapp
 * check rests on its key alone and themes count as disabled.
 */
const ssrProps = getSsrProps();
/**
 * Taken once and spread into exports below. IS_MINI is not exported from here; it only picks the
 * set of mail addresses.
 */
const settings = ssrFeatureAccessor();
/**
 * Bound to the flags after the extra section has been imported. The service hosts further down are
 * read through it by key, with no default given at the call.
 */
const getHost = createHostReader(features);
/**
 * Supplies the defaults of three rows, "bralden-superapp-resource", "ml-event-travel-link" and
 * "portal-url". Each can still be replaced by its own key.
 */
const mailAddresses = getMailAddresses(settings.IS_MINI);
/**
 * May be empty, which is why the touch header row tests it before passing it on. It also decides
 * whether a framed touch page belongs to the mail interface and whether the Zuntal bridge is
 * wanted.
 */
const appSource = getAppSource();
// Outside a page, in tests and tools, there is no address.
const { origin, search } = tryOr(() => window.location, { origin: '', search: '' });

// ── Settings that the page server reads too ────────────────────────────────────────────────────────────────────

export const {
  ACCOUNT_URL,
  AUTH_URL,
  CALENDAR_DEFAULT_COLOR,
  CUSTOM_APP_MAIL_THEME,
  DEFAULT_DARK_THEME,
  DEFAULT_WHITE_THEME,
  DOMAINS_WITH_STALVO,
  EMAIL_URL,
  ENABLE_ASYNC_PORTAL,
  ENABLE_ZUNTAL_SSO,
  ENABLED_VIEW_MODES,
  IS_DEBUG,
  OFFLINE_IDENTIFIER_ENABLED,
  OFFLINE_IDENTIFIER_TYPE,
  SHARING_CALENDAR_WITH_NO_AUTH_ENABLED,
  SKIP_HITS_PROTECTION,
  TOUCH_VIEW_MODES,
} = settings;

// ── Where the app runs ─────────────────────────────────────────────────────────────────────────────────────────

export const IS_BRALDEN_SUPERAPP = isPresent('is-bralden-superapp') || ssrProps?.isBraldenSuperapp === true;
/**
 * The key can add touch to another build, but cannot take it away from a touch build. Many rows
 * below read this constant, so it has to stay above them: a const that is read before its own line
 * has run throws and would stop the whole module from loading.
 */
export const IS_TOUCH = isPresent('is-touch') || BUILD_VARIANT === AppVariant.TOUCH;
/**
 * Independent of IS_TOUCH: with the "is-touch" key on a ZUNTAL build both are true. Code that
 * branches on the two must decide which one it asks first.
 */
export const IS_ROZIR = isPresent('is-rozir') || BUILD_VARIANT === AppVariant.ZUNTAL;
/**
 * Depends on the key alone; neither the build nor the frame around the page is consulted.
 */
export const IS_EMBEDDED = isPresent('is-embedded');
/**
 * Looks at the packaging and not at the device, so a touch page rendered by the page server counts
 * as standalone too.
 */
export const IS_STANDALONE_WEB = !IS_EMBEDDED && !IS_BUNDLE;
/**
 * The counterpart of the row above: it looks at the variant and not at the packaging. A packaged
 * build that is neither touch nor ZUNTAL passes here, yet fails IS_STANDALONE_WEB.
 */
export const IS_DESKTOP_WEB = !IS_TOUCH && !IS_ROZIR && !IS_EMBEDDED;
/** Framed by the mail web interface or its widgets. */
export const IS_IFRAME_IN_SILVANO = readBoolean(
  'is-iframe-in-silvano',
  IS_TOUCH && isInIframe() && (appSource === AppSource.SILVANO || appSource === AppSource.WIDGETS),
);
/**
 * Follows the frame check by default. The key can force the bridge either way, for instance to try
 * it outside a frame.
 */
export const USE_TESMAR_BRIDGE = readBoolean('use-tesmar-bridge', IS_IFRAME_IN_SILVANO);
/**
 * Three independent reasons switch the bridge on by default: the ZUNTAL variant, a touch page
 * whose source is recognised as Rozir touch, or the Bralden superapp. The source counts for touch
 * only, so the same source on a desktop page gives no bridge unless one of the other two holds.
 */
export const USE_ZUNTAL_BRIDGE = readBoolean(
  'use-zuntal-bridge',
  IS_ROZIR || (IS_TOUCH && isRozirTouch(appSource)) || IS_BRALDEN_SUPERAPP,
);
export const DISABLE_ZUNTAL_PROTOCOL = readBoolean('disable-zuntal-protocol', IS_BRALDEN_SUPERAPP);
/**
 * Only the desktop bundle waits for authorisation by default. A web page that uses the bridge
 * starts it without this wait unless the key asks for it.
 */
export const INIT_ZUNTAL_AFTER_AUTH = readBoolean('init-zuntal-after-auth', IS_ZUNTAL_DESKTOP_BUNDLE);
export const ZUNTAL_B_INIT_TMOUT = readDelay('zuntal-b-init-tmout', 3000);
export const OPEN_IN_NEW_WEBVIEW_ENABLED = readBoolean('open-in-new-webview-enabled', IS_MOBILE_BUNDLE);
/**
 * Opt-out only: a mobile bundle has native toasts until the key is present, and no key can bring
 * them to a build without a mobile host.
 */
export const MOBILE_NATIVE_TOASTS_ENABLED =
  IS_MOBILE_BUNDLE && !isPresent('is-mobile-native-toasts-disabled');
export const NATIVE_HANDLER_STUB_COUNT = readInteger('native-handler-stub-count', 50);
/**
 * The default comes from the host's "qa-enabled", where a truthy value of any kind is enough. The
 * key still has the last word.
 */
export const IS_AUTOTEST = readBoolean('is-autotest', superappConfig.QA_ENABLED);
/**
 * Mobile bundles carry the test name in the accessibility label, other builds in a data attribute.
 * Selectors in tests have to use this constant, or they will find nothing on one of the two.
 */
export const QA_ATTR_NAME = readText('qa-attr-name', IS_MOBILE_BUNDLE ? 'aria-label' : 'data-test-id');
/**
 * Any one of the three is enough. As IS_AUTOTEST follows the host's "qa-enabled", the native app
 * can expose the tools without a single flag being set.
 */
export const EXPOSE_APP_DEVTOOLS = isPresent('expose-app-devtools') || IS_DEBUG || IS_AUTOTEST;
/**
 * One well-known zone is probed to learn whether the runtime handles named time zones. If it does
 * not, the time zone rows below are false whatever their keys say, so nothing there asks for a
 * conversion that would fail.
 */
export const TIMEZONES_SUPPORTED = isValidTimezone('America/New_York');
/**
 * Outside a browser navigator or its platform may be missing and the call would throw; the guard
 * turns that into false so that the module still loads.
 */
export const IS_WINDOWS_PLATFORM = tryOr(() => navigator.platform.includes('Win'), false);
/**
 * Touch pages framed by the mail interface are left out, in line with the compact sizes that they
 * get just below.
 */
export const IS_NATIVE_TIME_PICKER = IS_TOUCH && !IS_IFRAME_IN_SILVANO;
/** Horizontal and vertical size class of the control kit. */
export const ADAPTIVITY_SIZES: readonly [sizeX: 'compact' | 'regular', sizeY: 'compact' | 'regular'] = [
  IS_TOUCH && IS_IFRAME_IN_SILVANO ? 'compact' : 'regular',
  IS_TOUCH && !IS_IFRAME_IN_SILVANO ? 'regular' : 'compact',
];
/**
 * The source is tested first because it may be empty. Without a source the default is false, and
 * only the key can switch the header on.
 */
export const TOUCH_HEADER_ENABLED = readBoolean(
  'touch-header-enabled',
  Boolean(appSource) && isRegularWeb(appSource),
);
/**
 * Worked out before the router row, whose default depends on it: a patched history also means hash
 * routing on touch.
 */
export const HISTORY_PATCH_ENABLED = readBoolean('history-patch-enabled', isDpipMode(IS_TOUCH));
/**
 * On touch the router defaults to hashes if history is patched or the page is a mobile bundle, so
 * an Android touch bundle without keys gets true. Setting "touch-hash-router" to false undoes
 * that. The second key is not limited to desktop in this expression: when it is present, the
 * result is true on touch as well.
 */
export const HASH_ROUTER_ENABLED =
  (IS_TOUCH && readBoolean('touch-hash-router', HISTORY_PATCH_ENABLED || IS_MOBILE_BUNDLE)) ||
  isPresent('desktop-hash-router');
/**
 * Being embedded wins over the key, so a page inside another product does not show a second cross
 * navigation.
 */
export const CROSSNAV_ENABLED = !IS_EMBEDDED && readBoolean('crossnav-enabled');
/**
 * Fixed when the module is evaluated, in milliseconds since the epoch. The page and a worker that
 * loads this module on its own get different values.
 */
export const SESSION_START_TS = Date.now();
/**
 * Three parts joined by colons, as in "master:1:bundle:5.android-0". The first part may hold a
 * colon itself, as it does here, so splitting the text at colons does not give back the three
 * parts.
 */
export const BUILD_VERSION = getBuildVersion();
/** Parameters of the address that survive a return to the start. */
export const PRESERVED_GET_PARAMS = pickSearchParams(
  readList('preserved-get-parameters', [
    'offline-desktop',
    'ftrs',
    'allowed-db-engines',
    ...(IS_BUNDLE ? ['email'] : []),
  ]),
  search,
);
export const TODAY_ELEMENT_IDS = {
  MONTH: 'month-today',
  CURRENT_TIME: 'today-current-time',
  AGENDA: 'agenda-today',
} as const;

// ── Switches that are on unless a setting says otherwise ───────────────────────────────────────────────────────

export const AGENDA_CREATE_EVENT_SUGGESTIONS_TOUCH = readBoolean(
  'agenda-create-event-suggestions-touch',
  true,
);
export const CALDAV_LINK = readBoolean('caldav-link', true);
export const CALCULATE_VACATION_BUTTON = readBoolean('calculate_vacation_button', true);
export const CALCULATE_VACATION_PAGE_ENABLED = readBoolean('calculate_vacation_page_enabled', true);
export const CALENDAR_ATTENDEES = readBoolean('calendar-attendees', true);
export const CONGRATULATIONS_PAGE_ENABLED = readBoolean('congratulations-page-enabled', true);
export const CONGRATULATIONS_PAGE_RESPONSE_EDITABLE = readBoolean(
  'congratulations-page-response-editable',
  true,
);
export const CUSTOM_RECURRENCE = readBoolean('custom-recurrence', true);
export const CUSTOM_REMINDERS = readBoolean('custom-reminders', true);
export const CUSTOM_REMINDERS_TOUCH = readBoolean('custom-reminders-touch', true);
export const DATE_PICKER_IN_TOUCH_VIEWS_COLLAPS_BY_DEFAULT = readBoolean(
  'date-picker-in-touch-views-collaps-by-default',
  true,
);
export const ENABLE_CALENDAR_HELP_BUTTON = readBoolean('enable-calendar-help-button', true);
export const EXTERNAL_AUTH = readBoolean('external-auth', true);
export const FORCESUBMIT_FLUSHSYNC_ENABLED = readBoolean('forcesubmit-flushsync-enabled', true);
export const ICS_MESSAGES_AND_ATTACHES = readBoolean('ics-messages-and-attaches', true);
export const INBOX_PAGE = readBoolean('inbox-page', true);
export const INTERSECTING_EVENTS_ALERT = readBoolean('intersecting-events-alert', true);
export const IOS_ICS_MESSAGES_AND_ATTACHES = readBoolean('ios-ics-messages-and-attaches', true);
export const IS_BRIDGE_STORAGE_ENABLED = readBoolean('is-bridge-storage-enabled', true);
export const PUBLIC_CALENDARS_NET_ONLY = readBoolean('public-calendars-net-only', true);
export const PUSH_REMINDERS = readBoolean('push-reminders', true);
export const SELECT_VACATION_DATE_PAGE_ENABLED = readBoolean('select_vacation_date_page_enabled', true);
export const SHOW_HOLIDAYS = readBoolean('show-holidays', true);
export const TOUCH_ADD_EVENT_BUTTON_ENABLED = readBoolean('touch-add-event-button-enabled', true);
export const UNACCEPTED_CALENDARS = readBoolean('unaccepted-calendars', true);

// ── Switches that need the value true ──────────────────────────────────────────────────────────────────────────

export const ADD_ATTENDEE_ERROR_POPUP_ENABLED = readBoolean('add-attendee-error-popup-enabled');
export const ALTERNATIVE_EVENT_TIME_SUGGESTIONS_ENABLED = readBoolean(
  'alternative-event-time-suggestions-enabled',
);
export const APOLLO_CACHE_USE_INDEXED_DB = readBoolean('apollo-cache-use-indexed-db');
export const ARROW_DOWN_SUPERAPP_MINI_CALENDAR = readBoolean('arrow_down_superapp_mini_calendar');
/**
 * Also the gate for offline attachments: while it is false, OFFLINE_ATTACHES is false, and with it
 * the status, analytics and offline interface rows that build on it.
 */
export const ATTACHES = readBoolean('attaches');
export const ATTACHMENTS_CLOUD_CHECK_ENABLED = readBoolean('attachments-cloud-check-enabled');
export const ATTENDEES_PAGINATION = readBoolean('attendees-pagination');
export const AUTOAPPEND_CONFROOMS_TO_LOCATION_ENABLED = readBoolean(
  'autoappend-confrooms-to-location-enabled',
);
export const BIRTHDAY_ENTRY_POINT = readBoolean('birthday-entry-point');
export const BRIDGE_KEYS_MIGRATE_TO_INDEX_DB_ENABLED = readBoolean('bridge-keys-migrate-to-index-db-enabled');
export const CALENDAR_TASKS_ENABLED = readBoolean('calendar-tasks-enabled');
export const CALENDARS_ADD_BUTTON = readBoolean('calendars-add-button');
export const CHANGE_EVENT_OWNER_FROM_ATTENDEE_MENU_ENABLED = readBoolean(
  'change-event-owner-from-attendee-menu-enabled',
);
export const CHANGE_EVENT_OWNER_FROM_ATTENDEES_RIGHTS_MENU_ENABLED = readBoolean(
  'change-event-owner-from-attendees-rights-menu-enabled',
);
/**
 * One of two ways to CONFROOMS_CALENDAR_FORM_ENABLED. The other is the read-only variant, which
 * has keys of its own.
 */
export const CONFROOMS_USING_CALENDAR_FORM = readBoolean('confrooms-using-calendar-form');
export const CONGRATULATION_DEFAULT_ENTRY_POINT_ENABLED = readBoolean(
  'congratulation_default_entry_point_enabled',
);
export const CREATE_TESMAR_CALLS_LINK_VIA_INTRANET = readBoolean('create-tesmar-calls-link-via-intranet');
export const DATE_PICKER_IN_TOUCH_VIEWS_HIDE_BY_DEFAULT = readBoolean(
  'date-picker-in-touch-views-hide-by-default',
);
export const DATE_PICKER_IN_TOUCH_VIEWS_SWITCH_ON_SWIPE = readBoolean(
  'date-picker-in-touch-views-switch-on-swipe',
);
export const DISABLE_CLOUD_LA = readBoolean('disable-cloud-la');
export const DISABLE_EVENT_SUGGESTIONS = readBoolean('disable-event-suggestions');
export const DISABLE_TUTORIAL = readBoolean('disable-tutorial');
export const DOWNLOAD_ALL_ATTACHES_ENABLED = readBoolean('download-all-attaches-enabled');
export const DOWNLOAD_ATTACH_BY_CLICK_ENABLED = readBoolean('download-attach-by-click-enabled');
export const DOWNLOAD_ATTACHES_WITH_HIDDEN_ANCHOR_ENABLED = readBoolean(
  'download-attaches-with-hidden-anchor-enabled',
);
export const ENABLE_LEGACY_EMAIL_DEEPLINK = readBoolean('enable-legacy-email-deeplink');
export const ENABLE_NEW_DAY_VIEW_GRID = readBoolean('enable-new-day-view-grid');
export const ENABLE_DOWNLOAD_ATTACH = readBoolean('enable_download_attach');
export const ENABLE_PASS_REPEAT_TO_INTRANET = readBoolean('enable_pass_repeat_to_intranet');
export const EVENT_DECLINE_NOTIFICATION_ENABLED = readBoolean('event-decline-notification-enabled');
export const FORMATTED_EVENT_DESCRIPTION_ENABLED = readBoolean('formatted-event-description-enabled');
export const HIDE_DELETE_BTN_FOR_DECLINED = readBoolean('hide-delete-btn-for-declined');
/**
 * Needed together with the "in edit" row below for the read-only calendar form; either one alone
 * leaves that form off.
 */
export const IS_CONF_ROOM_BOOKING_ENABLED = readBoolean('is-conf-room-booking-enabled');
export const IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT = readBoolean('is-conf-room-booking-enabled-in-edit');
export const IS_CONF_ROOM_BOOKING_FORM_ENABLED = readBoolean('is-conf-room-booking-form-enabled');
export const IS_CORP_USER = readBoolean('is-corp-user');
export const IS_POST_MESSAGE_FOR_CONF_ROOM_BOOKING_ENABLED = readBoolean(
  'is-post-message-for-conf-room-booking-enabled',
);
export const IS_RETRY_NETWORK_ERROR_ENABLED = readBoolean('is-retry-network-error-enabled');
export const IS_SHOW_DIALOG_TIMEOUT_ENABLE = readBoolean('is-show-dialog-timeout-enable');
export const IS_UNSUBSCRIBABLE_CALENDARS_ENABLED = readBoolean('is-unsubscribable-calendars-enabled');
export const IS_HAPTIC_RESPONSE_ENABLE = readBoolean('is_haptic_response_enable');
/**
 * Says only that tablet behaviour is allowed, not that the device is a tablet. Rows that care
 * combine it with the host's own answer.
 */
export const IS_TABLET_FEATURE = readBoolean('is_tablet');
/**
 * The host's "is-pad" must be a real boolean true; the text "true" does not pass its check. The
 * record is read once here, so a later change to it does not reach this constant.
 */
export const IS_TABLET_YEAR_VIEW = IS_TABLET_FEATURE && superappConfig.IS_TABLET;
export const LAST_SESSION_NOTIFY_ENABLED = readBoolean('last-session-notify-enabled');
export const MANUAL_SCROLL_TO_ATTENDEES = readBoolean('manual-scroll-to-attendees');
export const MASCOT_EMPTY_STATE = readBoolean('mascot-empty-state');
export const NEW_EVENT_OPENS_ON_GRID_BY_BUTTON_CLICK = readBoolean('new-event-opens-on-grid-by-button-click');
export const NEW_YEAR_ENTRY_POINT = readBoolean('new-year-entry-point');
export const NONACCEPTED_EVENT_COLOR_ENABLED = readBoolean('nonaccepted-event-color-enabled');
export const PROMO_DISABLED = readBoolean('promo-disabled');
export const SHOW_COPY_BUTTON = readBoolean('show-copy-button');
export const SHOW_EVENT_WARNING_POPUP = readBoolean('show-event-warning-popup');
export const SHOW_EVENT_WARNING_POPUP_DESCRIPTION_EMPTY_MESSAGE = readBoolean(
  'show-event-warning-popup-description-empty-message',
);
export const SHOW_EVENT_WARNING_POPUP_TITLE_EMPTY_MESSAGE = readBoolean(
  'show-event-warning-popup-title-empty-message',
);
export const SHOW_MAIL_CALLS_SHUTDOWN_NOTIFICATION = readBoolean('show-mail-calls-shutdown-notification');
export const SHOW_SPAM_BUTTON = readBoolean('show-spam-button');
export const SMS_REMINDERS = readBoolean('sms-reminders');
export const SPEC_PROJECT = readBoolean('spec_project');
export const SUPERAPP_SUBMIT_BTN_SLOW_NETWORK = readBoolean('superapp_submit_btn_slow_network');
export const TESMAR_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED = readBoolean(
  'tesmar-calls-auto-update-description-enabled',
);
export const TESMAR_CALLS_SUPPORTED = readBoolean('tesmar-calls-supported');
export const TRUECONF_PLUGIN_ENABLED = readBoolean('trueconf-plugin-enabled');
export const UPDATES_PAGE_ENABLED = readBoolean('updates-page-enabled');
export const USE_2FA_CHECK = readBoolean('use-2fa-check');
export const USE_B2B_ATTACHES_ERROR_MESSAGES = readBoolean('use-b2b-attaches-error-messages');
export const VALIDATE_FORM_TITLE_BY_LENGTH = readBoolean('validate-form-title-by-length');
export const ZUNTAL_CALLS_AUTO_UPDATE_DESCRIPTION_ENABLED = readBoolean(
  'zuntal-calls-auto-update-description-enabled',
);
export const ZUNTAL_REMINDERS = readBoolean('zuntal-reminders');

// ── Switches that are on when present ──────────────────────────────────────────────────────────────────────────

export const PROMO_DEBUG = isPresent('3promo-debug');
export const APOLLO_CACHE_READ_LOGGING_ENABLED = isPresent('apollo-cache-read-logging-enabled');
export const ATTACHES_OR_NOTE_WARNING_DISABLED = isPresent('attaches-or-note-warning-disabled');
export const AUTO_GENERATE_ONE_ON_ONE_NAME = isPresent('auto-generate-one-on-one-name');
export const AVATAR_WITH_PLACEHOLDER = isPresent('avatar-with-placeholder');
export const BACKSPACE_DELETE_ATTENDEE = isPresent('backspace-delete-attendee');
export const BRIDGE_DOWNLOAD_FILE_ENABLED = isPresent('bridge-download-file-enabled');
export const BUTTON_ML_EVENT_TRAVEL = isPresent('button-ml-event-travel');
export const CAN_ORGANIZER_HIDE_HIMSELF_IN_FREEBUSY = isPresent('can-organizer-hide-himself-in-freebusy');
export const CLOSE_NOTE_PROMO_OUTSIDE = isPresent('close-note-promo-outside');
export const COPY_ALL_ATTENDEES = isPresent('copy-all-attendees');
export const CSAT_DISABLED = isPresent('csat_disabled');
export const CSAT_DRY_RUN = isPresent('csat_dry_run');
export const DELETE_EVENT_BTN_SEPARATE = isPresent('delete-event-btn-separate');
export const DELETE_EVENT_CONFIRM = isPresent('delete-event-confirm');
export const DELETE_IS_DECLINE = isPresent('delete-is-decline');
export const DISABLE_SW_H_CNTRLR_CHECK = isPresent('disable-sw-h-cntrlr-check');
export const EMOJI_DROPDOWN = isPresent('emoji-dropdown');
export const ENABLE_3PROMO = isPresent('enable-3promo');
export const ERROR_BOUNDARY_SEND_LOG = isPresent('error-boundary-send-log');
export const EVENT_BOARD_ENABLED = isPresent('event-board-enabled');
export const EVENT_COLOR_SOLID_TOKENS_ENABLED = isPresent('event-color-solid-tokens-enabled');
export const EVENT_COLORS_ENABLED = isPresent('event-colors-enabled');
/**
 * Brings reading with it: EVENT_NOTE_READ_ENABLED is true whenever this is, while the reverse does
 * not hold.
 */
export const EVENT_NOTE_ENABLED = isPresent('event-note-enabled');
/**
 * Without it the "event-note-with-title" key has no effect.
 */
export const EVENT_NOTE_FROM_TEMPLATE = isPresent('event-note-from-template');
export const EVENTS_DEDUPLICATION_ENABLED = isPresent('events-deduplication-enabled');
export const EXTENDED_PUBLIC_CALENDARS_ANALYTICS = isPresent('extended-public-calendars-analytics');
export const EXTERNAL_ATTENDEES_WARNING_ENABLED = isPresent('external-attendees-warning-enabled');
export const FAKE_BUSY_BUTTON = isPresent('fake-busy-button');
export const FETCH_ONLY_SHOWN_CALENDARS = isPresent('fetch-only-shown-calendars');
export const FOLLOWING_FOR_UPDATE_ATTENDEES = isPresent('following-for-update-attendees');
export const FORM_SMALL_TIMESLOTS_ENABLED = isPresent('form-small-timeslots-enabled');
export const FOUNDATION_PRELOAD_AB = isPresent('foundation-preload-ab');
export const GRID_INDENT = isPresent('grid-indent');
export const IGNORE_GLOBAL_SHOW_INTERVAL = isPresent('ignore-global-show-interval');
export const IGNORE_SHOW_INTERVAL = isPresent('ignore-show-interval');
export const IGNORE_SHOW_LIMIT = isPresent('ignore-show-limit');
export const INIT_RESIZE_WITH_INTERVAL = isPresent('init-resize-with-interval');
export const INTERCEPT_DEEPLINK_ENABLED = isPresent('intercept-deeplink-enabled');
export const INVITE_MESSAGE_ATTACHES_DISABLE_UI_IN_OFFLINE = isPresent(
  'invite-message-attaches-disable-ui-in-offline',
);
export const INVITE_MESSAGE_ATTACHES_DOWNLOAD_ENABLED = isPresent('invite-message-attaches-download-enabled');
export const INVITE_MESSAGE_PORTAL_DEEPLINK_DISABLED = isPresent('invite-message-portal-deeplink-disabled');
export const IS_MARK_SPAM_EVENT_BUTTON_SEPARATE = isPresent('is-mark-spam-event-button-separate');
export const LINKIFY_EVENT_DESCRIPTION = isPresent('linkify-event-description');
export const LOG_APOLLO_CACHE_ENABLED = isPresent('log-apollo-cache-enabled');
export const MISSED_MEETING_NOTICEABLE_DISABLE = isPresent('missed-meeting-noticeable-disable');
export const MODEL_Q_CHK_D_EQ = isPresent('model-q-chk-d-eq');
/**
 * The tutorial's variant of this view, further down, needs this key as well as its own.
 */
export const NEW_PUBLIC_CALENDARS_VIEW_TOUCH = isPresent('new-public-calendars-view-touch');
export const NOTIFY_OFFLINE_READY = isPresent('notify-offline-ready');
export const OFFLINE_DB_ATOMIC_NO_TRANSACTION = isPresent('offline-db-atomic-no-transaction');
export const ONBOARDING_HOVER_MONTH_ENABLED = isPresent('onboarding-hover-month-enabled');
export const ONBOARDING_HOVER_WEEK_ENABLED = isPresent('onboarding-hover-week-enabled');
export const OPTIONAL_ATTENDEES = isPresent('optional-attendees');
/**
 * Has to be on before logs can be offered for export; see PERSISTED_LOGS_EXPORT_ENABLED.
 */
export const PERSISTED_LOGS = isPresent('persisted-logs');
export const PUBLIC_CALENDARS_EMPTY_STATE_PROMO_ENABLED = isPresent(
  'public-calendars-empty-state-promo-enabled',
);
export const SAVE_EVENT_NOTE_ON_CREATE = isPresent('save-event-note-on-create');
export const SETTINGS_HELP_ENABLED = isPresent('settings-help-enabled');
/**
 * On desktop this alone gives the settings a section to show. On touch it does not count towards
 * that.
 */
export const SETTINGS_PUBLIC_CALENDARS_ENABLED = isPresent('settings-public-calendars-enabled');
export const SETTINGS_SEND_LOGS_ENABLED = isPresent('settings-send-logs-enabled');
export const SHARED_CLND = isPresent('shared-clnd');
export const SHARED_REMINDERS_ENABLED = isPresent('shared-reminders-enabled');
export const SHOW_APP_VERSION = isPresent('show-app-version');
export const SHOW_ATTENDEES_RIGHTS_SETTINGS = isPresent('show-attendees-rights-settings');
export const SHOW_EVENT_LOCATION_IN_TITLE = isPresent('show-event-location-in-title');
export const SHOW_EVENT_LOCATION_ON_GRID = isPresent('show-event-location-on-grid');
export const SHOW_EXPORT_ATTENDEES_TO_CSV_BUTTON = isPresent('show-export-attendees-to-csv-button');
export const SHOW_TIME_SELECT = isPresent('show-time-select');
export const SKIP_LOG_5XX = isPresent('skip_log_5xx');
export const STYLED_TITLE_DISABLED = isPresent('styled-title-disabled');
export const SW_FORCE_CACHE_RESET = isPresent('sw-force-cache-reset');
export const SW_FORCE_RESET_CACHE_ON_ACTIVATE = isPresent('sw-force-reset-cache-on-activate');
export const SW_REG_IMMEDIATE = isPresent('sw-reg-immediate');
export const TESTING_ASYNC_ACTION_QUERY_PARAMS = isPresent('testing-async-action-query-params');
export const UNRECOVERABLE_ERROR_DISPOSE = isPresent('unrecoverable-error-dispose');
export const UNRECOVERABLE_ERROR_NOTIFY = isPresent('unrecoverable-error-notify');
export const VALIDATE_FORM_TITLE_BY_EMPTY = isPresent('validate-form-title-by-empty');
export const WEB_PUSH_REMINDERS = isPresent('web-push-reminders');
export const WINDOW_OPEN_SELF_LOCATION = isPresent('window-open-self-location');
export const XHR_NETWORK_STATUS_DISABLED = isPresent('xhr-network-status-disabled');
export const XHR_NETWORK_STATUS_VISIBILITY_DISABLED = isPresent('xhr-network-status-visibility-disabled');

// ── GraphQL client, caches, polling and requests ───────────────────────────────────────────────────────────────

export const APOLLO_CACHE_MAX_SIZE = readInteger('apollo-cache-max-size', 6144);
export const APOLLO_CACHE_DEBOUNCE_TIME = readDelay('apollo-cache-debounce-time', 1000);
/**
 * Switch and range share one JSON key, so that they are configured together. The default is off,
 * with no weeks on either side.
 */
export const APOLLO_CACHE_EVENTS_PERSISTENCE_CONFIG = readJson('apollo-cache-events-persistence-config', {
  enabled: false,
  weeksBeforeCount: 0,
  weeksAfterCount: 0,
});
export const APOLLO_RES_CACHE_MAX_S = readInteger('apollo-res-cache-max-s', 2 ** 16);
export const APOLLO_LOG_DATA_LENGTH = readInteger('apollo-log-data-length', 100);
export const PREFETCHING_IDLE_TIMEOUT = readDelay('prefetching-idle-timeout', 1000);
export const PREFETCHING_FORCE_TIMEOUT = readDelay('prefetching-force-timeout', 10_000);
/**
 * Same shape as the persistence settings above but a separate key: how many weeks are fetched
 * ahead and how many are kept are set independently.
 */
export const EVENTS_PREFETCHING_CONFIG = readJson('events-prefetching-config', {
  enabled: false,
  weeksBeforeCount: 0,
  weeksAfterCount: 0,
});
export const CALENDARS_PREFETCHING_CONFIG = readJson('calendars-prefetching-config', { enabled: false });
/**
 * A null in the configuration counts as no setting: the default of 180 000 applies and polling is
 * not switched off by it.
 */
export const EVENTS_POLL_INTERVAL = readDelay('events-poll-interval', 180_000);
/**
 * Zero stands for "not set": the || turns 0 into undefined, whereas ?? would let it through as a
 * limit of nothing. A setting of 50 stays 50.
 */
export const MAX_FIRST_EVENTS = readInteger('max-first-events') || undefined;
export const USE_EVENTS_DT = readDelay('use-events-dt', 100);
export const USE_HOLIDAYS_DT = readDelay('use-holidays-dt', 100);
export const UPD_Q_D_T = readDelay('upd-q-d-t', 250);
export const UPD_Q_D_MW = readDelay('upd-q-d-mw', 1000);
/**
 * Support for named zones is checked first, here and in the next three rows. A runtime without it
 * keeps the user's zone out of the current time, the event dates, the prompt and the cache keys
 * alike.
 */
export const USE_USER_TIMEZONE_FOR_CURRENT_TIME =
  TIMEZONES_SUPPORTED && readBoolean('use-user-timezone-for-current-time');
export const USE_USER_TIMEZONE_FOR_EVENT_DATES =
  TIMEZONES_SUPPORTED && readBoolean('use-user-timezone-for-event-dates');
export const USE_USER_TIMEZONE_MODAL_SUGEST =
  TIMEZONES_SUPPORTED && readBoolean('use-user-timezone-modal-sugest');
/**
 * Unlike its three neighbours this one goes by presence of the key. It is also set separately from
 * the event dates row, so configuration that switches one has to consider the other.
 */
export const USE_USER_TIMEZONE_FOR_EVENTS_CACHE_KEYS =
  TIMEZONES_SUPPORTED && isPresent('use-user-timezone-for-events-cache-keys');
export const RETRY_NETWORK_ERROR_BASE_TIMEOUT = readDelay('retry-network-error-base-timeout', 1500);
export const RETRY_NETWORK_ERROR_MAX_TIMEOUT = readDelay('retry-network-error-max-timeout', 10_000);
/**
 * A number of attempts and not a time, unlike the two rows before it.
 */
export const RETRY_NETWORK_ERROR_MAX_RETRIES = readDelay('retry-network-error-max-retries', 3);
export const WINDOW_SIZE_STATE_INIT_CHECK_INTERVAL = readDelay('window-size-state-init-check-interval', 300);
export const NOTIFY_STACK_AUTO_HIDE_DELAY = readDelay('notify-stack-auto-hide-delay', 6000);

// ── Offline mode and workers ───────────────────────────────────────────────────────────────────────────────────

/** The master switch of offline mode. */
export const FOUNDATION_ENABLED = readBoolean('foundation-enabled');
/** The engine of the local databases. */
export const FOUNDATION_USE_BRIDGE_DB = isPresent('foundation-use-bridge-db') ? 'sql-bridge' : 'idb';
/**
 * The support check comes first, so a browser without service workers gets false whatever is
 * configured. Touch and desktop have a key each: on a touch page "enable-desktop-offline-mode" is
 * not even read. With only that key set there, this is false and FOUNDATION_EXEC, which wants "sw"
 * by default, ends up as "main".
 */
export const SW_OFFLINE_MODE_ENABLED =
  isServiceWorkerSupported() &&
  readBoolean(IS_TOUCH ? 'enable-touch-offline-mode' : 'enable-desktop-offline-mode');
/**
 * Needs both the Worker class and the key. If "ww" is wanted and this is false, offline work goes
 * to the page and not to the service worker, even where that one is available.
 */
export const WW_ENABLED = isWebWorkerSupported() && isPresent('ww-enabled');
/** Where offline work runs: the service worker, the dedicated worker or the page. */
export const FOUNDATION_EXEC = chooseOfflineExecutor(
  readOneOf('foundation-exec', ['sw', 'ww', 'main'], 'sw'),
  {
    sw: SW_OFFLINE_MODE_ENABLED,
    ww: WW_ENABLED,
  },
);
/**
 * With "anonymous" scripts from another origin are requested with CORS, so a service worker gets a
 * response whose status it can read; without it the response would be opaque. The row follows
 * offline mode and not FOUNDATION_EXEC, so it is set even if the work itself runs elsewhere.
 */
export const SW_SCRIPT_CROSS_ORIGIN = SW_OFFLINE_MODE_ENABLED ? 'anonymous' : undefined;
/**
 * This limit, its interval and the message wait exist once for each kind of worker, under "sw-"
 * and "ww-" keys with equal defaults. Tuning one kind leaves the other as it was.
 */
export const SW_H_CHECK_TMOUT = readDelay('sw-h-check-tmout', 10_000);
export const SW_H_CHECK_INT = readDelay('sw-h-check-int', 60_000);
export const WW_H_CHECK_TMOUT = readDelay('ww-h-check-tmout', 10_000);
export const WW_H_CHECK_INT = readDelay('ww-h-check-int', 60_000);
export const SW_MSG_MAX_W = readDelay('sw-msg-max-w', 30_000);
export const WW_MSG_MAX_W = readDelay('ww-msg-max-w', 30_000);
/**
 * The key is a number and not a switch: 0 keeps the logs off even though the key is present, and
 * another integer such as 1 turns them on. The row below works the same way.
 */
export const SW_LOGS = Boolean(readInteger('sw-logs', 0));
export const WW_LOGS = Boolean(readInteger('ww-logs', 0));
/**
 * A configured list takes the place of the default and is not added to it, as in the other list
 * rows. To add a cache name, repeat these two as well.
 */
export const SW_CACHENAMES_FOR_FORCE_RESET = readList('sw-cachenames-for-force-reset', [
  'tolvex/ormek',
  'runtime-cache',
]);
export const SW_VERSION = readText('sw-version', '2');
/**
 * A set, so that duplicates in the configuration fall away and an address can be looked up without
 * walking the list.
 */
export const STATIC_FOR_PRECACHING: ReadonlySet<string> = new Set(readList('static-for-precaching'));
/** Addresses that begin so are never cached. */
export const SW_ANY_CONTENT_BLACKLISTS: readonly string[] = [
  ...readList('sw-any-content-blacklists', [...statisticsOrigins, `${origin}/api/v1/utils/vexor/batch`]),
  ...(IS_BUNDLE ? ['/js/', '/css/', '/media/', '/static/media/'].map((path) => origin + path) : []),
];
export const FOUNDATION_CALDAV_SYNC_INT = readDelay('foundation-caldav-sync-int', 300_000);
export const FOUNDATION_BACK_SYNC_M_RTRS = readDelay('foundation-back-sync-m-rtrs', 3);
export const FOUNDATION_INTERVAL_STEP = readDelay('foundation-interval-step', 1);
export const FOUNDATION_EETAG_INTERVAL_STEP = readDelay('foundation-eetag-interval-step', 3);
export const FOUNDATION_SLEEP_TIME = readDelay('foundation-sleep-time', 1000);
export const FOUNDATION_EVENTS_VALID_DEBNC = readDelay('foundation-events-valid-debnc', 10_000);
export const FOUNDATION_PREFTCH_ATTNDS = readInteger('foundation-preftch-attnds', 100);
/**
 * Here offline mode is only the default and not a condition: the key can switch this on while
 * FOUNDATION_ENABLED is false. Rows below that use && cannot be switched on that way.
 */
export const FOUNDATION_HANDLE_MUTATIONS_OFFLINE = readBoolean(
  'foundation-handle-mutations-offline',
  FOUNDATION_ENABLED,
);
export const FOUNDATION_CALLS_LOCATIONS = readList('foundation-calls-locations');
/**
 * Two keys gathered in one record, so each can be configured without touching the other; the
 * record as a whole has no key.
 */
export const OFFLINE_AB_PRELOAD_CONFIG = {
  refreshTimeout: readDelay('offline-ab-preload-refresh-timeout', 86_400_000),
  batchSize: readInteger('offline-ab-preload-batch-size', 100_000),
};
/**
 * The default, lower and upper offsets are read independently of each other. Configuration that
 * moves one of them has to keep the order that 1, 3 and 12 have: lower bound, default, upper
 * bound.
 */
export const FOUNDATION_DEFAULT_PRECACHE_OFFSET = readInteger('foundation-default-precache-offset', 3);
export const FOUNDATION_MIN_PRECACHE_OFFSET = readInteger('foundation-min-precache-offset', 1);
export const FOUNDATION_MAX_PRECACHE_OFFSET = readInteger('foundation-max-precache-offset', 12);
/**
 * Turned round: users can configure the offset until the key forbids it.
 */
export const FOUNDATION_PRECACHE_OFFSET_CONFIGURABLE = !isPresent(
  'foundation-precache-offset-disable-configuration',
);
/**
 * Requires offline mode itself as well as the key with the value true. It decides two further
 * things: whether the offline switch may appear, and whether the general settings page has
 * something to show besides the time zone.
 */
export const FOUNDATION_PRECACHE_SETTING_ENABLED =
  FOUNDATION_ENABLED && readBoolean('settings-general-settings-foundation-precache-enabled');
/**
 * Three conditions in a chain: offline mode is on, the precache setting is shown, and the
 * opting-out key is absent. Dropping the precache setting therefore removes the switch too.
 */
export const OFFLINE_MODE_SWITCH_ENABLED =
  FOUNDATION_PRECACHE_SETTING_ENABLED && !isPresent('disable-offline-mode-switch');
/**
 * Comes with offline mode and is taken away by a key of its own, so turning offline mode on is
 * enough to get the mark.
 */
export const OFFLINE_REQ_MARK_ENABLED = FOUNDATION_ENABLED && !isPresent('offline-req-mark-disabled');
/**
 * Offline mode must be on as well; the key by itself changes nothing.
 */
export const OFFLINE_FIRST = FOUNDATION_ENABLED && isPresent('offline-first');
export const OFFLINE_FIRST_EXCLUDE = readList('offline-first-exclude', [
  'SearchEvents',
  'FetchInbox',
  'FetchHasInboxEvents',
  'FetchHasInboxEventsWithEvents',
]);
/**
 * Names of DOMException as browsers report them in the error's name: unreadable storage, an
 * unknown failure and a used-up quota. Texts of messages differ between browsers and have a
 * separate list below.
 */
export const IDB_UNRECOVERABLE_ERROR_NAMES = readList('idb-unrecoverable-error-names', [
  'NotReadableError',
  'UnknownError',
  'QuotaExceededError',
]);
export const IDB_UNRECOVERABLE_ERROR_MESSAGES = readList('idb-unrecoverable-error-messages');
/**
 * Symbolic result codes of SQLite for a damaged database, a file that is no database, and a full
 * disk. These belong to the SQL engine; the two lists above belong to IndexedDB.
 */
export const SQL_UNRECOVERABLE_ERROR_CODES = readList('sql-unrecoverable-error-codes', [
  'SQLITE_CORRUPT',
  'SQLITE_NOTADB',
  'SQLITE_FULL',
]);
/**
 * The two keys are read differently: "attaches" needs the value true, "offline-attaches" only has
 * to be present. With the second alone the result is false.
 */
export const OFFLINE_ATTACHES = ATTACHES && isPresent('offline-attaches');
/**
 * This row and the next two come on together with offline attachments, and each has its own key to
 * opt out. None of them can be on while OFFLINE_ATTACHES is off.
 */
export const OFFLINE_ATTACHES_STATUS_ENABLED =
  OFFLINE_ATTACHES && !isPresent('offline-attaches-status-disabled');
export const OFFLINE_ATTACHES_ANALYTICS_ENABLED =
  OFFLINE_ATTACHES && !isPresent('offline-attaches-analytics-disabled');
/**
 * Mind the double negative: the presence of the key, which ends in "disabled", makes this false,
 * and then the interface is not to be disabled offline.
 */
export const ATTACHES_DISABLE_UI_IN_OFFLINE =
  OFFLINE_ATTACHES && !isPresent('attaches-disable-ui-in-offline-disabled');
/**
 * By default the Zuntal desktop bundle gets ZUNTAL, a mobile bundle on a legacy page gets
 * MAIL_CORE_LEGACY, and the rest, the web included, get MAIL_CORE. The key is read as plain text
 * and not through readOneOf, so the type does not narrow it to the known bridges.
 */
export const OFFLINE_ATTACHES_BRIDGE = readText('offline-attaches-bridge', getDefaultAttachesBridge());
export const OFFLINE_ATTACHES_NEED_ACCESS = readBoolean(
  'offline-attaches-need-access',
  IS_ZUNTAL_DESKTOP_BUNDLE,
);
/**
 * Fields that end in Ms are milliseconds: the backoff has a base of one second and a maximum of
 * one minute, and the hard limit's lifetime is five minutes. The other two fields are counts.
 */
export const OFFLINE_ATTACHES_REVALIDATION_SETTINGS = readJson('offline-attaches-revalidation-settings', {
  maxConsecutiveTokenExpired: 1,
  backoffBaseMs: 1000,
  backoffMaxMs: 60_000,
  hardLimit: 5,
  hardLimitTtlMs: 300_000,
});
/**
 * Part of offline mode unless its key opts out. The replay and flush rows below are read
 * regardless and do not show whether this is on.
 */
export const OFFLINE_VEXOR_ENABLED = FOUNDATION_ENABLED && !isPresent('offline-vexor-disabled');
export const OFFLINE_VEXOR_REPLAY_CHUNK = readInteger('offline-vexor-replay-chunk', 10);
export const OFFLINE_VEXOR_REPLAY_DELAY = readDelay('offline-vexor-replay-delay', 1000);
export const OFFLINE_VEXOR_FLUSH_RETRY_DELAY = readDelay('offline-vexor-flush-retry-delay', 5000);
export const OFFLINE_VEXOR_MAX_PARALLEL = readInteger('offline-vexor-max-parallel', 1);

// ── Sign-on and addresses of services ──────────────────────────────────────────────────────────────────────────

export const ROOT_URL = getHost('root-url');
export const BASE_STATIC_URL = getHost('base-static-url');
export const AVATAR_URL = getHost('avatar-url');
/** The base of the calendar's API. */
export const OAUTH_URL = getHost('oauth-url');
export const OAUTH_HOST = getHost('oauth-host');
export const ZUNTAL_API_URL = getHost('zuntal-api-url');
export const CLOUD_LICENSE_URL = getHost('cloud-license-url');

export const OAUTH_CLIENT_ID = readText('oauth-client-id', '00000000000000000000000000000001');
export const OAUTH_REFRESH_DELAY = readDelay('oauth-refresh-delay', 1500);
export const OAUTH_REFRESH_MAX_DELAY = readDelay('oauth-refresh-max-delay', 10_000);
export const OAUTH_MAX_REFRESH = readDelay('oauth-max-refresh', 3);
export const OAUTH_TOKEN_FETCH_ATTEMPT_DELAY = readDelay('oauth-token-fetch-attempt-delay', 100);
/**
 * With offline mode on, the token fetch is skipped offline by default; without offline mode it is
 * still attempted. The key overrides both.
 */
export const OAUTH_TOKEN_SKIP_TOKEN_FETCH_IN_OFFLINE = readBoolean(
  'oauth-token-skip-token-fetch-in-offline',
  FOUNDATION_ENABLED,
);
/** Whom the page's address may name as the one who signs in: the access token goes there. */
export const EDVANO_AUTH_ORIGINS = readList('edvano-auth-origins', edvanoAuthOrigins);
/**
 * Touch gets three times the desktop wait, 30 000 against 10 000. The cloud's own timeout below
 * makes no such difference.
 */
export const SDC_TIMEOUT = readDelay('sdc-timeout', IS_TOUCH ? 30_000 : 10_000);
/**
 * A number of attempts. If the key stands both in the ordinary flags, say as 2, and in the extra
 * section of the remote configuration, say as 9, the result is 9, because that section is imported
 * last.
 */
export const SDC_MAX_RETRY = readDelay('sdc-max-retry', 5);
export const SDC_RETRY_BASE_TIMEOUT = readDelay('sdc-retry-base-timeout', 1500);
export const SDC_RETRY_MAX_TIMEOUT = readDelay('sdc-retry-max-timeout', 10_000);
export const CLOUD_SDC_TIMEOUT = readDelay('cloud-sdc-timeout', 10_000);
export const SSO_BRIDGE_TIMEOUT = readDelay('sso_bridge_timeout', 15_000);
export const MAX_SSO_FAILS_WARNING = readInteger('max_sso_fails_warning', 0);
export const SSO_BACKOFF_INC = readDelay('sso_backoff_inc', 1500);
export const SSO_MAX_BACKOFF_MS = readDelay('sso_max_backoff_ms', 30_000);

/**
 * Built on OAUTH_URL, so moving the API host moves the notes too, unless this key gives them an
 * address of their own. OAUTH_URL must therefore stay above this row.
 */
export const NOTES_API_URL = readAddress('notes-api-url', `${OAUTH_URL}/notes/api/v1`);
/**
 * A path without a host, so by default requests go to the origin of the document. That fits the
 * cookie authorisation that is the usual default in the next row.
 */
export const INTRANET_API_PATH = readAddress('intranet-api-path', '/intranet');
/**
 * Only the two listed values count; another text falls back to the default. In the Bralden
 * superapp the default is the token, elsewhere the cookie.
 */
export const INTRANET_API_AUTH_TYPE = readOneOf(
  'intranet-api-auth-type',
  ['oauth', 'cookie'],
  IS_BRALDEN_SUPERAPP ? 'oauth' : 'cookie',
);
export const BOOKING_FORM_CONFROOM_API_PREFIX = readAddress(
  'booking-form-confroom-api-prefix',
  '/confroom/api',
);
/**
 * In a mobile bundle the document comes from the native host, so a bare path would be asked of
 * that host and not of the server. Hence the full address on the API host there, and the short
 * path elsewhere.
 */
export const CONFROOMS_SERVICE_API_BASE_URL = readAddress(
  'confrooms-service-api-base-url',
  IS_MOBILE_BUNDLE ? `${OAUTH_URL}/calendar/confrooms` : '/confrooms',
);
/**
 * Chosen on the same ground as the address above: a mobile bundle calls another origin and signs
 * with the token. The two keys are independent, so whoever configures a different base address has
 * to check that this type still suits it.
 */
export const CONFROOMS_SERVICE_API_AUTH_TYPE = readOneOf(
  'confrooms-service-api-auth-type',
  ['oauth', 'cookie'],
  IS_MOBILE_BUNDLE || IS_BRALDEN_SUPERAPP ? 'oauth' : 'cookie',
);
/**
 * The next two addresses are made by appending a path that begins with a slash, so a configured
 * value should not end with one. Changing it moves both pages, unless their own keys are set.
 */
export const CORP_DOMAIN = readAddress('corp-domain', defaultAddresses['corp-domain']);
export const CORP_CONF_ROOM_CREATE_URL = readAddress(
  'corp-conf-room-create-url',
  `${CORP_DOMAIN}/confroom/booking/`,
);
export const CORP_CONF_ROOM_EDIT_URL = readAddress(
  'corp-conf-room-edit-url',
  `${CORP_DOMAIN}/calendars/event/edit`,
);
/** Web maps, for devices without their own. */
export const MAPS_URL = readAddress('maps-url', defaultAddresses['maps-url']);
/** Pages that may embed the calendar and talk to it. */
export const ALLOWED_PARENT_DOMAINS_REGEX = readRegExp(
  'allowed-parent-domains-regex',
  embeddingOriginPattern,
);

export const BASE_STATIC_IMG_URL = readAddress(
  'base-static-img-url',
  defaultAddresses['base-static-img-url'],
);
export const BASE_STATIC_IMGS2_URL = readAddress(
  'base-static-imgs2-url',
  defaultAddresses['base-static-imgs2-url'],
);
/**
 * The default depends on IS_MINI, as it does for the travel link and the portal address below. The
 * key overrides it in both cases.
 */
export const BRALDEN_SUPERAPP_RESOURCE = readText(
  'bralden-superapp-resource',
  mailAddresses['bralden-superapp-resource'],
);
export const CALENDAR_HELP_URL = readText('calendar-help-url', defaultAddresses['calendar-help-url']);
export const CALLS_EXAMPLE_LINK_URL = readAddress(
  'calls-example-link-url',
  defaultAddresses['calls-example-link-url'],
);
export const CHECK_LIST_HREF = readAddress('check-list-href', defaultAddresses['check-list-href']);
export const CLOUD_MAIL_ATTACHES_URL = readAddress(
  'cloud-mail-attaches-url',
  defaultAddresses['cloud-mail-attaches-url'],
);
export const CLOUD_PUBLIC_URL = readAddress('cloud-public-url', defaultAddresses['cloud-public-url']);
export const CLOUD_THUMB_URL = readAddress('cloud-thumb-url', defaultAddresses['cloud-thumb-url']);
export const CLOUD_URL = readAddress('cloud-url', defaultAddresses['cloud-url']);
export const CREATE_BOARD_SOURCE = readText('create-board-source', defaultAddresses['create-board-source']);
export const IMPORT_CALENDAR_HELP_URL = readText(
  'import-calendar-help-url',
  defaultAddresses['import-calendar-help-url'],
);
export const ML_EVENT_TRAVEL_LINK = readAddress(
  'ml-event-travel-link',
  mailAddresses['ml-event-travel-link'],
);
export const NOTES_URL = readAddress('notes-url', defaultAddresses['notes-url']);
export const PORTAL_URL = readAddress('portal-url', mailAddresses['portal-url']);
export const RADAR_STAT_UPDATE_URL = readAddress(
  'radar-stat-update-url',
  defaultAddresses['radar-stat-update-url'],
);
export const SHARE_CLND_URL = readAddress('share-clnd-url', defaultAddresses['share-clnd-url']);
/** The calendar's pictures lie under this name on the host of static files. */
export const CALENDAR_PUBLIC_HOST = readText('calendar-public-host', 'calendar.korvalo.example');
export const SHARING_CALENDAR_WITH_NO_AUTH_URL = readAddress(
  'sharing-calendar-with-no-auth-url',
  defaultAddresses['sharing-calendar-with-no-auth-url'],
);
export const TESMAR_OPENAPI_SCRIPT_URL = readText(
  'tesmar-openapi-script-url',
  defaultAddresses['tesmar-openapi-script-url'],
);
export const TUTORIAL_WIDGET_IOS_URL = readAddress(
  'tutorial-widget-ios-url',
  defaultAddresses['tutorial-widget-ios-url'],
);

// ── Network status ─────────────────────────────────────────────────────────────────────────────────────────────

export const NETWORK_STATUS_PROVIDER = readOneOf(
  'network-status-provider',
  ['zuntal-bridge', 'navigator', 'xhr'],
  'navigator',
);
/**
 * By default the probe goes to the API host, so it tells whether the calendar's own server can be
 * reached and not just whether there is some network.
 */
export const XHR_NETWORK_STATUS_URL = readText('xhr-network-status-url', OAUTH_URL);
/**
 * HEAD brings back headers without a body, which keeps a repeated check cheap. A different address
 * may need a different method, which is why this can be configured.
 */
export const XHR_NETWORK_STATUS_METHOD = readText('xhr-network-status-method', 'HEAD');
export const XHR_NETWORK_STATUS_REQ_TIMEOUT = readDelay('xhr-network-status-req-timeout', 10_000);
export const XHR_NETWORK_STATUS_CHECK_INTERVAL = readDelay('xhr-network-status-check-interval', 60_000);
export const XHR_NETWORK_STATUS_DEBOUNCE_DELAY = readDelay('xhr-network-status-debounce-delay', 5000);

// ── Logs ───────────────────────────────────────────────────────────────────────────────────────────────────────

const logLevels = ['info', 'error', 'warn'];
/**
 * Adds "debug" to a copy when asked, giving info, error, warn and debug. Otherwise it hands out
 * the shared array itself, which several rows use as their default, so none of them may change it
 * in place.
 */
const withDebug = (isDebug: boolean) => (isDebug ? [...logLevels, 'debug'] : logLevels);

export const PLEXOLOGGER_STORE_LAST = readInteger('plexologger-store-last', 1000);
/**
 * Also the default for the offline log's limit on the same bridge: setting this key changes both,
 * unless the offline one has a value of its own.
 */
export const APP_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH = readInteger(
  'app-log-details-mail-bridge-max-length',
  512,
);
export const APP_LOG_DETAILS_TRACER_MAX_LENGTH = readInteger('app-log-details-tracer-max-length', 128);
export const APP_LOG_TRACER_LVLS = readList('app-log-tracer-lvls', logLevels);
/**
 * Outside mobile bundles the default list is empty, so no level goes to the mail bridge unless the
 * key names some. Inside one, a debug session adds "debug" to the usual three.
 */
export const APP_LOG_MAIL_BRIDGE_LVLS = readList(
  'app-log-mail-bridge-lvls',
  IS_MOBILE_BUNDLE ? withDebug(IS_DEBUG) : [],
);
/**
 * Debug mode only sets the default, 1 or 0, and a non-zero number counts as on. The key can thus
 * switch offline debugging on without IS_DEBUG.
 */
export const OFFLINE_DEBUG = Boolean(readInteger('offline-debug', IS_DEBUG ? 1 : 0));
/**
 * Export makes sense only for logs that are kept, so its key has no effect without
 * "persisted-logs".
 */
export const PERSISTED_LOGS_EXPORT_ENABLED = PERSISTED_LOGS && isPresent('persisted-logs-export-enabled');
export const OFFLINE_LOG_LVLS = readList('offline-log-lvls', logLevels);
/**
 * Follows IS_DEBUG, while the console row below follows OFFLINE_DEBUG. Setting "offline-debug" to
 * 1 in an ordinary session therefore shows debug lines in the console but does not store them in
 * the database.
 */
export const OFFLINE_LOG_DB_LVLS = readList('offline-log-db-lvls', withDebug(IS_DEBUG));
export const OFFLINE_LOG_CONSOLE_LVLS = readList('offline-log-console-lvls', withDebug(OFFLINE_DEBUG));
/**
 * Takes over the result of the application's row and not just its default: levels configured there
 * hold for offline logs as well, until this key is set.
 */
export const OFFLINE_LOG_MAIL_BRIDGE_LVLS = readList(
  'offline-log-mail-bridge-lvls',
  APP_LOG_MAIL_BRIDGE_LVLS,
);
export const OFFLINE_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH = readInteger(
  'offline-log-details-mail-bridge-max-length',
  APP_LOG_DETAILS_MAIL_BRIDGE_MAX_LENGTH,
);
/**
 * Durations are written as a number with a unit and come out in milliseconds: "2h" gives 7 200
 * 000, and the default of one day gives 86 400 000. The next two rows are read the same way, with
 * defaults of an hour and a second.
 */
export const OFFLINE_LOG_KEEP_LAST_MS = readDurationMs('offline-log-keep-last', '1d');
export const OFFLINE_LOG_CUT_INT_MS = readDurationMs('offline-log-cut-int', '1h');
export const OFFLINE_LOG_W_TMOUT_MS = readDurationMs('offline-log-w-tmout', '1s');
export const OFFLINE_LOG_SELECT = readInteger('offline-log-select', 1000);
export const LOGGER_PRESET_PREFIXES = readList('logger-preset-prefixes', [loggerPresetPrefix]);

// ── Themes ─────────────────────────────────────────────────────────────────────────────────────────────────────

export const THEME_INFO = ssrProps?.themeInfo;
/**
 * False also when the server sent no theme information. The appearance settings below depend on
 * it, so in that case their key cannot bring them up.
 */
export const THEMES_ENABLED = THEME_INFO?.THEMES_ENABLED ?? false;
/**
 * Names separated by commas, with repeats dropped. Splitting does not trim, so a space after a
 * comma would become part of the name.
 */
export const THEMES_LIST = uniqueArray(readText('themes-list').split(','));
/**
 * The default theme is put in front and colour themes are allowed unless refused: a whitelist of
 * "t1" alone becomes "default", "t1" with colorized true. A whitelist that is no array, such as 5,
 * is treated as empty. The configured list should not name "default" itself, as repeats are not
 * removed.
 */
export const THEMES_AVAILABLE = completeAvailableThemes(readJson('themes-available', {}));
export const THEMES_WITH_SHADOW = readList('themes-with-shadow');
/**
 * Split like the list of themes, but repeats are kept; that does no harm to a test for membership.
 */
export const DARK_MODE_THEMES = readText('dark-mode-themes').split(',');
export const THEME_APPLY_SMALL_TIMEOUT = readDelay('theme-apply-small-timeout', 3000);
export const FORCED_THEME_VARIANT_NUMBER = readInteger('forced-theme-variant-number');
export const FORCED_THEME_VARIANT_DAY_PART = readText('forced-theme-variant-day-part');

// ── Views and navigation ───────────────────────────────────────────────────────────────────────────────────────

export const VIEW_MODE_DEFAULT = readOneOf('view-mode-default', ['month', 'week'], 'week');
/**
 * Read as plain text, so it is not held to a list of modes as VIEW_MODE_DEFAULT is.
 */
export const SUPERAPP_DEFAULT_VIEW_MODE = readText('superapp_default_view_mode', 'agenda');
export const SAVE_DEFAULT_VIEW_MODE_AS_SUPER_APP_VIEW = readBoolean(
  'save-default-view-mode-as-super-app-view',
  IS_MOBILE_BUNDLE,
);
/**
 * The calculator also needs the year view: if "year" is missing from the enabled modes, the key
 * has no effect.
 */
export const VACATION_CALC = isPresent('vacation-calc') && ENABLED_VIEW_MODES.includes('year');
export const DEFAULT_SALARY = readInteger('default-salary', 40_000);
/**
 * The four values are minutes and share one JSON key. By default dragging snaps to the same 15
 * minutes that are the least height of a cell.
 */
export const GRID_OPTIONS = readJson('grid-options', {
  cellMinHeightMinutes: 15,
  freeClickIntervalLengthMinutes: 30,
  dndSnapStepMinutes: 15,
  resizableCellMinHeightMinutes: 30,
});
export const ENABLED_EVENT_DRAGGABLE = readList('enabled-event-draggable');
export const ENABLED_VIEWS_FOR_SWITCH_VIEW_DATE_BY_SWIPE = readList(
  'enabled-views-for-switch-view-date-by-swipe',
  ['day', 'yearView'],
);
export const VIEW_MODE_PAGE_SWIPE_DURATION = readDelay('view-mode-page-swipe-duration', 1000);
/**
 * Roughly a third by default; a percentage, so write 33 and not 0.33.
 */
export const VIEW_MODE_PAGE_PERCENTAGE_OF_SWIPE_LENGTH = readInteger(
  'view-mode-page-percentage-of-swipe-length',
  33,
);
/**
 * Without touch this is true and the key is not read, because the picker in question belongs to
 * touch views. On touch it shows until the key is present. The next two rows follow the same
 * pattern for the picker's points and the inbox badge.
 */
export const HIDE_DATE_PICKER_IN_TOUCH_VIEWS = !IS_TOUCH || isPresent('hide-date-picker-in-touch-views');
export const HIDE_POINTS_IN_DATE_PICKER_IN_TOUCH =
  !IS_TOUCH || isPresent('hide-points-in-date-picker-in-touch');
export const HIDE_INBOX_EVENTS_COUNT_BADGE = !IS_TOUCH || isPresent('hide-inbox-events-count-badge');
/**
 * Limited to desktop web: on touch, ZUNTAL and embedded pages the key has no effect.
 */
export const GRID_EVENTS_FILTERS_ENABLED = IS_DESKTOP_WEB && readBoolean('grid-events-filters-enabled');
/**
 * Does not depend on the row above; configuration that wants both filters has to set both keys.
 */
export const GRID_EVENTS_FILTERS_DECLINED_ENABLED =
  IS_DESKTOP_WEB && readBoolean('grid-events-filters-declined-enabled');
export const ONBOARDING_VARIANT = readText('onboarding-variant', 'control');
export const ONBOARDING_HOVER_DAY_DELAY_MS = readDelay('onboarding-hover-day-delay-ms', 100);
export const ONBOARDING_HOVER_DAY_THROTTLE_MS = readDelay('onboarding-hover-day-throttle-ms', 20);
export const ONBOARDING_HOVER_DAY_CELL_HEIGHT_MIN = readInteger('onboarding-hover-day-cell-height-min', 30);
/**
 * Seconds, not milliseconds: 15 768 000 is 182.5 days, half a year.
 */
export const ONBOARDING_HOVER_NEW_USER_SEC = readInteger('onboarding-hover-new-user-sec', 15_768_000);
export const ONBOARDING_HOVER_MAX_SHOW_INT = readDelay('onboarding-hover-max-show-int', 3);
/**
 * A negative number lifts the limit. Zero does not: it stays a limit, of no shows at all.
 */
export const ONBOARDING_HOVER_UNLIMITED = ONBOARDING_HOVER_MAX_SHOW_INT < 0;
export const ML_EVENTS_PAGE_DURATION = readInteger('ml-events-page-duration', 90);
/** Which of the two pages of mail events there is: chooses the icon. */
export const ML_EVENTS_PAGE_CATEGORY = readOneOf(
  'ml-events-page-name',
  Object.values(MlEventCategory),
  MlEventCategory.FROM_LETTER,
);
/**
 * The "ml-events-page-name" key holds a category and not a title: "DELIVERY" gives "Доставки". An
 * unknown category has already been replaced by the default one, so the lookup works with a listed
 * key.
 */
export const ML_EVENTS_PAGE_NAME = ML_CATEGORY_TITLES[ML_EVENTS_PAGE_CATEGORY];
export const ML_EVENTS_PAGE_ENABLED_FILTERS = readList('ml-events-page-enabled-filters', [
  'opder',
  'appointment',
  'travel',
  'events',
  'subscribes',
  'others',
]);
export const ML_CALENDAR_TITLE = readText('ml-calendar-title');
export const DAYS_INTERVAL_FOR_UPDATES_PAGE = readDelay('days-interval-for-updates-page', 7);
export const SHOW_DIALOG_TIMEOUT = readDelay('show-dialog-timeout', 6000);
export const MAX_ATTENDEES_IN_URL = readInteger('max-attendees-in-url', 10);
/**
 * A refinement of the touch view: its own key counts only when the view itself is switched on.
 */
export const NEW_PUBLIC_CALENDARS_VIEW_TOUCH_IN_TUTORIAL =
  NEW_PUBLIC_CALENDARS_VIEW_TOUCH && isPresent('new-public-calendars-view-touch-in-tutorial');
/** Picture files by the category's name. */
export const NEW_PUBLIC_CALENDARS_CATEGORIES_PICTURES = readJson<Readonly<Record<string, string>>>(
  'new-public-calendars-categories-pictures',
  {
    'Праздники разных стран': 'confetti_ball.png',
    'Религиозные праздники': 'orthodox_cross.png',
    Футбол: 'soccer_ball.png',
    Хоккей: 'ice_hockey.png',
    Биатлон: 'skis.png',
    Тематические: 'sparkles.png',
    Кинопремьеры: 'clapper_board.png',
    Именины: 'star.png',
  },
);

// ── Settings pages ─────────────────────────────────────────────────────────────────────────────────────────────

export const SETTINGS_ACTIVE_TAB_SEARCH_PARAM = readText('settings-active-tab-search-param', 'settings');
export const SETTINGS_DEFAULT_PAGE = readText(
  'settings-default-page',
  IS_ROZIR ? 'general-settings' : 'apperance-settings',
);
export const SETTINGS_SCALE_CONTENT = readBoolean('settings-scale-content', !IS_ROZIR);
/**
 * Both the server's theme information and the key are needed: with no themes to choose from the
 * page would have nothing to offer.
 */
export const SETTINGS_APPERANCE_SETTINGS_ENABLED =
  THEMES_ENABLED && isPresent('settings-apperance-settings-enabled');
/**
 * Counts twice below: it can fill the general settings page, and on touch it is the only thing
 * that gives the settings a section.
 */
export const SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED =
  TIMEZONES_SUPPORTED && readBoolean('settings-general-settings-timezone-enabled');
/** The page holds the time zone and the offline settings; the touch app shows it only when told to. */
const hasGeneralSettings =
  (!IS_TOUCH || readBoolean('settings-general-settings-touch-enabled')) &&
  (SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED || FOUNDATION_PRECACHE_SETTING_ENABLED);
/**
 * Whether there is something to show comes first, so the key can hide the page but cannot force an
 * empty one. Once past the && the default is true: on desktop with the time zone setting on, no
 * key means shown and false means hidden. With neither setting available it is false whatever the
 * key says.
 */
export const SETTINGS_GENERAL_SETTINGS_ENABLED =
  hasGeneralSettings && readBoolean('settings-general-settings-enabled', hasGeneralSettings);
/**
 * On touch only the time zone counts, so a touch page with just the offline precache setting has
 * no settings section. On desktop any one of the three pages is enough.
 */
const hasSettingsSection = IS_TOUCH
  ? SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED
  : SETTINGS_APPERANCE_SETTINGS_ENABLED ||
    SETTINGS_GENERAL_SETTINGS_ENABLED ||
    SETTINGS_PUBLIC_CALENDARS_ENABLED;
/**
 * The key cannot open settings that would be empty. The native entry below has the same condition
 * and a separate key, so either, both or neither may be on.
 */
export const SETTINGS_ENABLED = hasSettingsSection && isPresent('settings-enabled');
export const NATIVE_SETTINGS_ENABLED = hasSettingsSection && isPresent('native-settings-enabled');

// ── Event form, events, attendees and calendars ────────────────────────────────────────────────────────────────

export const EVENT_TITLE_MAX_L = readInteger('event-title-max-l', 256);
export const EVENT_LOC_MAX_L = readInteger('event-loc-max-l', 1000);
export const EVENT_DESCRIPTION_MAX_INPUT_LENGTH = readInteger('event-description-max-input-length', 1000);
/**
 * Follows the limit for plain descriptions, including a configured one: raising that to 2000
 * raises this too, unless this key is set.
 */
export const FORMATTED_EVENT_DESCRIPTION_MAX_LENGTH = readInteger(
  'formatted-event-description-max-length',
  EVENT_DESCRIPTION_MAX_INPUT_LENGTH,
);
export const DEBOUNCE_FORM_STATE = readDelay('debounce-form-state', 300);
export const SHORT_EVENT_VERSION_NUMBER = readInteger('short-event-version-number');
export const SHORT_FORM_OPEN_BUTTON_VERSION = readInteger('short-form-open-button-version');
export const SHORT_FORM_MEMORIZE_FIELDS_MAX_COUNT = readInteger('short-form-memorize-fields-max-count', 3);
export const SHORT_FORM_MEMORIZE_FIELDS_EXPIRATION_DAYS = readInteger(
  'short-form-memorize-fields-expiration-days',
  14,
);
export const SHORT_FORM_MEMORIZE_FIELDS_VARIANT = readText('short-form-memorize-fields-variant');
export const EVENT_WARNING_POPUP_ATTENDEES_MAX_COUNT = readInteger(
  'event-warning-popup-attendees-max-count',
  8,
);
export const VALIDATE_FORM_TITLE_BY_EMPTY_MODES = readList('validate-form-title-by-empty-modes', ['event']);
export const SUPERAPP_TIME_TO_ENABLE_SUBMIT_BTN = readDelay('superapp_time_to_enable_submit_btn', 3000);
export const MANUAL_SCROLL_TO_ATTENDEES_TIMEOUT = readDelay('manual-scroll-to-attendees-timeout', 500);
export const EXTERNAL_ATTENDEES_WARNING_DEBOUNCE_DELAY = readDelay(
  'external-attendees-warning-debounce-delay',
  500,
);
/**
 * The menu is for pages without touch; on touch the key is not read.
 */
export const SHOW_ATTENDEE_MENU = !IS_TOUCH && readBoolean('attendee-menu');
/**
 * Drafts are off on a tablet only if the "is_tablet" flag and the host's "is-pad" are both true.
 * On a phone, or on a tablet without the flag, the "draft_event_enable" key decides.
 */
export const DRAFT_EVENT_ENABLED =
  !(IS_TABLET_FEATURE && superappConfig.IS_TABLET) && readBoolean('draft_event_enable');
/**
 * In a mobile bundle the button is disabled without a key, and no key brings it back; elsewhere
 * the key's presence disables it.
 */
export const DISABLE_CHANGE_EVENT_ORGANIZER_MODAL_CLOSE_BUTTON =
  IS_MOBILE_BUNDLE || isPresent('disable-change-event-organizer-modal-close-button');
/**
 * Whoever may write notes may read them; the separate key gives reading alone.
 */
export const EVENT_NOTE_READ_ENABLED = EVENT_NOTE_ENABLED || isPresent('event-note-read-enabled');
/**
 * The title belongs to notes made from a template, so without that mode its key does nothing.
 */
export const EVENT_NOTE_WITH_TITLE = EVENT_NOTE_FROM_TEMPLATE && isPresent('event-note-with-title');
export const EVENT_NOTE_TEMPLATE_UID = readText(
  'event-note-template-uid',
  '00000000-0000-4000-8000-000000000001',
);
export const CHECK_LIST_NOTE_ID = readText('check_list_note_id', '00000000-0000-4000-8000-000000000002');
/**
 * Three keys must agree: booking, booking while editing, and the read-only form itself. It does
 * not depend on the full form's key.
 */
export const CONFROOMS_USING_CALENDAR_FORM_READONLY =
  IS_CONF_ROOM_BOOKING_ENABLED &&
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT &&
  readBoolean('confrooms-using-calendar-form-readonly');
/**
 * True for either variant, so code that has to know whether the form can be changed must look at
 * the two rows it is made of.
 */
export const CONFROOMS_CALENDAR_FORM_ENABLED =
  CONFROOMS_USING_CALENDAR_FORM || CONFROOMS_USING_CALENDAR_FORM_READONLY;
export const POST_MESSAGE_FOR_CONF_ROOM_TIMEOUT = readDelay('post-message-for-conf-room-timeout', 2000);
export const BOOKING_FORM_SET_STATE_DEBOUNCE_TIMEOUT = readDelay(
  'booking-form-set-state-debounce-timeout',
  300,
);
/**
 * A configured list replaces this one whole, so a type that is left out of it is no longer
 * enabled.
 */
export const ENABLED_CALENDARS_TYPE = readList('enabled-calendars-type', [
  'PERSONAL',
  'HOLIDAYS',
  'LOCKED',
  'SHARED',
  'SHARED_BY_TOKEN',
  'ML',
]);
/** The user's number and the calendar's. */
export const SPECIAL_USER_WITH_DEFAULT_SHARE_CALENDAR = readIntegers(
  'special-user-with-default-share-calendar',
  [0, 0],
);
export const IMPORT_CLND_WEIGHT = readInteger('import-clnd-weight', 30);
export const IMPORT_CLND_EVENTS = readInteger('import-clnd-events', 10_000);

// ── Attachments, calls, promotions, surveys and links ──────────────────────────────────────────────────────────

/** Bytes; a bigger file is only counted. */
export const MAX_ATTACH_SIZE = readInteger('max-attach-size', 2 * 1024 ** 3);
/** Bytes; a bigger file is refused. */
export const MAX_ATTACHES_SIZE = readInteger('max-attaches-size', 2 * 1024 ** 3);
export const ITEM_WITHOUT_HASH_MAX_SIZE = readInteger('item-without-hash-max-size', 20);
/** Files of these kinds get a small picture. */
export const CLOUD_THUMB_EXTENSIONS = readList(
  'cloud-thumb-extensions',
  (
    '3g2 3gp apng arw asf avi cr2 dng doc docx flv gif heic heif jpe jpeg jpg m2ts m2v m4v matroska ' +
    'mk3d mkv mov mp4 mp4v mpeg mpg mxf nef nrw ogv pdf png ppt pptx qt sr2 tif tiff ts tsa txt vob ' +
    'webm webp wmv wmx xls xlsm xlsx'
  ).split(' '),
);
export const DEEPLINK_UPDATE_TAB_IOS = readText('deeplink_update_tab_ios', 'mailapp://calendar/poll');
export const DEEPLINK_UPDATE_TAB_ANDROID = readText(
  'deeplink_update_tab_android',
  'portal://Calendar/pull_to_refresh',
);
export const CALLS_V3 = readList('calls-v3', [CallProvider.TESMAR]);
export const TESMAR_OPENAPI_APP_ID = readInteger('tesmar-openapi-app-id', 1_000_010);
export const TESMAR_CALLS_API_VERSION = readText('tesmar-calls-api-version', '1.0');
export const TESMAR_CALLS_API_METHOD = readText('tesmar-calls-api-method', 'calls.start');
export const TRUECONF_PLUGIN_URL = readAddress('trueconf-plugin-url');
export const TRUECONF_HOSTS = readList('trueconf-hosts');
/**
 * Off until configuration sets enable. The four fields share one JSON key, so switch, limit and
 * timing arrive together.
 */
export const EVENT_NOTE_PROMO = readJson('event-note-promo', {
  type: InAppPromoType.EVENT_NOTE,
  enable: false,
  show_max_count: 3,
  showTimeout: 600_000,
});
export const PROMO_TIMEOUT = readDelay('promo-timeout', 86_400_000);
export const PROMO_DOCUMENTS_URL = readAddress(
  'promo-documents-url',
  defaultAddresses['promo-documents-url'],
);
export const PROMO_FORCE_SHOW_ID = readText('promo-force-show-id');
export const CSAT_DOMAIN = readText('csat_domain');
export const CSAT_FORCE_SHOW_SURVEY_ID = readInteger('csat_force_show_survey_id');
export const CSAT_SUCCESS_HIDE_TIMEOUT = readDelay('csat_success_hide_timeout', 0);
/**
 * Entries are typed as unknown because their shape is not checked here; the code that uses them
 * has to check each one before reading its fields. The triggers below are in the same position.
 */
export const CSAT_SURVEYS = readJson<readonly unknown[]>('csat_surveys', []);
export const CSAT_TRIGGERS = readJson<readonly unknown[]>('csat_triggers', []);
/**
 * From here on the survey keys are written with hyphens, while those above have underscores. Copy
 * a key as it stands and do not derive it from its neighbours.
 */
export const CSAT_STYLES = readJson<Readonly<Record<string, unknown>>>('csat-styles', {});
export const CSAT_PROJECT = readText('csat-project', 'calendar-new-web');
export const CSAT_API_BASE_URL = readText('csat-api-base-url');
export const CSAT_LOG_LEVEL = readText('csat-log-level', 'OFF');
/**
 * A record of records whose inner values are unknown: an entry may be missing and its fields may
 * have any type, so readers must check both.
 */
export const SPEC_PROJECT_INFO = readJson<Readonly<Record<string, Readonly<Record<string, unknown>>>>>(
  'spec_project_info',
  {},
);
export const ZIRE_TRAVEL_PROMO_CODE = readText('zire-travel-promo-code', 'otpusk');
export const ZIRE_BUS_PROMO_CODE = readText('zire-bus-promo-code', 'doroga');
export const AVATAR_PLACEHOLDER_DOMAIN = readText('avatar-placeholder-domain', 'avatar.korvalo.example');
export const CLICKER_LINKS_EXPIRE_TOO_SOON_MS = readDelay('clicker-links-expire-too-soon-ms', 2000);
/**
 * Replaced as a whole by a configured list, so hosts from the default list that are still wanted
 * must be repeated there.
 */
export const CLICKER_WHITELIST_HOSTS = readList('clicker-whitelist-hosts', trustedLinkHosts);
/**
 * Written with the colon, the way URL.protocol reports a scheme; an entry such as "https" without
 * it would not equal that value.
 */
export const LINK_ALLOWED_PROTOCOLS = readList('link-allowed-protocols', ['http:', 'https:', 'zuntal:']);
/**
 * A missing strategy becomes null, so readers have one value to test for "not set".
 */
export const WINDOW_OPEN_STRATEGY = readText('window-open-strategy') || null;
