/*
 * Names the app variants and mobile platforms and settles which of them this build is.
 */
import { IS_IOS_BUNDLE } from '../build-constants';

export const AppVariant = {
  WEB: 'web',
  NEW_WEB: 'newWeb',
  TOUCH: 'touch',
  EMBEDDED: 'embedded',
  ZUNTAL: 'zuntal',
} as const;
export type AppVariant = (typeof AppVariant)[keyof typeof AppVariant];

export const MobilePlatform = { IOS: 'ios', ANDROID: 'android' } as const;
export type MobilePlatform = (typeof MobilePlatform)[keyof typeof MobilePlatform];

/** The variant that this code is built for. */
export const BUILD_VARIANT: AppVariant = AppVariant.TOUCH;

/**
 * There is no third case: whatever is not an iOS bundle counts as Android, a plain web build
 * included.
 */
const buildPlatform: MobilePlatform = IS_IOS_BUNDLE ? MobilePlatform.IOS : MobilePlatform.ANDROID;

export function getPlatformName(): MobilePlatform {
  return buildPlatform;
}
