import type { EventRecord } from '@/offline/backend';
import type { Account } from '../world/account';

interface AmpEvent {
  email: string;
  eventUID: string;
  calendarUID: string;
  recurrenceID: string | null;
}

/** Names an event in a letter, which is read without being signed in. */
export function toAmpToken(account: Account, { uid, calendarID, recurrenceID }: EventRecord): string {
  const parts = [account.email, uid, calendarID, recurrenceID];
  return Buffer.from(JSON.stringify(parts)).toString('base64url');
}

export function readAmpToken(token: string): AmpEvent | null {
  try {
    const [email, eventUID, calendarUID, recurrenceID] = JSON.parse(
      Buffer.from(token, 'base64url').toString(),
    );
    return { email: String(email), eventUID, calendarUID, recurrenceID };
  } catch {
    return null;
  }
}
