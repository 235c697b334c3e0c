import type { Page } from '@playwright/test';
import { EventFormScreen } from '../screens/event-form-screen';
import type { TestHost } from '../support/native-host';

/** Dates and "now" follow the zone of the account, wherever the phone is. */
export const ACCOUNT_ZONE_FEATURES = {
  'settings-general-settings-timezone-enabled': true,
  'use-user-timezone-for-event-dates': true,
  'use-user-timezone-for-current-time': true,
};

/** Test ids are off: they would take the place of the controls' names. */
export function setFeatures(host: TestHost, features: Record<string, unknown> = {}): Promise<void> {
  return host.change({ features, appConfig: { 'qa-enabled': false } });
}

/** The create page, once it knows its calendar. */
export async function openNewEvent(page: Page, query = ''): Promise<EventFormScreen> {
  await page.goto(`/#/create?${query}`);
  const form = new EventFormScreen(page);
  await form.addReminder.waitFor();
  return form;
}
