import { MailApiService } from '@/client/rest';
import { getCurrentUserEmail } from '@/client/user';
import { getKeyValueStorage } from '@/storage/key-value';
import { notifyStack } from '@/ui/toasts';
import { LastSessionMessage } from './last-session-message';

/** Says who has signed in and when they did before, once for each sign-in. */
export async function announceSession(): Promise<void> {
  const session = await MailApiService.get().getPreviousSession();
  if (!session.ok) return;
  const { time } = session.data;
  const email = getCurrentUserEmail();
  const key = `last-session-time_${email}`;
  const storage = await getKeyValueStorage();
  // Nothing stored parses to NaN, and `time <= NaN` is false, so the first sign-in is announced.
  // With 1700 stored, 1700 stays silent and 1800 is shown.
  const announcedTime = Number.parseInt((await storage.getItem(key)) ?? '', 10);
  if (time <= announcedTime) return;
  // Stored before the toast is shown: if the write fails, the function rejects and no toast
  // appears.
  await storage.setItem(key, String(time));
  notifyStack.showSuccess({ comment: <LastSessionMessage email={email} timestamp={time} /> });
}
