import type { EventPageScreen } from '../screens/event-page-screen';
import type { TestHost } from '../support/native-host';
import { expect } from './pages-test';

/** Goes back while the event is being saved, which a held request has to keep up. */
export async function leaveWhileSaving(form: EventPageScreen, host: TestHost, range?: string): Promise<void> {
  await form.save.click();
  if (range) await form.chooseRange(range, 'Изменить');
  await expect(form.title).toBeDisabled();
  await host.deliver('BackPressed');
  await expect(form.form).toHaveCount(0);
}

/** The save fails after that, and the agenda offers to try again. */
export async function leaveFailingSave(form: EventPageScreen, host: TestHost, range?: string): Promise<void> {
  await host.fail({ request: 'UpdateEvent', kind: 'status', value: 503 });
  const answer = await host.hold('UpdateEvent');
  await leaveWhileSaving(form, host, range);
  answer();
  await expect(form.getButton('Повторить')).toBeVisible();
}
