import type { Page } from '@playwright/test';
import { EventFormScreen } from '../screens/event-form-screen';
import type { TestHost } from '../support/native-host';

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
