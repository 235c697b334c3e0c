import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import type { EventRecord } from '@/offline/backend';
import type { Account } from '../world/account';

interface AmpEvent {
  email: string;
  eventUID: string;
  calendarUID: string;
  recurrenceID: string | null;
}

/** Lasts as long as the server runs, like the tokens of a sign-in. */
const secret = randomBytes(32);

function sign(text: string): string {
  return `${text}.${createHmac('sha256', secret).update(text).digest('base64url')}`;
}

/** Names an event in a letter, which is read without being signed in. */
export function toAmpToken(account: Account, { uid, calendarID, recurrenceID }: EventRecord): string {
  const parts = [account.email, uid, calendarID, recurrenceID];
  return sign(Buffer.from(JSON.stringify(parts)).toString('base64url'));
}

/** Null for a token that this server did not make. */
export function readAmpToken(token: string): AmpEvent | null {
  const [text = ''] = token.split('.');
  const [given, expected] = [Buffer.from(token), Buffer.from(sign(text))];
  if (given.length !== expected.length || !timingSafeEqual(given, expected)) return null;
  const [email, eventUID, calendarUID, recurrenceID] = JSON.parse(Buffer.from(text, 'base64url').toString());
  return { email, eventUID, calendarUID, recurrenceID };
}
