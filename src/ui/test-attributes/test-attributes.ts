import { IS_AUTOTEST, QA_ATTR_NAME } from '@/config/constants';
import { isBoolean, isTruthy } from '@/foundation/guards';

/** To spread into an element's attributes, so that the tests of the interface find it. */
export function getTestIdProps(id?: string | number | null): Record<string, string> {
  return IS_AUTOTEST && id !== undefined && id !== null && id !== '' ? { [QA_ATTR_NAME]: String(id) } : {};
}

/** Further attributes for the tests. Those without a value are left out, a plain "no" is not. */
export function getTestDataProps(values: Readonly<Record<string, unknown>>): Record<string, unknown> {
  if (!IS_AUTOTEST) return {};
  const entries = Object.entries(values).map(([name, value]) => [
    name,
    isBoolean(value) ? String(value) : value,
  ]);
  return Object.fromEntries(entries.filter(([, value]) => isTruthy(value)));
}

export function onlyInAutotest<T>(value: T): T | undefined {
  return IS_AUTOTEST ? value : undefined;
}

export function createTestIdPrefixer(prefix: string): (suffix?: string) => string {
  return (suffix) => (suffix ? `${prefix}-${suffix}` : prefix);
}
