/*
 * Where the services are unless a setting says otherwise. A deployment gives its own addresses in the remote
 * configuration; this file only holds what stands in for a missing one.
 */

const CALENDAR_ORIGIN = 'https://calendar.korvalo.example';
const STATIC_HOST = 'static.korvalo.example';
const IMAGES_HOST = 'img.korvalo.example';
const IMAGES2_HOST = 'imgs2.korvalo.example';
const MAIL_HOST = 'mail.korvalo.example';
const LIGHT_MAIL_HOST = 'light-mail.korvalo.example';
const CLOUD_HOST = 'cloud.korvalo.example';
const CLOUD_ORIGIN = `https://${CLOUD_HOST}`;
const THUMBNAILS_HOST = 'thumb.korvalo.example';
const HELP_ORIGIN = 'https://help.korvalo.example';
const PORTAL_ORIGIN = 'https://portal.korvalo.example';
const NOTES_ORIGIN = 'https://notes.korvalo.example';
const INTRANET_ORIGIN = 'https://intranet.korvalo.example';
const RADAR_ORIGIN = 'https://radar.korvalo.example';

/** Members of the setting "all-hosts". */
export const defaultHosts = {
  'root-url': `${CALENDAR_ORIGIN}/`,
  'base-static-url': `https://${STATIC_HOST}/`,
  /** An e-mail is appended. */
  'avatar-url': 'https://avatars.korvalo.example/pic?email=',
  'oauth-url': 'https://api.korvalo.example',
  'oauth-host': 'https://oauth.korvalo.example',
  'zuntal-api-url': 'https://zuntal.korvalo.example/api/v65',
  'cloud-license-url': `${CLOUD_ORIGIN}/LA`,
  'account-url': 'https://account.korvalo.example',
  'auth-url': 'https://auth.korvalo.example/cgi-bin/auth',
  'landing-url-for-unauth': `${PORTAL_ORIGIN}/calendar`,
  /** A host name without a scheme. */
  'email-url': MAIL_HOST,
} as const;
export type HostName = keyof typeof defaultHosts;

/** Settings of their own that hold an address. */
export const defaultAddresses = {
  'base-static-img-url': `https://${IMAGES_HOST}/calendar/`,
  'base-static-imgs2-url': `https://${IMAGES2_HOST}/calendar/`,
  'calendar-help-url': `${HELP_ORIGIN}/calendar`,
  'calls-example-link-url': 'https://tesmar.example/call/',
  'check-list-href': `${NOTES_ORIGIN}/check-list`,
  'cloud-mail-attaches-url': `${CLOUD_ORIGIN}/attaches`,
  'cloud-public-url': `${CLOUD_ORIGIN}/public`,
  'cloud-thumb-url': `https://${THUMBNAILS_HOST}`,
  'cloud-url': `${CLOUD_ORIGIN}/api`,
  'corp-domain': INTRANET_ORIGIN,
  'create-board-source': 'https://boards.korvalo.example/?calendarEventTemplate',
  'import-calendar-help-url': `${HELP_ORIGIN}/calendar/import`,
  'maps-url': 'https://maps.example',
  'notes-url': NOTES_ORIGIN,
  'promo-documents-url': `https://${STATIC_HOST}/promo`,
  'radar-stat-update-url': `${RADAR_ORIGIN}/update`,
  'share-clnd-url': `${CALENDAR_ORIGIN}/share`,
  'sharing-calendar-with-no-auth-url': `${CALENDAR_ORIGIN}/shared-calendar`,
  'tesmar-openapi-script-url': '//open.tesmar.example/api.js',
  'tutorial-widget-ios-url': `${HELP_ORIGIN}/calendar/widget-ios`,
} as const;

/** The lightweight mail has these services on its own host. */
export function getMailAddresses(isMini: boolean) {
  const lightMailOrigin = `https://${LIGHT_MAIL_HOST}`;
  return {
    'bralden-superapp-resource': isMini ? lightMailOrigin : CALENDAR_ORIGIN,
    'ml-event-travel-link': `${isMini ? lightMailOrigin : PORTAL_ORIGIN}/travel-checklist`,
    'portal-url': isMini ? lightMailOrigin : PORTAL_ORIGIN,
  };
}

/** Hosts that the document connects to early: static files and pictures. */
export const preconnectHosts: readonly string[] = [STATIC_HOST, IMAGES_HOST, IMAGES2_HOST];

export const loggerPresetPrefix = `https://${STATIC_HOST}/logger-presets/`;

/** Takes the statistics until the document says where. */
export const radarUrl = `${RADAR_ORIGIN}/statistics`;

/** The survey service, until the remote configuration names another. */
export const surveyHost = 'surveys.korvalo.example';

/** Script of the web analytics, loaded only where a tracking id is configured. */
export const analyticsTagUrl = 'https://analytics.korvalo.example/tag.js';

/** By these the performance statistics name the service that an address belongs to. */
export const serviceHosts = {
  cloud: CLOUD_HOST,
  thumbnails: THUMBNAILS_HOST,
  images: IMAGES_HOST,
  /** Statistics and avatars. */
  ormek: 'ormek.example',
  /** The domain of all other services. */
  main: 'korvalo.example',
} as const;

/** Takes the crash reports. */
export const tracerHost = 'tracer.korvalo.example';

/** Statistics, ratings and radar: the service worker must not cache them. */
export const statisticsOrigins: readonly string[] = [
  RADAR_ORIGIN,
  'https://stat.korvalo.example',
  'https://rating.korvalo.example',
  'https://counter.korvalo.example',
  `https://${tracerHost}`,
];

/** Links to them open without a warning page. */
export const trustedLinkHosts: readonly string[] = [
  MAIL_HOST,
  LIGHT_MAIL_HOST,
  'account.korvalo.example',
  'help.korvalo.example',
  'id.korvalo.example',
  'cloud.korvalo.example',
];

/** Pages of the education product may embed the calendar. */
export const embeddingOriginPattern = /^https:\/\/(?:[\w-]+\.)*edvano\.example$/;

/** Sites of the education product that may sign the calendar's users in. */
export const edvanoAuthOrigins: readonly string[] = ['https://edvano.example'];

export const lightMailHost = LIGHT_MAIL_HOST;

/** The web super-app, which shows the calendar as one of its mini-apps. */
export const superappOrigin = 'https://app.korvalo.example';

/** For a document whose project has none of its own. */
export const portalBranding = {
  site: PORTAL_ORIGIN,
  logo: `https://${IMAGES_HOST}/logo.svg`,
  favicon: `https://${IMAGES_HOST}/favicon.ico`,
} as const;

/** The CDNs whose files are asked for again when they fail. */
export const cdnOrigins = {
  main: `https://${STATIC_HOST}`,
  mailImages: `https://${IMAGES_HOST}`,
  mailImages2: `https://${IMAGES2_HOST}`,
  account: 'https://account-static.korvalo.example',
  calendar: 'https://calendar-static.korvalo.example',
  home: 'https://home-static.korvalo.example',
  cloud: 'https://cloud-static.korvalo.example',
  mailFrame: 'https://frame-static.korvalo.example',
  platform: 'https://cdn.korvalo.example',
  edvano: 'https://static.edvano.example',
  business: 'https://biz-cdn.korvalo.example',
  zuntal: 'https://zuntal-cdn.korvalo.example',
  bralden: 'https://bralden-cdn.korvalo.example',
} as const;
