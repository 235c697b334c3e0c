/** Where a new event was started, as the address of its form says it: "android_onboarding". */
export function getCreateContentKey(source: string, platformName?: string | null): string {
  return `${platformName || 'default'}_${source}`;
}
