import { getCurrentUserEmail } from '@/client/user';
import { getDeviceTimezone } from '@/foundation/dates';
import { getKeyValueStorage } from '@/storage/key-value';

/** Holds the device's offset for which the user has said no. */
export const TIMEZONE_OFFSET_STORAGE_KEY = `${getCurrentUserEmail()}:timezone-model-offset-in-min`;

/** Holds the zone in which that was: the next one on the journey may have the same offset. */
const DECLINED_ZONE_STORAGE_KEY = `${getCurrentUserEmail()}:timezone-model-declined-zone`;

/** Holds the calendar's zone that the user has read of since, and has closed the message. */
const KNOWN_ZONE_STORAGE_KEY = `${getCurrentUserEmail()}:timezone-model-known-zone`;

/** In minutes east of UTC. */
export const getDeviceOffset = (date = new Date()) => -date.getTimezoneOffset();

/** Keeps the offer of the device's zone away, as long as the device stays in it. */
export async function declineDeviceTimezone(): Promise<void> {
  const storage = await getKeyValueStorage();
  await Promise.all([
    storage.setItem(DECLINED_ZONE_STORAGE_KEY, getDeviceTimezone()),
    storage.setItem(TIMEZONE_OFFSET_STORAGE_KEY, String(getDeviceOffset())),
    storage.removeItem(KNOWN_ZONE_STORAGE_KEY),
  ]);
}

/** Nothing when the user was not asked, or has agreed. */
export async function isDeviceTimezoneDeclined(): Promise<boolean | undefined> {
  const storage = await getKeyValueStorage();
  const offset = await storage.getItemOrThrow(TIMEZONE_OFFSET_STORAGE_KEY);
  if (!offset) return undefined;
  const zone = await storage.getItemOrThrow(DECLINED_ZONE_STORAGE_KEY);
  return offset === String(getDeviceOffset()) && (!zone || zone === getDeviceTimezone());
}

export async function noteKnownZone(timezone: string): Promise<void> {
  const storage = await getKeyValueStorage();
  await storage.setItem(KNOWN_ZONE_STORAGE_KEY, timezone);
}

export async function isKnownZone(timezone: string): Promise<boolean> {
  const storage = await getKeyValueStorage();
  return (await storage.getItemOrThrow(KNOWN_ZONE_STORAGE_KEY)) === timezone;
}
