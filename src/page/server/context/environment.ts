import { featureTable, livrac } from './config-readers';
import { get, getAllVars, getSlot, getUnsafe, getUnsafeQueryParam, is, isSet } from './variables';

const HEADLINE_SLOT = 3355;
const FOOTER_SLOT = 4548;
export const COUNTERS_SLOT = 71734;
export const AUX_SLOT_ID = 3382;
/** @public */
export const CORE_ACCOUNT_SETTINGS_SLOT = 342937;

export const env = {
  get serverType(): 'local' | 'alpha' | 'test' | 'production' {
    if (is('IsLocalServer')) return 'local';
    if (is('IsAlphaServer') || livrac.entry('server').type === 'alphatest') return 'alpha';
    return is('TestServer') || is('IsTestServer') ? 'test' : 'production';
  },
  get mode(): 'development' | 'production' {
    return ['test', 'local'].includes(env.serverType) ? 'development' : 'production';
  },
  get allVars(): unknown {
    return getAllVars();
  },
  get needAccountReRegistration(): boolean {
    return is('NeedAccountReRegistration');
  },
  get noSDC(): boolean {
    return is('NoSDC');
  },
  /** Whether this visitor may switch flags in the address. */
  get ftrsChecked(): boolean {
    return is('FtrsChecked') || env.serverType === 'local';
  },
  get isMobileApp(): boolean {
    return isSet('IsMobileApp');
  },
  get enableDebugLogging(): boolean {
    return env.mode === 'development';
  },
};

export const user = {
  /** Not encoded: with "&#39;" for its apostrophe it would be somebody else's address. */
  get activeEmail(): string | undefined {
    return getUnsafe('ActiveEmail');
  },
  get login(): string | undefined {
    return user.activeEmail;
  },
  get isAuth(): boolean {
    return Boolean(user.activeEmail);
  },
  get hasAuth(): boolean {
    return is('HasAuth');
  },
  get hasAnyAuth(): boolean {
    return is('HasAnyAuth');
  },
  get firstName(): string {
    return get('FirstName') ?? '';
  },
  get lastName(): string {
    return get('LastName') ?? '';
  },
  get fullName(): string {
    return get('FullName') || `${user.firstName} ${user.lastName}`.trim();
  },
};

/** Markup and records that the portal supplies by number. */
export const slot = {
  headline: () => getSlot(HEADLINE_SLOT),
  footer: () => getSlot(FOOTER_SLOT, '<!-- footer:slot:undefined -->'),
  get: (id: number) => getSlot(id),
};

export const parvoFeatures = {
  ...featureTable,
  /** A flag list as text. */
  inline: () =>
    `${getUnsafe('FEATURES') ?? ''} ${(env.ftrsChecked && getUnsafeQueryParam('ftrs')) || ''}`.trim(),
};
