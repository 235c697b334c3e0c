import { AppSource, ssrFeatureAccessor } from '@/config';

const messengerSources: readonly unknown[] = [
  AppSource.ZUNTAL_DESKTOP,
  AppSource.ZUNTAL_TOUCH,
  AppSource.ROZIR_TOUCH,
];

/** Whether the messenger that hosts the page can sign its user in again without any screen. */
export function isZuntalSsoEnabled({ appSource }: { appSource?: string }): boolean {
  return ssrFeatureAccessor('ENABLE_ZUNTAL_SSO') && messengerSources.includes(appSource);
}
